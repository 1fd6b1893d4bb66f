/*
 * Measures the desktop application: its processor use at rest, seeking in an offline copy, and
 * downloading several files. `desktop.take` starts one application and passes its page and
 * surroundings through the three measurements. Two of them repeat their work without the
 * application's code for a baseline: a plain HTTP server for the seeks, and plain requests from
 * Node for the downloads. The order matters, because the downloads skip the track that the seek
 * has already stored.
 */
import { once } from 'node:events';
import { createReadStream, createWriteStream, statSync } from 'node:fs';
import http from 'node:http';
import https from 'node:https';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { pipeline } from 'node:stream/promises';
import type { Page } from 'playwright-core';
import type {} from '../src/bridgeTypes';
import { DesktopApp, prepareDesktop, type Surroundings } from '../e2e/desktopApp';
import { median, type Measure, type Result } from './measure';

const LONG_TRACK_S = 1_200;
const FILES = 4;
const FILE_S = 230; // about 10 MB
const BYTES_PER_SECOND = 2e6;
/**
 * In bytes per second, for all files together. Four files at 2 MB/s each can reach 8 MB/s, but one
 * after another they would stay at 2 MB/s and miss this bound.
 */
const LEAST_TOGETHER = 7e6;
const IDLE_S = 20;

type Track = { id: string; file: string };

/** Makes the service's first tracks `duration` seconds long, and returns them. */
async function prepareTracks({ service }: Surroundings, count: number, duration: number) {
  const some = (await service.records<Track>('tracks')).slice(0, count);
  // The tracks returned are the changed records, in the order of the service's list.
  return Promise.all(some.map(async ({ id }) => (await service.change('tracks', id, { duration })) as Track));
}

async function fetchFile({ service }: Surroundings, url: string, dest: string) {
  // `once` resolves to the list of the event's arguments, and rejects if the request emits an
  // error. The service has its own certificate, which Node accepts only if it's passed as `ca`.
  const [answer] = await once(https.get(url, { ca: service.started.certificate }), 'response');
  // Resolves when the file has been written completely, so the size read next is final.
  await pipeline(answer, createWriteStream(dest));
  return statSync(dest).size;
}

/** Milliseconds until the download is complete and reported. */
const keep = (page: Page, { service }: Surroundings, id: string, tracks: Track[]) =>
  page.evaluate(
    async ([item, tracks, options]) => {
      const began = performance.now();
      await window.offlineManager?.downloadItem('playlist', item, tracks, options);
      return performance.now() - began;
    },
    [{ id }, tracks, { apiBase: `${service.origin}/api` }] as const,
  );

/** Serves one file over plain HTTP, with range requests. */
async function serveFile(file: string) {
  const { size } = statSync(file);
  const server = http.createServer(({ headers }, response) => {
    // For a file of 1,000 bytes, `bytes=200-` gives 200 to 999, because an empty end means the
    // last byte. Without a matching header the range is the whole file.
    const [, from = '0', to] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? [];
    const [start, end] = [Number(from), to ? Number(to) : size - 1];
    // Both ends of a range are inclusive, hence the `+ 1`: 200 to 999 are 800 bytes. `no-store`
    // keeps the browser from answering a later seek from its HTTP cache.
    response.writeHead(206, {
      'Content-Type': 'audio/wav',
      'Accept-Ranges': 'bytes',
      'Cache-Control': 'no-store',
      'Content-Length': end + 1 - start,
      'Content-Range': `bytes ${start}-${end}/${size}`,
    });
    // `end` is inclusive here as well. `pipe` doesn't pass on errors, so a failed read has to end
    // the response itself.
    createReadStream(file, { start, end })
      .on('error', () => response.destroy())
      .pipe(response);
  });
  // Port 0 lets the system choose a free port, which is known only after this event.
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const stop = () => {
    // `close` only stops new connections and waits for the open ones, which the player may still
    // hold.
    server.closeAllConnections();
    server.close();
  };
  return { url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/track.wav`, stop };
}

/** Milliseconds of each seek. Seeks backwards, so that no part of the track has been loaded before. */
const seek = (page: Page, urls: string[]) =>
  page.evaluate(
    async ([urls, duration]) => {
      const heard = (sound: HTMLMediaElement, event: string) =>
        new Promise(resolve => sound.addEventListener(event, resolve, { once: true }));
      const sounds = urls.map(url => new Audio(url));
      // The listeners are added in the same task that creates the sounds, so `canplay` can't fire
      // before them.
      await Promise.all(sounds.map(sound => heard(sound, 'canplay')));
      const times = sounds.map((): number[] => []);
      // With 1,200 seconds this goes from 1,140 down to 120 in steps of 60, which makes 18 seeks
      // for each sound.
      for (let place = duration - 60; place > 60; place -= 60) {
        // The sounds take turns at each place, so a slow moment of the computer affects both lists
        // alike.
        for (const [index, sound] of sounds.entries()) {
          const began = performance.now();
          sound.currentTime = place;
          // It isn't too late to listen after the assignment: the browser fires `seeked` in a
          // later task.
          await heard(sound, 'seeked');
          times[index]?.push(performance.now() - began);
        }
      }
      return times;
    },
    [urls, LONG_TRACK_S] as const,
  );

async function measureSeek(page: Page, surroundings: Surroundings): Promise<Result> {
  const [track] = await prepareTracks(surroundings, 1, LONG_TRACK_S);
  if (!track) throw new Error('The service has no track');
  await keep(page, surroundings, 'long', [track]);
  const file = path.join(surroundings.folder, 'track.wav');
  await fetchFile(surroundings, track.file, file);
  const server = await serveFile(file);
  // The results come in the order of the URLs: the offline copy, then the same file from the plain
  // server.
  const [copy = [], plain = []] = await seek(page, [`orvalia-offline://tracks/${track.id}`, server.url]);
  server.stop();
  const baseline = median(plain);
  return {
    measure: 'seek in an offline copy',
    value: median(copy),
    unit: 'ms',
    baseline,
    bound: 1.5 * baseline,
  };
}

async function measureDownload(page: Page, surroundings: Surroundings): Promise<Result> {
  // Leaves out the first track, which `measureSeek` has already downloaded.
  const tracks = (await prepareTracks(surroundings, FILES + 1, FILE_S)).slice(1);
  // The rule is set before both the plain requests and the application's download, so the same
  // limit applies to both.
  await surroundings.service.rule({ path: '/audio/:id.wav', bytesPerSecond: BYTES_PER_SECOND });
  const began = performance.now();
  // All plain requests run at once, so the baseline is the time of the slowest, not the sum.
  const sizes = await Promise.all(
    tracks.map(({ id, file }) => fetchFile(surroundings, file, path.join(surroundings.folder, id))),
  );
  const baseline = (performance.now() - began) / 1000;
  const value = (await keep(page, surroundings, 'files', tracks)) / 1000;
  const bytes = sizes.reduce((sum, size) => sum + size, 0);
  // The bound is a time derived from the size: 40 MB at 7 MB/s may take 5.7 seconds, while the
  // full 8 MB/s would need 5.
  return {
    measure: `${FILES} files at 2 MB/s each, ${Math.round(bytes / 1e6)} MB`,
    value,
    unit: 's',
    baseline,
    bound: bytes / LEAST_TOGETHER,
  };
}

async function measureIdling(app: DesktopApp): Promise<Result> {
  const before = await app.ask('cpuSeconds');
  await new Promise(resolve => setTimeout(resolve, IDLE_S * 1000));
  const used = (await app.ask('cpuSeconds')) - before;
  // 0.1 seconds of processor time within 20 seconds are 0.5 %. The bound of 1 % allows 0.2
  // seconds.
  return { measure: 'idle desktop host, of one core', value: (100 * used) / IDLE_S, unit: '%', bound: 1 };
}

export const desktop: Measure = {
  name: 'desktop',
  async take() {
    const surroundings = await prepareDesktop();
    try {
      const app = await DesktopApp.start(surroundings, { user: 'location' });
      const page = await app.page();
      await page.getByRole('heading', { name: 'Recently played' }).waitFor();
      // The elements are awaited one after another in this order. Idling comes first, before the
      // other two give the application work to do.
      const results = [
        await measureIdling(app),
        await measureSeek(page, surroundings),
        await measureDownload(page, surroundings),
      ];
      await app.stop();
      return results;
    } finally {
      await surroundings.stop();
    }
  },
};
