/*
 * Serves stations: creating them from settings, a playlist, a track or a pre-made station, and
 * changing, showing and deleting them. New stations are stored by addStation; most ways to it lead
 * through create, which checks the permission. Changes start from editStation, which checks the
 * permission and renews the date. A suggestion leaves a flag on the account, which the next
 * created or changed station clears through finishSuggestion to complete a step of the guide.
 */
import { hasPermission, maySee } from '../ownership';
import { findOr404, type SignedInRequest, type Routes } from '../http/request';
import { allOf, filled, someOf, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { allowOnZones, forbidEverywhere, libraryOf, usesOf } from '../library';
import type { RunningWorld } from '../runningWorld';
import { tracksOfStation } from '../music';
import { fullName } from '../people';
import { showStation, tracksById } from '../present';
import type { Station, Track, User } from '../records';
import { sound, targetGroup } from '../requests';
import { keepPicture } from '../uploads';
import { FILES_ORIGIN, type StoredStation } from '../world';
import { suggestStation } from '../suggest';

function addStation(
  live: RunningWorld,
  owner: User,
  fields: Partial<Station> & { name: string },
): StoredStation {
  // Both functions are called without the object they come from, so they must not depend on
  // "this".
  const { world, newId, now } = live;
  const id = newId();
  const date = new Date(now()).toISOString();
  // The given fields override the defaults above them but not the ids, the owner and the dates
  // below. A field given as undefined also replaces its default.
  const station: StoredStation = {
    description: '',
    coverImage: `${FILES_ORIGIN}/default.jpg`,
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

function findStation({ world, me, account, param }: SignedInRequest): StoredStation {
  const station = findOr404(world.stations, param('id'), 'station');
  // A station the user may not see is answered with 404, like an unknown one.
  if (maySee(world, { me, account }, station.ownerId)) return station;
  return refuse(404, `There is no station "${station.id}".`);
}

function editStation(request: SignedInRequest) {
  if (!hasPermission(request.me, 'station:edit')) refuse(403, 'You may not change stations.');
  const station = findStation(request);
  // The date is renewed before the caller makes its change, so callers need not do it themselves.
  station.updatedAt = new Date(request.now).toISOString();
  return station;
}

function create(request: SignedInRequest, fields: Partial<Station> & { name: string }) {
  if (!hasPermission(request.me, 'station:create')) refuse(403, 'You may not create stations.');
  // Comes after the permission check, so a refused request leaves the suggestion open.
  finishSuggestion(request);
  return showStation(request, addStation(request.live, request.me, fields));
}

/** Completes the guide's step for suggested stations as soon as a station is saved after a suggestion. */
function finishSuggestion({ world, me, account }: SignedInRequest) {
  // The flag is set by the suggest route. It belongs to the account, while the step is completed
  // for the user who saves the station.
  if (account.hasSuggestion) completeStep(world, me.id, 'create_ai_station');
  // Cleared so that later stations do not count as saved after the same suggestion.
  account.hasSuggestion = false;
}

/** The most frequent values, at most `most` of them. */
function common(values: string[], most: number) {
  const counts = new Map<string, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  // Sorting keeps the order of equal counts, so on a tie the value seen first wins. From pop,
  // rock, pop, jazz with at most 2, pop and rock remain.
  return [...counts]
    .toSorted((a, b) => b[1] - a[1])
    .slice(0, most)
    .map(([value]) => value);
}

/** The settings for a station that sounds like these tracks. */
function recipeFrom(tracks: Track[]) {
  // Needs at least one track: the minimum of an empty list is Infinity, which would make the tempo
  // range meaningless.
  const tempos = tracks.map(track => track.bpm);
  // The range reaches 10 beyond the slowest and the fastest track but not below 0. Tempos of 95
  // and 120 give 85 to 130; a single track at 100 gives 90 to 110.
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

/**
 * Returns the error instead of throwing it. The throw at the call lets TypeScript know that the
 * value exists afterwards.
 */
const missing = (code: string) => new Refusal(404, { code, message: 'It does not exist any more.' });

function fromPlaylist(request: SignedInRequest) {
  const { playlistId } = allOf(request.body, { playlistId: filled });
  // Read apart from the id because the name is optional; without one the station takes the name of
  // the playlist.
  const { name } = someOf(request.body, { name: filled });
  const { world } = request;
  // The id may belong to a stored or to a pre-made playlist; a stored one is tried first.
  const playlist = world.playlists.get(playlistId) ?? world.premadePlaylists.get(playlistId);
  if (!playlist) throw missing('E_PLAYLIST_NOT_FOUND');
  const tracks = tracksById(world, playlist.tracks);
  // Guards recipeFrom, which cannot work out a tempo range without tracks.
  if (!tracks.length) throw new Refusal(400, { code: 'E_EMPTY_PLAYLIST', message: 'The playlist is empty.' });
  return create(request, {
    name: name ?? playlist.name,
    coverImage: playlist.coverImage,
    ...recipeFrom(tracks),
  });
}

function fromTrack(request: SignedInRequest) {
  const { trackId } = allOf(request.body, { trackId: filled });
  const { name } = someOf(request.body, { name: filled });
  const track = request.world.tracks.get(trackId);
  if (!track) throw missing('E_TRACK_NOT_FOUND');
  // The recipe works on lists, so the one track is wrapped: its first five genres and first two
  // languages are taken over.
  return create(request, { name: name ?? track.title, coverImage: track.coverImage, ...recipeFrom([track]) });
}

function fromPremade(request: SignedInRequest) {
  const { preMadeStationId } = allOf(request.body, { preMadeStationId: filled });
  // This path calls addStation directly rather than create, so it also leaves an open suggestion
  // as it is.
  const premade = findOr404(request.world.premadeStations, preMadeStationId, 'pre-made station');
  const { name, description, coverImage, coverColor, targetGroup, bpmRange, genres, languages } = premade;
  // Needs no permission to create stations: whoever sees a pre-made station may play it.
  const station = addStation(request.live, request.me, {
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
  allowOnZones(request.world, request, 'station', station.id);
  return showStation(request, station);
}

function changeStation(request: SignedInRequest) {
  const station = Object.assign(editStation(request), request.body);
  // Saving a change to an existing station also counts as saving after a suggestion.
  finishSuggestion(request);
  return showStation(request, station);
}

function deleteStation(request: SignedInRequest) {
  const { live, world, me } = request;
  if (!hasPermission(me, 'station:delete')) refuse(403, 'You may not delete stations.');
  const { id, ownerId } = findStation(request);
  const uses = usesOf(live, ownerId, 'station', id);
  // A station still in use is kept. The error lists the zones and schedules that use it, looked up
  // for the owner of the station, who may be someone other than the user.
  if (uses.zones.length || uses.schedules.length) throw new Refusal(409, { code: 'IN_USE', ...uses });
  world.stations.delete(id);
  forbidEverywhere(world, 'station', id);
}

/**
 * Used both for a new picture and for going back to the default one. The colour is removed because
 * it belongs to the old cover.
 */
function changeCover(request: SignedInRequest, coverImage: string, hasCustomCover: boolean) {
  const station = editStation(request);
  delete station.coverColor;
  return showStation(request, Object.assign(station, { coverImage, hasCustomCover }));
}

/**
 * The alternative is passed as a function so that it runs only if no pre-made station has this id.
 * Called up front, findStation would refuse the request with a 404 for every pre-made station.
 */
const premadeOr = <T>({ world, param }: SignedInRequest, otherwise: () => T) =>
  world.premadeStations.get(param('id')) ?? otherwise();

export const stationRoutes: Routes = {
  'GET /stations': request =>
    libraryOf(request.world, request, 'station', request.world.stations).map(station =>
      showStation(request, station),
    ),
  'GET /stations/:id': request => premadeOr(request, () => showStation(request, findStation(request))),
  'GET /stations/:id/available-tracks-count': request => ({
    availableTrackCount: tracksOfStation(
      request.world,
      premadeOr(request, () => findStation(request)),
    ).length,
  }),
  'POST /stations': request =>
    create(request, {
      ...allOf(request.body, { name: filled, description: text, ...sound, targetGroup }),
      ...someOf(request.body, { coverImage: text }),
    }),
  'POST /stations/from-playlist': fromPlaylist,
  'POST /stations/from-track': fromTrack,
  'POST /stations/from-pre-made': fromPremade,
  'POST /stations/suggest': request => {
    if (!hasPermission(request.me, 'ai:station-suggest')) refuse(403, 'You may not ask for suggestions.');
    const { prompt } = allOf(request.body, { prompt: text });
    // Both limits are allowed: 20 and 600 characters pass, 19 and 601 do not.
    if (prompt.length < 20 || prompt.length > 600) refuse(400, 'Describe the music in 20 to 600 characters.');
    // Set only after the checks, so a refused prompt does not count as a suggestion.
    // finishSuggestion reads it when a station is saved.
    request.account.hasSuggestion = true;
    return suggestStation(request.world, prompt);
  },
  'PATCH /stations/:id': changeStation,
  'DELETE /stations/:id': deleteStation,
  'POST /stations/:id/cover': request =>
    changeCover(request, keepPicture(request, 'cover', ['image/jpeg', 'image/png', 'image/webp']), true),
  'DELETE /stations/:id/cover': request => changeCover(request, `${FILES_ORIGIN}/default.jpg`, false),
};
