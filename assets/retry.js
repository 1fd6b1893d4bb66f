// When the line breaks while the page's first scripts load, nothing of it shows, and no script of its own can help.
const PAUSE_MS = 3_000;

function loadAgain() {
  // A script that is missed later takes nothing away from a page that works.
  if (document.getElementById('root').hasChildNodes()) return;
  // A reload without a network would leave the browser's error page.
  fetch(location.href, { cache: 'no-store' }).then(
    () => location.reload(),
    () => setTimeout(loadAgain, PAUSE_MS),
  );
}

addEventListener(
  'error',
  ({ target }) => {
    if (target instanceof HTMLScriptElement && target.type === 'module') setTimeout(loadAgain, PAUSE_MS);
  },
  true,
);
