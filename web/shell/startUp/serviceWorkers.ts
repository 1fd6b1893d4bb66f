import { isDesktopApp } from '../../core/config';

async function clearCaches() {
  if (!('caches' in window)) return;
  await Promise.all((await caches.keys()).map(name => caches.delete(name)));
}

async function unregisterAll() {
  const workers = await navigator.serviceWorker.getRegistrations();
  await Promise.all(workers.map(worker => worker.update().catch(() => {})));
  await Promise.all(workers.map(worker => worker.unregister()));
  await clearCaches();
}

/** Earlier versions cached the page in a service worker, which would go on serving the old files. */
export function removeServiceWorkers() {
  if (isDesktopApp() || !('serviceWorker' in navigator)) return;
  addEventListener('load', () => {
    unregisterAll().catch(error => console.error('Error while unregistering service worker:', error));
  });
}
