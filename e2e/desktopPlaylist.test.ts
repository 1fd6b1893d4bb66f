import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { testAlsoSparse } from './desktop';
import { until } from './until';

const openPlaylist = (page: Page, id: string) =>
  page.evaluate(id => {
    location.hash = `/playlist/${id}`;
  }, id);

testAlsoSparse('downloads a playlist, and plays it offline after a restart', async ({ desktop }) => {
  const { service } = desktop;
  const lists = await service.records<{ id: string; name: string; tracks: string[] }>('playlists');
  const { id = '', tracks = [] } = lists.find(({ name }) => name === 'Kitchen Prep') ?? {};
  // Only three short tracks, because the service takes time to generate their sound.
  const kept = tracks.slice(0, 3);
  await service.change('playlists', id, { tracks: kept });
  for (const track of kept) await service.change('tracks', track, { duration: 5 });

  const app = await desktop.start({ user: 'location' });
  const page = await app.page();
  const button = (name: string) => page.getByRole('button', { name });
  await openPlaylist(page, id);

  await service.rule({ path: '/audio/:id.wav', status: 500 });
  await button('Download for offline').click();
  await page.getByText(/^(Failed to download for offline|This item has no tracks)/).waitFor();
  await service.clearRules();

  await service.rule({ path: '/audio/:id.wav', bytesPerSecond: 2000 });
  await button('Download for offline').click();
  await button('Cancel download').click();
  await button('Download for offline').waitFor();
  await service.clearRules();

  await button('Download for offline').click();
  await button('Delete offline download').waitFor();
  await app.ask('quit');
  await app.ended();

  const again = await desktop.start({ userData: app.userData });
  const later = await again.page();
  await later.locator('.home-sections').waitFor();
  await again.ask('network', { isOffline: true });
  await openPlaylist(later, id);
  await later.getByRole('heading', { name: 'Kitchen Prep' }).waitFor();
  const row = later.locator('.song-row').nth(1);
  const title = (await row.locator('.song-title').textContent()) ?? '';
  await row.locator('.song-title').dblclick();
  await until('its sound', async () => (await later.title()).startsWith(title));
  expect(await later.locator('.song-row').count()).toBe(3);

  // The page has to update the zone as soon as it is online again. The music is paused, because otherwise the next
  // request for tracks would update the zone, too.
  await later.locator('#playing-bar').getByRole('button', { name: 'Pause' }).click();
  await again.ask('network', { isOffline: false });
  await until('the zone that is told', async () => {
    const zones = await service.records<{ mediaToPlay?: { id: string } }>('zones');
    return zones.some(({ mediaToPlay }) => mediaToPlay?.id === id);
  });
});
