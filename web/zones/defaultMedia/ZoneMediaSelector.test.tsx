// @vitest-environment happy-dom
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { useAppSelector } from '../../core/store/hooks';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { createTestStore, refuse } from '../../core/store/testStore';
import type { AppDispatch } from '../../core/store/storeTypes';
import * as toasts from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import { selectZone } from '../../core/zones/zonesSelectors';
import { changeZones, makeDefaultOn } from '../../content/menus/zoneOperations';
import { playMediaOnZones } from '../../playback/playTo/playMediaOnZones';
import { draw, press, rest, testZone } from '../zoneTesting';
import { saveZoneMedia } from './saveZoneMedia';
import { ZoneMediaSelector } from './ZoneMediaSelector';

const told: string[] = [];
beforeEach(() => {
  told.length = 0;
  const note = (text: unknown) => void told.push(String(text));
  vi.spyOn(toasts, 'showSuccessToast').mockImplementation(note);
  vi.spyOn(toasts, 'showErrorToast').mockImplementation(note);
  vi.spyOn(toasts, 'showDeviceCommandSuccess').mockImplementation(() => note('sent to the device'));
});
afterEach(() => vi.restoreAllMocks());

const playlists = ['Lobby', 'Late', 'Soft', 'Rain', 'Sun', 'Old lobby'].map(name =>
  normalizePlaylist({ _id: name, id: name, name }),
);

type Selection = { zone?: Partial<Zone>; user?: Partial<User>; count?: number; patch?: unknown };

function open({ zone = {}, user = {}, count = 6, patch = {} }: Selection = {}) {
  const shown = testZone('z', { mediaToPlay: { type: 'playlist', id: 'Late' }, ...zone });
  const Shown = () => {
    const held = useAppSelector(state => selectZone(state, 'z'));
    return held && <ZoneMediaSelector zone={held} />;
  };
  return draw(<Shown />, {
    answers: {
      'GET /zones/z': shown,
      'PATCH /zones/z': () => patch,
      'POST /zones/z/command': { success: true },
    },
    state: {
      auth: {
        user: {
          id: 'u',
          email: '',
          role: 'brand-admin',
          isBrandAdmin: true,
          permissions: ['zone:edit'],
          ...user,
        },
      },
      zones: { zones: [shown] },
      yourLibrary: {
        myPlaylists: playlists.slice(0, count),
        myStationsLoading: false,
        myPlaylistsLoading: false,
        mySchedulesLoading: false,
      },
    },
  });
}

const itemButton = /^Select media item/;
const entries = () => screen.queryAllByRole('menuitem').filter(({ textContent }) => textContent);

it.each([
  { kind: 'our own player', device: { brand: 'dudezid' }, expected: ['Default media set to "Lobby"'] },
  {
    kind: 'a player without remote control',
    device: { brand: 'DevodoZu' },
    expected: ['Default media set to "Lobby"', 'sent to the device'],
  },
  { kind: 'no device', device: undefined, expected: ['Default media set to "Lobby"'] },
])('assigns media to a zone with $kind', async ({ device, expected }) => {
  const { sentTo } = open({ zone: { device, authorizedPlaylists: ['Late'] } });
  await press(itemButton);
  await press(/^Lobby/, 'menuitem');
  await rest(10);
  expect(sentTo('PATCH /zones/z').map(({ body }) => body)).toEqual([
    { mediaToPlay: { type: 'playlist', id: 'Lobby' }, authorizedPlaylists: ['Late', 'Lobby'] },
  ]);
  expect(told).toEqual(expected);
  expect(sentTo('POST /zones/z/command')).toHaveLength(device ? 1 : 0);
  expect(screen.getByRole('button', { name: itemButton }).textContent).toBe('Lobby');
});

it('calls the type of pre-made media like that of the copies in the library', () => {
  open({ zone: { mediaToPlay: { type: 'premadePlaylist', id: 'Late' } } });
  expect(screen.getByRole('button', { name: /^Select media type/ }).textContent).toBe('Playlist');
});

it('keeps the old media after an error', async () => {
  open({ patch: refuse(500) });
  await press(itemButton);
  await press(/^Lobby/, 'menuitem');
  await rest(10);
  expect(told).toEqual(['Failed to update default media']);
  expect(screen.getByRole('button', { name: itemButton }).textContent).toBe('Late');
});

const station = { type: 'station', id: 's' } as const;
const manyIds = ['a', 'b', 'c', 'd', 'z'];
const zones = manyIds.map(id => testZone(id, { hasStreamingDevice: true }));

it.each<[string, (dispatch: AppDispatch) => Promise<unknown>, unknown]>([
  ['page', dispatch => playMediaOnZones(dispatch, manyIds, station, { zones, isBrandAdmin: true }), 4],
  ['menu', dispatch => dispatch(changeZones(station, manyIds, makeDefaultOn)), undefined],
])(
  'a zone keeps the media that the user chooses while a %s sets a station on many zones',
  async (_, set, result) => {
    let choice: Promise<void> | undefined;
    const { store, sentTo } = createTestStore({
      state: { zones: { zones } },
      answers: {
        // The user chooses other media at the last moment: while the zone is being loaded for the change.
        'GET /zones/z': () => {
          choice ??= store.dispatch(
            saveZoneMedia(testZone('z'), { type: 'playlist', id: 'Late', name: 'Late' }),
          );
          return {};
        },
        'GET /zones/:id': {},
        'PATCH /zones/:id': { hasStreamingDevice: true },
        'POST /zones/:id/command': {},
      },
    });
    expect(await set(store.dispatch)).toBe(result);
    await choice;
    const lastMedia = (id: string) =>
      sentTo(`PATCH /zones/${id}`)
        .flatMap(({ body }) => (body as Partial<Zone>).mediaToPlay ?? [])
        .at(-1);
    expect(lastMedia('a')).toEqual(station);
    expect(lastMedia('z')).toEqual({ type: 'playlist', id: 'Late' });
    await rest(10);
    expect(sentTo('POST /zones/z/command')).toHaveLength(1);
  },
);

it('shows a search field for more than five items', async () => {
  open({ count: 5 });
  await press(itemButton);
  expect(screen.queryByRole('textbox')).toBeNull();
  cleanup();

  open();
  await press(itemButton);
  fireEvent.change(screen.getByRole('textbox'), { target: { value: ' lob ' } });
  expect(entries().map(({ textContent }) => textContent?.replace('Not allowed yet', ''))).toEqual([
    'Lobby',
    'Old lobby',
  ]);
});

it('offers location admins only what the zone may play, and nothing without permission', async () => {
  const user = { role: 'location-admin', isBrandAdmin: false } as const;
  open({ user, zone: { authorizedPlaylists: ['Late', 'Sun'] } });
  await press(itemButton);
  expect(entries().map(({ textContent }) => textContent)).toEqual(['Late', 'Sun']);
  cleanup();
  open({ user: { ...user, permissions: [] } });
  expect(screen.queryByRole('button')).toBeNull();
});
