/*
 * Serves playlists: reading, creating, changing, sharing, copying, importing and deleting them.
 * Handlers get a stored playlist from findPlaylist, which checks that the user may see it, or from
 * editPlaylist, which first checks the permission to edit, and then change the stored object in
 * place. Liked, banned and pre-made lists are not stored as playlists, so findOwnList builds them
 * on request and is asked before findPlaylist. Tracks from outside the catalogue go through add
 * into a separate waiting list. Copies remember their source in copiedFrom, which later finds them
 * for syncing.
 */
import { hasPermission, mayImpersonate, maySee, accountOwnerOf } from '../ownership';
import { findOr404, pageOf, type SignedInRequest, type Routes } from '../http/request';
import { allOf, boolean, filled, list, number, oneOf, someOf, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { advance, startImport } from '../imports';
import { allowOnZones, forbidEverywhere, libraryOf, usesOf } from '../library';
import { findTrackList } from '../music';
import { fullName } from '../people';
import { addPlaylist, addTrack, addWaitingTrack, copyOf, moveTrack, removeTrack } from '../playlists';
import { showPlaylist, tracksById } from '../present';
import type { Id, Playlist } from '../records';
import { addition, meta } from '../requests';
import { keepPicture } from '../uploads';
import { FILES_ORIGIN, type StoredPlaylist } from '../world';
import { findTitles } from './search';

/**
 * A playlist the user may not see is answered with 404, like one that does not exist. The id
 * defaults to the one in the path; handlers that get ids in the body pass them in.
 */
function findPlaylist({ world, me, account, param }: SignedInRequest, id = param('id')): StoredPlaylist {
  const playlist = findOr404(world.playlists, id, 'playlist');
  if (maySee(world, { me, account }, playlist.ownerId)) return playlist;
  return refuse(404, `There is no playlist "${id}".`);
}

/** Like `findPlaylist`, but for changes, which need a permission. */
function editPlaylist(request: SignedInRequest, id?: Id) {
  if (!hasPermission(request.me, 'playlist:edit')) refuse(403, 'You may not change playlists.');
  return findPlaylist(request, id);
}

const show = ({ world }: SignedInRequest, playlist: StoredPlaylist) => showPlaylist(world, playlist);

/**
 * Returns the liked tracks, the banned tracks or a pre-made playlist in the form of a playlist. Users can only change
 * `index` and `shuffle` of these, which are saved for each user.
 */
function findOwnList(request: SignedInRequest): Playlist | undefined {
  const id = request.param('id');
  // A stored playlist wins over a built one. Undefined tells the caller to go on with
  // findPlaylist.
  if (request.world.playlists.has(id)) return undefined;
  const tracks = findTrackList(request.world, request, { type: 'playlist', id });
  if (!tracks) return undefined;
  const premade = request.world.premadePlaylists.get(id);
  // Only the liked and the banned tracks need a name here, because the name of a pre-made playlist
  // replaces it in the spread below.
  const name = id === 'liked-tracks' ? 'Liked tracks' : 'Banned tracks';
  // The order of the spreads matters: the values at the top are defaults for lists that are not
  // pre-made, the track list then overrides the pre-made playlist, and the fields after it cannot
  // be overridden, so the result stays private to this user.
  return {
    _id: id,
    id,
    name,
    description: '',
    coverImage: `${FILES_ORIGIN}/default.jpg`,
    hasCustomCover: false,
    metrics: { duration: 0, genres: [], moods: [], minBPM: 0, maxBPM: 0 },
    ...premade,
    ...tracks,
    visibility: 'private',
    sharedWith: [],
    createdBy: fullName(request.me),
    __v: 0,
  };
}

/**
 * The fields a request may set, both when creating and when changing a playlist. The names matter
 * too: changePlaylist decides from them which permission is needed.
 */
const FIELDS = {
  name: filled,
  description: text,
  index: number,
  shuffle: boolean,
  skipExplicit: boolean,
  visibility: oneOf('shared', 'private'),
  tracks: list(filled),
};

function createPlaylist(request: SignedInRequest) {
  const { live, world, me, body } = request;
  if (!hasPermission(me, 'playlist:create')) refuse(403, 'You may not create playlists.');
  // These fields are accepted only on creation; later the cover changes through its own routes.
  const look = { coverImage: text, coverImageLarge: text, coverColor: text, hasCustomCover: boolean };
  const { tracks = [], ...fields } = someOf(body, { ...FIELDS, ...look });
  // The set drops repeated ids and keeps the first position of each. Mapping back to ids leaves
  // just the tracks that tracksById returned.
  const known = tracksById(world, [...new Set(tracks)]).map(({ id }) => id);
  // The name is read again with allOf because someOf treats it as optional, while a new playlist
  // must have one.
  const playlist = addPlaylist(live, me, { ...fields, ...allOf(body, { name: filled }), tracks: known });
  completeStep(world, me.id, 'create_playlist');
  return show(request, playlist);
}

function changePlaylist(request: SignedInRequest) {
  const fields = someOf(request.body, FIELDS);
  // Has to come before the permission checks and findPlaylist, which knows only stored playlists
  // and would answer 404 for these lists.
  const ownList = findOwnList(request);
  if (ownList) {
    // A value missing from the request keeps its current setting. Other fields are ignored for
    // these lists.
    const { index = ownList.index, shuffle = ownList.shuffle } = fields;
    // Saved on the account under the id of the list, so the pre-made playlist itself stays the
    // same for everyone else.
    request.account.lists = { ...request.account.lists, [ownList.id]: { index, shuffle } };
    return { ...ownList, index, shuffle };
  }
  // Playing a playlist changes its index. Without this exception, the music would stop for users who may not edit
  // playlists.
  const isPlaying = Object.keys(fields).every(name => name === 'index');
  // Like the check above, this is also true when no known field was sent. Such a request counts as
  // playing and changes nothing.
  const isOverride = Object.keys(fields).every(name => name === 'skipExplicit');
  const mayChange = isPlaying || (isOverride && hasPermission(request.me, 'playlist:explicit:override'));
  // Both ways check that the user may see the playlist; editPlaylist also demands the permission
  // to edit. Sending index together with name, for example, is neither exception and needs that
  // permission.
  const playlist = mayChange ? findPlaylist(request) : editPlaylist(request);
  // Checks the tracks before anything is assigned, so one unknown id leaves the playlist as it
  // was.
  for (const id of fields.tracks ?? []) findOr404(request.world.tracks, id, 'track');
  // The last argument replaces the assigned tracks with a list free of duplicates. Without tracks
  // in the request it is undefined, which Object.assign skips; an empty list does clear the
  // playlist.
  Object.assign(playlist, fields, fields.tracks && { tracks: [...new Set(fields.tracks)] });
  // Moving the index during playback does not count as a new version of the playlist.
  if (!isPlaying) playlist.__v++;
  return show(request, playlist);
}

function deletePlaylist(request: SignedInRequest) {
  if (!hasPermission(request.me, 'playlist:delete')) refuse(403, 'You may not delete playlists.');
  const playlist = findPlaylist(request);
  const uses = usesOf(request.live, playlist.ownerId, 'playlist', playlist.id);
  // A playlist still used by a zone or a schedule is kept. The error carries both lists, so the
  // client can tell where it is used.
  if (uses.zones.length || uses.schedules.length) throw new Refusal(409, { code: 'IN_USE', ...uses });
  request.world.playlists.delete(playlist.id);
  forbidEverywhere(request.world, 'playlist', playlist.id);
}

function playlistTracks(request: SignedInRequest) {
  const { world, query } = request;
  const ownList = findOwnList(request);
  // Built lists have no waiting tracks, so an empty list stands in to give both cases the same
  // form.
  const playlist = ownList ? { tracks: ownList.tracks, waitingTracks: [] } : findPlaylist(request);
  // The ids are cut to the requested page before the tracks are looked up. Waiting tracks are not
  // paged; they come with the first page only, so that going on to page 2 does not repeat them.
  return {
    tracks: tracksById(world, pageOf(query, playlist.tracks)),
    waitingTracks: query.get('page') === null || query.get('page') === '1' ? playlist.waitingTracks : [],
  };
}

/** Catalogue tracks are added at once. Others wait until they are licensed. */
function add(
  { world }: SignedInRequest,
  playlist: StoredPlaylist,
  { sourceId, source, meta }: NonNullable<ReturnType<typeof addition>>,
) {
  if (source === 'internal') return addTrack(playlist, findOr404(world.tracks, sourceId, 'track').id);
  // Details sent with the request come first, then those of the known outside title. With neither
  // there would be nothing to show while the track waits, so the request is refused.
  const title = world.outsideTitles.get(sourceId);
  const known = title && {
    title: title.title,
    artist: title.artistName,
    coverImage: title.coverImage,
    releaseYear: String(title.releaseYear),
  };
  return addWaitingTrack(playlist, {
    sourceId,
    meta: meta ?? known ?? refuse(400, `Nothing is known about the track "${sourceId}".`),
  });
}

/**
 * The message defaults to the error code. The return type never lets calls stand inside
 * expressions, so that the values in readLink keep their narrow types.
 */
const fail = (status: number, error: string, message = error): never => {
  throw new Refusal(status, { error, message });
};

function readLink(link: string) {
  // A text that is no URL becomes undefined instead of throwing, and then fails the host check
  // below with a 400.
  const url = URL.canParse(link) ? new URL(link) : undefined;
  // The pattern accepts the domain itself or a subdomain, but not a longer name that merely ends
  // in the same letters.
  const source = /(^|\.)spotify\.com$/.test(url?.hostname ?? '')
    ? 'spotify'
    : /(^|\.)deezer\.com$/.test(url?.hostname ?? '')
      ? 'deezer'
      : fail(400, 'Invalid playlist url');
  // Short links carry their code after a leading "/s/". Other links may have something in front:
  // "/en/playlist/123" gives "123". Query parameters do not matter, because only the path is
  // searched.
  const pattern = url?.hostname === 'link.deezer.com' ? /^\/s\/(\w+)/ : /\/playlist\/(\w+)/;
  const id = pattern.exec(url?.pathname ?? '')?.[1] ?? fail(400, `Invalid ${source} playlist url`);
  // Gets an error code of its own, so that a client can tell this case from a malformed link.
  if (source === 'spotify' && id.startsWith('37i9dQZ'))
    fail(
      400,
      'SPOTIFY_CURATED_PLAYLIST',
      'Playlists made by Spotify cannot be read. Import a copy of your own.',
    );
  return { source, id } as const;
}

/** Playlists from Spotify are imported in the background, those from Deezer at once. */
function importPlaylist(request: SignedInRequest) {
  const { playlistUrl, playlistId } = allOf(request.body, { playlistUrl: filled, playlistId: filled });
  const { source, id } = readLink(playlistUrl);
  // The link is read and the permission checked before startImport runs, so a refused request
  // starts no job.
  const job = startImport(request.live, editPlaylist(request, playlistId), source, id);
  if (source === 'spotify') return { jobId: job.id };
  // Has to run before the result is read, since this response carries the result itself and not a
  // job to ask for later.
  advance(request.live, job, 1);
  return job.result;
}

function copyToClients(request: SignedInRequest) {
  const { live, world, account } = request;
  const { sourcePlaylistId, impersonatableUserIds } = allOf(request.body, {
    sourcePlaylistId: filled,
    impersonatableUserIds: list(filled),
  });
  const source = findPlaylist(request, sourcePlaylistId);
  for (const id of impersonatableUserIds) {
    if (!mayImpersonate(account, id)) refuse(403, `"${id}" is none of your customers.`);
    // The copy belongs to the customer, not to the user who sends it. copiedFrom is the link that
    // copiesOf searches for.
    addPlaylist(live, findOr404(world.users, id, 'user'), { ...copyOf(source), copiedFrom: source.id });
  }
}

function syncCopies(request: SignedInRequest) {
  const { sourcePlaylistId, targetsourcePlaylistIds } = allOf(request.body, {
    sourcePlaylistId: filled,
    targetsourcePlaylistIds: list(filled),
  });
  const source = findPlaylist(request, sourcePlaylistId);
  for (const id of targetsourcePlaylistIds) {
    const copy = findPlaylist(request, id);
    // Tracks missing from the source are dropped first, while the rest keep the order of the copy.
    // With the source b, c, a, a copy holding a, x, b becomes a, b before c is added.
    copy.tracks = copy.tracks.filter(track => source.tracks.includes(track));
    // Passes in tracks the copy already holds as well, so it depends on addTrack not adding them a
    // second time.
    for (const track of source.tracks) addTrack(copy, track);
    copy.__v++;
  }
}

function copiesOf({ world, me }: SignedInRequest) {
  // A copy is listed if its source still exists and belongs to the same account as the user.
  // Deleting the source therefore takes its copies off this list.
  const isOwn = (id: Id | undefined) => {
    const source = world.playlists.get(id ?? '');
    return source !== undefined && accountOwnerOf(world, source.ownerId) === accountOwnerOf(world, me.id);
  };
  return [...world.playlists.values()]
    .filter(({ copiedFrom }) => isOwn(copiedFrom))
    .map(({ id, name, coverImage, ownerId, tracks }) => {
      // The owner may be gone. The name falls back from the company to the email address and then
      // to an empty text; an empty company name also falls back.
      const owner = world.users.get(ownerId);
      return {
        _id: id,
        id,
        name,
        coverImage,
        ownerName: owner?.company_name || owner?.email || '',
        tracksCount: tracks.length,
      };
    });
}

export const playlistRoutes: Routes = {
  'GET /playlists': request =>
    libraryOf(request.world, request, 'playlist', request.world.playlists).map(playlist =>
      show(request, playlist),
    ),
  'GET /playlists/shared': request =>
    [...request.world.playlists.values()]
      .filter(({ visibility, sharedWith }) => visibility === 'shared' && sharedWith.includes(request.me.id))
      .map(playlist => show(request, playlist)),
  'GET /playlists/:id': request => findOwnList(request) ?? show(request, findPlaylist(request)),
  'POST /playlists': createPlaylist,
  'PATCH /playlists/:id': changePlaylist,
  'DELETE /playlists/:id': deletePlaylist,

  'GET /playlists/:id/tracks': playlistTracks,
  'POST /playlists/addTrackBulk': request => {
    const { playlistsIds, ...added } = {
      ...allOf(request.body, { playlistsIds: list(filled), sourceId: filled, source: filled }),
      ...someOf(request.body, { meta }),
    };
    // The map finishes before the first track is added, so a playlist that is unknown or may not
    // be changed stops the request while the others are still untouched.
    for (const playlist of playlistsIds.map(id => editPlaylist(request, id))) add(request, playlist, added);
  },
  'POST /playlists/:id/addTracksBulk': request => {
    const playlist = editPlaylist(request);
    for (const added of allOf(request.body, { tracks: list(addition) }).tracks) add(request, playlist, added);
  },
  'POST /playlists/:id/removeTrack': request =>
    removeTrack(editPlaylist(request), allOf(request.body, { sourceId: filled }).sourceId),
  'POST /playlists/:id/orderTrack': request => {
    const { sourceId, newIndex } = allOf(request.body, { sourceId: filled, newIndex: number });
    // moveTrack returns a falsy value when the playlist does not hold the track.
    if (!moveTrack(editPlaylist(request), sourceId, newIndex))
      refuse(404, 'This track is not in the playlist.');
  },

  'POST /playlists/:id/cover': request => {
    // Checked before keepPicture runs, so no picture is kept for a playlist the user may not
    // change.
    const playlist = editPlaylist(request);
    playlist.coverImage = keepPicture(request, 'cover', ['image/jpeg', 'image/png']);
    // The large picture and the colour belong to the old cover and would not fit the new one.
    delete playlist.coverImageLarge;
    delete playlist.coverColor;
    playlist.hasCustomCover = true;
    return show(request, playlist);
  },
  'DELETE /playlists/:id/cover': request => {
    const playlist = editPlaylist(request);
    playlist.coverImage = `${FILES_ORIGIN}/default.jpg`;
    delete playlist.coverImageLarge;
    delete playlist.coverColor;
    playlist.hasCustomCover = false;
    return show(request, playlist);
  },

  'POST /playlists/from-pre-made': request => {
    const { preMadePlaylistId } = allOf(request.body, { preMadePlaylistId: filled });
    const premade = findOr404(request.world.premadePlaylists, preMadePlaylistId, 'pre-made playlist');
    const { name, description, coverImage, coverColor, shuffle, tracks } = premade;
    // The tracks are copied into a new array, so later changes to this playlist do not reach the
    // pre-made one.
    const playlist = addPlaylist(request.live, request.me, {
      name,
      description,
      coverImage,
      coverColor,
      shuffle,
      tracks: [...tracks],
      preMadeOriginId: premade.id,
    });
    allowOnZones(request.world, request, 'playlist', playlist.id);
    return show(request, playlist);
  },

  'GET /playlists/share/locations': ({ world, me }) =>
    [...world.locations.values()]
      .filter(({ brandId }) => brandId === accountOwnerOf(world, me.id))
      .map(({ id, location_name, email }) => ({
        _id: id,
        id,
        location_name,
        email,
        profilePicture: world.users.get(id)?.profilePicture,
      })),
  'PATCH /playlists/:id/share': request => {
    if (!hasPermission(request.me, 'playlist:share')) refuse(403, 'You may not share playlists.');
    const playlist = findPlaylist(request);
    const { add: added, remove } = allOf(request.body, { add: list(filled), remove: list(filled) });
    // The set avoids sharing twice with one location. Removal comes last and wins: shared with a
    // and b, adding b and c while removing a and c leaves b.
    const locations = [...new Set([...playlist.sharedWith, ...added])];
    playlist.sharedWith = locations.filter(id => !remove.includes(id));
    return show(request, playlist);
  },

  'POST /playlists/duplicate': copyToClients,
  'GET /playlists/syncable': copiesOf,
  'POST /playlists/sync': syncCopies,

  'POST /playlists/import': importPlaylist,
  'GET /playlists/:id/imports': request => {
    // Finding the playlist first keeps the imports of playlists the user may not see out of reach.
    const { id } = findPlaylist(request);
    return [...request.world.imports.values()]
      .filter(job => job.playlistId === id)
      .toReversed()
      .map(({ _id, id, source, status, result }) => ({ _id, id, source, status, result }));
  },
  'POST /playlists/search': request => ({
    titles: findTitles(request.world, allOf(request.body, { title: text }).title).slice(0, 50),
  }),
};
