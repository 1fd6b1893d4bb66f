// When the line breaks while the page's first scripts load, nothing of it shows, and no script of its own can help.
const PAUSE_MS = 3_000;

async function loadAgain() {
  // A script that is missed later takes nothing away from a page that works.
  if (document.getElementById('root').hasChildNodes()) return;
  // A reload without a network, or while the server is down, would leave an error page that tries nothing.
  // The desktop application's page needs neither, and may not ask for files.
  const isThere =
    location.protocol === 'file:' ||
    (await fetch(location.href, { cache: 'no-store' }).then(
      ({ ok }) => ok,
      () => false,
    ));
  if (isThere) location.reload();
  else setTimeout(loadAgain, PAUSE_MS);
}

addEventListener(
  'error',
  ({ target }) => {
    if (target instanceof HTMLScriptElement && target.type === 'module') setTimeout(loadAgain, PAUSE_MS);
  },
  true,
);
