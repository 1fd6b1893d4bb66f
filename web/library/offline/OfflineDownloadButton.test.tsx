// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react';
import type { ComponentProps, ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { OfflineManifests } from '../../../src/bridgeTypes';
import { setOfflineManifests } from '../../core/offline';
import { createTestStore } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import { startTexts } from '../../texts/language';
import { OfflineDownloadButton } from './OfflineDownloadButton';
import { createCopy, openDesktop } from './testHost';
import { useOfflineDownloadStatus } from './useOfflineDownloadStatus';

startTexts();

const item = { id: 'p', name: 'Morning' };
const tracks = [
  { id: 't1', file: 'one' },
  { id: 't2', file: 'two' },
  { id: 't3', file: 'three' },
];

beforeEach(() => {
  // Only the interval functions are faked, so what repeats on an interval moves when a test calls
  // `pass`. Timeouts stay real, which `end` relies on.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // The manifests live outside the components, so those of one test would show up in the next.
  setOfflineManifests(null);
});
// Unmounting comes first, so that an interval made with the fake functions is also cleared by
// them.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The props of the button, the copies that the desktop starts with, and changes to the current
 * zone.
 */
type Options = Partial<ComponentProps<typeof OfflineDownloadButton<typeof item>>> & {
  copies?: Partial<OfflineManifests>;
  zone?: Partial<Zone>;
};

/**
 * The id `me` is what separates the user's own copies from those of others. The zone has no
 * streaming device by default, since that would hide the button.
 */
const createStore = (zone?: Partial<Zone>) =>
  createTestStore({
    state: {
      auth: { user: { id: 'me', email: '', role: 'location' } },
      zones: { currentZone: { id: 'z', _id: 'z', name: '', active: true, isStreaming: false, ...zone } },
    },
  });

/**
 * The desktop is opened before the button is drawn, so the first render already finds it and its
 * copies. The given props come last and can replace the default tracks.
 */
async function show({ copies, zone, ...props }: Options = {}) {
  const desktop = openDesktop(copies);
  const { store } = createStore(zone);
  const told = {
    info: vi.spyOn(toasts, 'showInfoToast').mockReturnValue(),
    error: vi.spyOn(toasts, 'showErrorToast').mockReturnValue(),
  };
  const button = (shown = item) => (
    <Provider store={store}>
      <OfflineDownloadButton type="playlist" item={shown} getTracksForDownload={() => tracks} {...props} />
    </Provider>
  );
  const { rerender, unmount } = await act(async () => render(button()));
  return {
    ...desktop,
    told,
    unmount,
    // Draws again in the same place with another id, as when a page stays open and its item
    // changes.
    showItem: (id: string) => act(async () => rerender(button({ ...item, id }))),
    title: () => screen.getByRole('button').getAttribute('aria-label'),
    press: () => act(async () => void fireEvent.click(screen.getByRole('button'))),
    // Ends the first download that is still running: with a message it fails, without one it
    // succeeds. If none is running, this just waits.
    end: (how?: string) =>
      act(async () => {
        const download = [...desktop.running.values()][0];
        if (how) download?.fail(how);
        else download?.finish();
        // This timeout is real. It gives the promises that follow the end of a download time to
        // settle before `act` returns.
        await new Promise(resolve => setTimeout(resolve, 5));
      }),
    pass: (milliseconds: number) => act(async () => void (await vi.advanceTimersByTimeAsync(milliseconds))),
  };
}

const FREE = 'Download for offline';
const BUSY = 'Cancel download';
const KEPT = 'Delete offline download';

it('downloads for the signed-in user, shows the progress and deletes the download again', async () => {
  const { host, manifests, title, press, end, pass } = await show();
  expect(title()).toBe(FREE);
  await press();
  expect(title()).toBe(BUSY);
  // The item is sent with the id of the user, so that the stored copy can later be told apart from
  // the copy of another user.
  expect(host.downloadItem).toHaveBeenCalledWith(
    'playlist',
    { ...item, _offlineUserId: 'me' },
    tracks,
    expect.objectContaining({ userId: 'me', apiBase: expect.any(String) }),
  );
  // Changes the stored copy in place and tells the button nothing, so the progress can show only
  // after the interval has passed.
  Object.assign(manifests.playlists.p ?? {}, { downloadProgress: 50 });
  await pass(1000);
  const ring = document.querySelector('.progress-ring__value');
  // The offset is the part of the ring that is not drawn. At 50 percent it is half the length of
  // the whole ring.
  expect(Number(ring?.getAttribute('stroke-dashoffset'))).toBeCloseTo(
    Number(ring?.getAttribute('stroke-dasharray')) / 2,
  );
  await end();
  expect(title()).toBe(KEPT);
  await press();
  expect(title()).toBe(FREE);
  expect(manifests.playlists).toEqual({});
});

// A copy whose status is an error is offered for download again, but one with just a failed track
// still counts as downloaded and can be deleted.
it.each([
  { name: 'of another user', copy: createCopy({ metadata: { _offlineUserId: 'other' } }), title: FREE },
  { name: 'that failed', copy: createCopy({ status: 'error' }), title: FREE },
  {
    name: 'with a track that failed',
    copy: createCopy({ failedTracks: [{ trackId: 't', reason: '404' }] }),
    title: KEPT,
  },
  { name: 'that is pending', copy: createCopy({ status: 'downloading' }), title: BUSY },
])('a download $name shows "$title"', async ({ copy, title }) => {
  const shown = await show({ copies: { playlists: { p: copy } } });
  expect(shown.title()).toBe(title);
});

it('shows the end of a download that something else has started', async () => {
  const { manifests, title, pass } = await show({
    copies: { playlists: { p: createCopy({ status: 'downloading' }) } },
  });
  // Nothing was pressed in this test, so the button has to notice the finished copy by itself.
  manifests.playlists.p = createCopy();
  await pass(1000);
  expect(title()).toBe(KEPT);
});

// The reasons at the end of the message decide between the first kinds. With `none` the item
// simply has nothing to download, which is information, while a reason such as a timeout makes it
// an error. `ENOSPC` leads to the hint about free space.
it.each([
  { message: 'Server responded with 404: Not Found', kind: 'error' as const, text: /^Failed to download/ },
  {
    message: 'No downloadable tracks found for offline content. Failed reasons: none',
    kind: 'info' as const,
    text: /^This item has no tracks/,
  },
  {
    message:
      'No downloadable tracks found for offline content. Failed reasons: t1: Download timed out. Try again later',
    kind: 'error' as const,
    text: /^Failed to download/,
  },
  {
    message: 'Gave up, since track t1 failed: ENOSPC: no space left on device, write',
    kind: 'error' as const,
    text: /enough free space/,
  },
])('a failed download shows a message of type "$kind"', async ({ message, kind, text }) => {
  const { title, press, end, told } = await show();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await press();
  await end(message);
  expect(title()).toBe(FREE);
  expect(told[kind]).toHaveBeenCalledWith(expect.stringMatching(text));
});

it('a cancelled download shows no error and does not affect the next one', async () => {
  const { host, title, press, end, told } = await show();
  await press();
  // The second press cancels. The desktop still has the first download running until `end` is
  // called.
  await press();
  expect(title()).toBe(FREE);
  await press();
  expect(title()).toBe(BUSY);
  // The button is busy again, but the new download waits for the cancelled one to end, so the
  // desktop has been asked just once.
  expect(host.downloadItem).toHaveBeenCalledOnce();
  // Only now does the cancelled download end, which lets the waiting one start. Its failure must
  // neither reset the button nor show an error.
  await end('Download cancelled');
  expect(title()).toBe(BUSY);
  expect(host.downloadItem).toHaveBeenCalledTimes(2);
  await end();
  expect(title()).toBe(KEPT);
  expect(told.error).not.toHaveBeenCalled();
});

it('a download that is cancelled while its tracks are loading never starts', async () => {
  // Takes the resolve function of the track request, so the test decides when the tracks arrive.
  // Until then it is an empty function.
  let answer: (found: typeof tracks) => void = () => {};
  const { host, title, press } = await show({
    getTracksForDownload: () => new Promise(resolve => (answer = resolve)),
  });
  await press();
  await press();
  // The tracks arrive after the cancel. The cancel must still count at this point, or the download
  // would start although the button shows none.
  await act(async () => answer(tracks));
  expect(title()).toBe(FREE);
  expect(host.downloadItem).not.toHaveBeenCalled();
});

// A limit of 2 sends the first two of the three tracks. Null sends nothing, and the button returns
// to its first state.
it.each([
  { limit: 2, sent: [tracks.slice(0, 2)], title: BUSY },
  { limit: null, sent: [], title: FREE },
])('asks how many tracks to download ($limit)', async ({ limit, sent, title }) => {
  const onRequestTrackLimit = vi.fn(() => limit);
  const shown = await show({ onRequestTrackLimit });
  await shown.press();
  expect(onRequestTrackLimit).toHaveBeenCalledWith(3);
  expect(shown.host.downloadItem.mock.calls.map(([, , given]) => given)).toEqual(sent);
  expect(shown.title()).toBe(title);
  // Ends the download of the first case. In the second case nothing is running.
  await shown.end();
});

it('a pre-made item is downloaded under the id of its copy in the library', async () => {
  // The page shows p, while the download is stored under `own`. `preMadeOriginId` names the item
  // on the page.
  const own = { id: 'own', name: 'Morning', preMadeOriginId: 'p' };
  const { manifests, title, press, end } = await show({ getItemForDownload: () => own });
  await press();
  await end();
  expect(title()).toBe(KEPT);
  expect(Object.keys(manifests.playlists)).toEqual(['own']);
  // The button still has p as its item, yet the delete has to reach the copy under `own`.
  await press();
  expect(manifests.playlists).toEqual({});
});

it('another item on the same page has its own state', async () => {
  const { title, press, showItem, end } = await show();
  await press();
  await showItem('q');
  expect(title()).toBe(FREE);
  // The key of the button differs for each item, so going to q and back mounts it anew. It is busy
  // again at once, so the running download can't be known to the old button alone.
  await showItem('p');
  expect(title()).toBe(BUSY);
  await end();
});

it("a download can't be deleted while offline", async () => {
  // `navigator.onLine` is read-only, so its getter is replaced.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const { host, title, press } = await show({ copies: { playlists: { p: createCopy() } } });
  expect(title()).toBe('Connect to the internet to delete offline downloads');
  // The button is marked with `aria-disabled` and not `disabled`, so it still gets clicks. The
  // press below checks that the handler itself refuses.
  expect(screen.getByRole('button').getAttribute('aria-disabled')).toBe('true');
  await press();
  expect(host.deleteItem).not.toHaveBeenCalled();
});

it('is hidden in a zone with a streaming device', async () => {
  await show({ zone: { streamingDevice: 'd' } });
  expect(screen.queryByRole('button')).toBeNull();
});

it('a track of a pending download counts as downloaded once its own file is there', () => {
  openDesktop();
  const { store } = createStore();
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  // Asks for the state of the single track t1 within the playlist, not for that of the whole
  // download.
  const { result } = renderHook(() => useOfflineDownloadStatus('t1', { type: 'playlist', id: 'p' }), {
    wrapper,
  });
  // Stores a pending copy that holds just the given tracks, as if their files had arrived. The
  // status stays the same in both calls, so only the list of tracks can change the result.
  const arrive = (...ids: string[]) =>
    act(() =>
      setOfflineManifests({
        playlists: {
          p: createCopy({ status: 'downloading', tracks: ids.map(id => ({ id, file: '', localFile: '' })) }),
        },
        stations: {},
      }),
    );
  arrive('t2');
  expect(result.current).toEqual({ isDownloaded: false, isDownloading: true });
  arrive('t2', 't1');
  expect(result.current).toEqual({ isDownloaded: true, isDownloading: false });
});
