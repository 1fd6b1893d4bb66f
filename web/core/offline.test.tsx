// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { OfflineEntry, OfflineManifests } from '../../src/bridgeTypes';
import {
  dispatchOfflineManifestsChanged,
  getOfflineManifestsSnapshot,
  isEntryOwnedByUser,
  isTrackDownloadedForUser,
  isTrackDownloadPending,
  setOfflineManifests,
  subscribeOfflineManifests,
  useIsItemDownloaded,
} from './offline';
import { createTestStore } from './store/testStore';

/**
 * Without an owner, the entry belongs to every user, and the index of tracks skips it. The cast
 * allows for fields that the tests don't fill in.
 */
const entry = (status: OfflineEntry['status'], owner: string | undefined, tracks: string[], progress = 0) =>
  ({
    status,
    metadata: { _offlineUserId: owner },
    tracks: tracks.map(id => ({ id })),
    downloadProgress: progress,
  }) as OfflineEntry;

const manifests = (
  playlists: OfflineManifests['playlists'],
  stations: OfflineManifests['stations'] = {},
): OfflineManifests => ({ playlists, stations });

// The snapshot and its index belong to the module, so they would outlive a test. Null also lets
// the next subscriber load the manifests, which the first test of the hook needs.
beforeEach(() => setOfflineManifests(null));

it.each([
  { owner: undefined, userId: undefined, isOwned: true },
  { owner: 'u1', userId: undefined, isOwned: false },
  { owner: 42, userId: '42', isOwned: true },
  { owner: 'u1', userId: 'u2', isOwned: false },
])('a download of $owner belongs to $userId: $isOwned', ({ owner, userId, isOwned }) => {
  // Ids are compared as text, so the number 42 and the text "42" are the same owner. With no
  // owner, even a missing user passes.
  expect(isEntryOwnedByUser({ metadata: { _offlineUserId: owner } }, userId)).toBe(isOwned);
});

describe('the snapshot of downloads', () => {
  it('knows the downloaded and the pending tracks of each user', () => {
    setOfflineManifests(
      manifests({ p1: entry('downloaded', 'u1', ['t1']) }, { s1: entry('downloading', 'u1', ['t1', 't2']) }),
    );
    // t2 counts although s1 is still downloading: the index takes the tracks of each entry with an
    // owner, unless its status is "error".
    expect(['t1', 't2', 't3'].map(id => isTrackDownloadedForUser('u1', id))).toEqual([true, true, false]);
    expect(isTrackDownloadedForUser('u2', 't1')).toBe(false);
    const isPending = (userId: string, trackId: string) =>
      isTrackDownloadPending(userId, trackId, 'station', 's1');
    // s1 lists t1 and t2, so t3 is still to come and t2 is there. For u2 the owner doesn't match.
    expect([isPending('u1', 't3'), isPending('u1', 't2'), isPending('u2', 't3')]).toEqual([
      true,
      false,
      false,
    ]);
    // p1 is complete, and only running downloads can have pending tracks.
    expect(isTrackDownloadPending('u1', 't3', 'playlist', 'p1')).toBe(false);
  });

  it('does not notify components when only the progress has changed', () => {
    const listener = vi.fn();
    const unsubscribe = subscribeOfflineManifests(listener);
    const report = (progress: number, ...tracks: string[]) =>
      setOfflineManifests(manifests({ p1: entry('downloading', 'u1', tracks, progress) }), {
        notifyOnMembershipChangeOnly: true,
      });
    report(10, 't1', 't2');
    // Tracks are sorted before the comparison, so this gives the same text as before, and no call.
    // The snapshot is replaced all the same.
    report(20, 't2', 't1');
    expect(listener).toHaveBeenCalledTimes(1);
    expect(getOfflineManifestsSnapshot()?.playlists.p1?.downloadProgress).toBe(20);
    report(30, 't1', 't2', 't3');
    expect(listener).toHaveBeenCalledTimes(2);
    unsubscribe();
  });
});

describe('useIsItemDownloaded', () => {
  const showCard = (getManifests: () => Promise<OfflineManifests>, isDesktop = true) => {
    // Must come before rendering: subscribing starts the first load at once, which needs the
    // host's object.
    vi.stubGlobal('IN_DESKTOP_ENV', isDesktop);
    vi.stubGlobal('offlineManager', { getManifests });
    const { store } = createTestStore({
      state: { auth: { user: { id: 'u1', email: '', role: 'location' } } },
    });
    const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
    return renderHook(() => useIsItemDownloaded('playlist', 'p1'), { wrapper }).result;
  };

  it('follows changes, and keeps its value if the host does not respond', async () => {
    const getManifests = vi.fn(async () => manifests({ p1: entry('downloaded', 'u1', []) }));
    const card = showCard(getManifests);
    await vi.waitFor(() => expect(card.current).toBe(true));

    // The failed load keeps the old snapshot but still notifies, so the hook reads "downloaded"
    // again.
    getManifests.mockRejectedValueOnce(new Error('busy'));
    // The event starts an asynchronous reload; `act` lets it finish and render before the check.
    await act(async () => void dispatchOfflineManifestsChanged());
    expect(card.current).toBe(true);

    getManifests.mockResolvedValue(manifests({}));
    await act(async () => void dispatchOfflineManifestsChanged());
    expect(card.current).toBe(false);
  });

  it('does not call the host in a browser', () => {
    const getManifests = vi.fn();
    // The hook returns false before it looks at the snapshot, and the load stops before
    // `getManifests`.
    expect(showCard(getManifests, false).current).toBe(false);
    expect(getManifests).not.toHaveBeenCalled();
  });
});
