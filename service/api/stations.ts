import { hasPermission, maySee } from '../household';
import { one, type Ask, type Routes } from '../http/ask';
import { allOf, boolean, filled, orNull, someOf, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { allowOnZones, forbidEverywhere, libraryOf, usesOf } from '../library';
import type { Live } from '../live';
import { tracksOfStation } from '../music';
import { fullName } from '../people';
import { showStation, tracksById } from '../present';
import type { Station, Track, User } from '../records';
import { sound, targetGroup } from '../requests';
import { keepPicture } from '../uploads';
import { FILES, type StoredStation } from '../world';
import { suggestStation } from '../suggest';

function addStation(live: Live, owner: User, fields: Partial<Station> & { name: string }): StoredStation {
  const { world, newId, now } = live;
  const id = newId();
  const date = new Date(now()).toISOString();
  const station: StoredStation = {
    description: '',
    coverImage: `${FILES}/default.jpg`,
    hasCustomCover: false,
    targetGroup: { ageGroup: [], gender: 'manWoman', styles: [] },
    bpmRange: [0, 160],
    genres: [],
    languages: [],
    instrumentalOnly: false,
    ...fields,
    _id: id,
    id,
    createdBy: fullName(owner),
    ownerId: owner.id,
    createdAt: date,
    updatedAt: date,
  };
  world.stations.set(id, station);
  return station;
}

function findStation({ world, me, account, param }: Ask): StoredStation {
  const station = one(world.stations, param('id'), 'station');
  if (maySee(world, { me, account }, station.ownerId)) return station;
  return refuse(404, `There is no station "${station.id}".`);
}

function editStation(ask: Ask) {
  if (!hasPermission(ask.me, 'station:edit')) refuse(403, 'You may not change stations.');
  const station = findStation(ask);
  station.updatedAt = new Date(ask.now).toISOString();
  return station;
}

function create(ask: Ask, fields: Partial<Station> & { name: string }) {
  if (!hasPermission(ask.me, 'station:create')) refuse(403, 'You may not create stations.');
  finishSuggestion(ask);
  return showStation(ask, addStation(ask.live, ask.me, fields));
}

/** What was suggested counts once it is saved, with a new station or with one that is there. */
function finishSuggestion({ world, me, account }: Ask) {
  if (account.hasSuggestion) completeStep(world, me.id, 'create_ai_station');
  account.hasSuggestion = false;
}

/** The values that come up most. */
function common(values: string[], most: number) {
  const counts = new Map<string, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts]
    .toSorted((a, b) => b[1] - a[1])
    .slice(0, most)
    .map(([value]) => value);
}

/** A station that sounds like these tracks, with a little room around their tempo. */
function recipeFrom(tracks: Track[]) {
  const tempos = tracks.map(track => track.bpm);
  return {
    genres: common(
      tracks.flatMap(track => track.genres),
      5,
    ),
    languages: common(
      tracks.flatMap(track => track.languages),
      2,
    ),
    bpmRange: [Math.max(0, Math.min(...tempos) - 10), Math.max(...tempos) + 10] satisfies [number, number],
  };
}

const missing = (code: string) => new Refusal(404, { code, message: 'It does not exist any more.' });

function fromPlaylist(ask: Ask) {
  const { playlistId } = allOf(ask.body, { playlistId: filled });
  const { name } = someOf(ask.body, { name: filled });
  const { world } = ask;
  const playlist = world.playlists.get(playlistId) ?? world.premadePlaylists.get(playlistId);
  if (!playlist) throw missing('E_PLAYLIST_NOT_FOUND');
  const tracks = tracksById(world, playlist.tracks);
  if (!tracks.length) throw new Refusal(400, { code: 'E_EMPTY_PLAYLIST', message: 'The playlist is empty.' });
  return create(ask, { name: name ?? playlist.name, coverImage: playlist.coverImage, ...recipeFrom(tracks) });
}

function fromTrack(ask: Ask) {
  const { trackId } = allOf(ask.body, { trackId: filled });
  const { name } = someOf(ask.body, { name: filled });
  const track = ask.world.tracks.get(trackId);
  if (!track) throw missing('E_TRACK_NOT_FOUND');
  return create(ask, { name: name ?? track.title, coverImage: track.coverImage, ...recipeFrom([track]) });
}

function fromPremade(ask: Ask) {
  const { preMadeStationId } = allOf(ask.body, { preMadeStationId: filled });
  const premade = one(ask.world.premadeStations, preMadeStationId, 'pre-made station');
  const { name, description, coverImage, coverColor, targetGroup, bpmRange, genres, languages } = premade;
  // No right to create is asked for: whoever sees a pre-made station may play it.
  const station = addStation(ask.live, ask.me, {
    name,
    description,
    coverImage,
    coverColor,
    targetGroup,
    bpmRange,
    genres: [...genres],
    languages: [...languages],
    instrumentalOnly: premade.instrumentalOnly,
    preMadeOriginId: premade.id,
  });
  allowOnZones(ask.world, ask, 'station', station.id);
  return showStation(ask, station);
}

function changeStation(ask: Ask) {
  const station = Object.assign(editStation(ask), ask.body);
  finishSuggestion(ask);
  return showStation(ask, station);
}

function deleteStation(ask: Ask) {
  const { live, world, me } = ask;
  if (!hasPermission(me, 'station:delete')) refuse(403, 'You may not delete stations.');
  const { id, ownerId } = findStation(ask);
  const uses = usesOf(live, ownerId, 'station', id);
  if (uses.zones.length || uses.schedules.length) throw new Refusal(409, { code: 'IN_USE', ...uses });
  world.stations.delete(id);
  forbidEverywhere(world, 'station', id);
}

function changeCover(ask: Ask, coverImage: string, hasCustomCover: boolean) {
  const station = editStation(ask);
  delete station.coverColor;
  return showStation(ask, Object.assign(station, { coverImage, hasCustomCover }));
}

const premadeOr = <T>({ world, param }: Ask, otherwise: () => T) =>
  world.premadeStations.get(param('id')) ?? otherwise();

export const stationRoutes: Routes = {
  'GET /stations': ask =>
    libraryOf(ask.world, ask, 'station', ask.world.stations).map(station => showStation(ask, station)),
  'GET /stations/:id': ask => premadeOr(ask, () => showStation(ask, findStation(ask))),
  'GET /stations/:id/available-tracks-count': ask => ({
    availableTrackCount: tracksOfStation(
      ask.world,
      premadeOr(ask, () => findStation(ask)),
    ).length,
  }),
  'POST /stations': ask =>
    create(ask, {
      ...allOf(ask.body, { name: filled, description: text, ...sound, targetGroup }),
      ...someOf(ask.body, { coverImage: text, instrumentalOnly: boolean, playlist: orNull(filled) }),
    }),
  'POST /stations/from-playlist': fromPlaylist,
  'POST /stations/from-track': fromTrack,
  'POST /stations/from-pre-made': fromPremade,
  'POST /stations/suggest': ask => {
    if (!hasPermission(ask.me, 'ai:station-suggest')) refuse(403, 'You may not ask for suggestions.');
    const { prompt } = allOf(ask.body, { prompt: text });
    if (prompt.length < 20 || prompt.length > 600) refuse(400, 'Describe the music in 20 to 600 characters.');
    ask.account.hasSuggestion = true;
    return suggestStation(ask.world, prompt);
  },
  'PATCH /stations/:id': changeStation,
  'DELETE /stations/:id': deleteStation,
  'POST /stations/:id/cover': ask =>
    changeCover(ask, keepPicture(ask, 'cover', ['image/jpeg', 'image/png', 'image/webp']), true),
  'DELETE /stations/:id/cover': ask => changeCover(ask, `${FILES}/default.jpg`, false),
};
