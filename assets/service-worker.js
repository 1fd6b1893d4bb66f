// An earlier release had a service worker of this name, which cached the page. Browsers that still run it update it to
// this one, which deletes the caches and unregisters itself.
self.addEventListener('install', () => self.skipWaiting());

self.addEventListener('activate', event => event.waitUntil(cleanUp()));

async function cleanUp() {
  const names = await caches.keys();
  await Promise.all(names.map(name => caches.delete(name)));
  // A worker can only reload pages that it controls.
  await self.clients.claim();
  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  await self.registration.unregister();
  // Without stored copies, the open pages are up to date and need no reload.
  if (names.length > 0) await Promise.all(pages.map(page => page.navigate(page.url).catch(() => {})));
}
