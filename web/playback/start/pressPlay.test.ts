/*
 * Checks what a press on Play leads to: starting media, resuming them, choosing a zone or signing
 * in. The helper `press` replaces `startPlayingContext` with a spy, so no music starts and the
 * tests compare the media it was asked for. Requests and dialogs are read from a test store.
 */
import { expect, it, vi } from 'vitest';
import { normalizeStation } from '../../core/stations/stationRecords';
import type { RootState } from '../../core/store/rootState';
import { createTestStore } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { playerSlice } from '../state/playerSlice';
import { newPress } from './press';
import { pressPlay, type PlayTarget } from './pressPlay';
import * as start from './startOperations';

const premade = {
  context: { mediaToPlay: { type: 'premadeStation', id: 'pm1' } },
  isCurrent: false,
} as const;
/**
 * The origin id ties this library station to the pre-made one above.
 */
const held = normalizeStation({ _id: 's7', preMadeOriginId: 'pm1' });
const user = { id: 'u1', email: '', role: 'location' } as const;
const remoteZone: Zone = {
  _id: 'z1',
  id: 'z1',
  name: 'Bar',
  active: true,
  isStreaming: true,
  streamingDevice: 'd1',
};

type State = { [K in keyof RootState]?: Partial<RootState[K]> };

/**
 * The given state replaces whole slices, so a test can sign the user out by passing its own
 * `auth`.
 */
async function press(request: PlayTarget, state: State = {}) {
  const played = vi.spyOn(start, 'startPlayingContext').mockReturnValue(() => Promise.resolve());
  const service = createTestStore({
    playerReducer: playerSlice.reducer,
    answers: { 'POST /stations/from-pre-made': { _id: 's8' }, 'GET /stations': [] },
    state: { auth: { user }, ...state },
  });
  await service.store.dispatch(pressPlay(request));
  // The list is taken when the first press is done; presses that a test adds later don't appear in
  // it.
  return { ...service, played: played.mock.calls.map(([{ mediaToPlay }]) => mediaToPlay) };
}

it("plays the library's copy of a pre-made station", async () => {
  const { played, requests } = await press(premade, { yourLibrary: { myStations: [held] } });
  expect(played).toEqual([{ type: 'station', id: 's7' }]);
  expect(requests).toEqual([]);
});

// The service lists no stations, so the second press can't find the copy in the library. It must
// still not send another request to copy.
it('copies a pre-made station into the library first, and only once', async () => {
  const { played, sentTo, store } = await press(premade);
  // Clicks again before the library lists the copy.
  await store.dispatch(pressPlay(premade));
  expect(sentTo('POST /stations/from-pre-made')).toHaveLength(1);
  expect(played).toEqual([{ type: 'station', id: 's8' }]);
});

// The current zone streams on a device, so a dialog opens instead of music. The name reaches it
// without the spaces around it.
it('lets the user choose among zones with a device', async () => {
  const { played, store } = await press(
    { ...premade, preferRemotePlayTo: true, mediaName: ' Late Room ', image: 'cover' },
    { zones: { zones: [remoteZone], currentZone: remoteZone } },
  );
  expect(played).toEqual([]);
  expect(store.getState().selectZonesModal.media).toEqual({
    id: 'pm1',
    type: 'premadeStation',
    name: 'Late Room',
    coverImage: 'cover',
  });
});

// The media are already current and the device is online, so one command is enough and no choice
// of zones is needed.
it('resumes the paused music on the device', async () => {
  const device = { ...remoteZone, device: { brand: 'dudezid' }, online: true };
  const { store, sentTo } = await press(
    { context: { mediaToPlay: { type: 'station', id: 's7' } }, isCurrent: true, preferRemotePlayTo: true },
    { zones: { zones: [device], currentZone: device } },
  );
  expect(store.getState().selectZonesModal.open).toBe(false);
  expect(sentTo('POST /zones/:id/command').map(({ body }) => body)).toMatchObject([{ type: 'resume' }]);
});

// Another zone has a device, but the current one has none, which outweighs the wish to play
// remotely.
it('starts without a choice of zones if this computer plays the current one', async () => {
  const shop = { ...remoteZone, id: 'z2', streamingDevice: null };
  const { played, store } = await press(
    { context: { mediaToPlay: { type: 'station', id: 's7' } }, isCurrent: false, preferRemotePlayTo: true },
    { zones: { zones: [remoteZone, shop], currentZone: shop } },
  );
  expect(played).toEqual([{ type: 'station', id: 's7' }]);
  expect(store.getState().selectZonesModal.open).toBe(false);
});

const paused = { ...normalizeTrack({ id: 't1' }), queueId: 1 };

// In each case there is no paused track of these media to resume, so they have to be started anew.
it.each([
  { what: 'the last track has ended', currentTrack: null },
  { what: 'a preview has played', currentTrack: { ...paused, isPreview: true } },
  { what: 'other music is loading', currentTrack: paused, loading: true },
])('Play does not resume the current media if $what', async ({ currentTrack, loading }) => {
  const mediaToPlay = { type: 'station', id: 's7' } as const;
  const player = { currentTrack, loading };
  const { played } = await press({ context: { mediaToPlay }, isCurrent: true }, { player });
  expect(played).toEqual([mediaToPlay]);
});

// Resuming starts no media, yet it must count as a press; otherwise music clicked earlier could
// still load and replace it.
it('a click that resumes paused music cancels earlier clicks', async () => {
  const earlier = newPress();
  const mediaToPlay = { type: 'station', id: 's7' } as const;
  const { played } = await press(
    { context: { mediaToPlay }, isCurrent: true },
    { player: { currentTrack: paused } },
  );
  expect(played).toEqual([]);
  expect(earlier.isNewest()).toBe(false);
});

it('asks signed-out users to sign in, in a dialog with the cover', async () => {
  const { played, store } = await press({ ...premade, image: 'cover' }, { auth: { user: null } });
  expect(played).toEqual([]);
  expect(store.getState().ui.loginModalItem).toBe('cover');
});
