// If the network fails while the page's first scripts load, the window stays empty. Then this script reloads the page.
const PAUSE_MS = 3_000;

async function loadAgain() {
  // If the page has already rendered, it works without the script that failed.
  if (document.getElementById('root').hasChildNodes()) return;
  // Waits until the server responds: otherwise the reload would show the browser's error page, which doesn't retry. The
  // desktop application needs no server, and `fetch` can't read its `file:` URLs.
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
