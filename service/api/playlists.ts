import { hasPermission, mayActAs, maySee, payerOf } from '../household';
import { one, pageOf, type Ask, type Routes } from '../http/ask';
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
import { FILES, type StoredPlaylist } from '../world';
import { findTitles } from './search';

function findPlaylist({ world, me, account, param }: Ask, id = param('id')): StoredPlaylist {
  const playlist = one(world.playlists, id, 'playlist');
  if (maySee(world, { me, account }, playlist.ownerId)) return playlist;
  return refuse(404, `There is no playlist "${id}".`);
}

/** The same for a change to it. */
function editPlaylist(ask: Ask, id?: Id) {
  if (!hasPermission(ask.me, 'playlist:edit')) refuse(403, 'You may not change playlists.');
  return findPlaylist(ask, id);
}

const show = ({ world }: Ask, playlist: StoredPlaylist) => showPlaylist(world, playlist);

/** Liked, banned and pre-made tracks have no record that a user could change, only a place in them. */
function findOwnList(ask: Ask): Playlist | undefined {
  const id = ask.param('id');
  if (ask.world.playlists.has(id)) return undefined;
  const tracks = findTrackList(ask.world, ask, { type: 'playlist', id });
  if (!tracks) return undefined;
  const premade = ask.world.premadePlaylists.get(id);
  const name = id === 'liked-tracks' ? 'Liked tracks' : 'Banned tracks';
  return {
    _id: id,
    id,
    name,
    description: '',
    coverImage: `${FILES}/default.jpg`,
    hasCustomCover: false,
    metrics: { duration: 0, genres: [], moods: [], minBPM: 0, maxBPM: 0 },
    ...premade,
    ...tracks,
    visibility: 'private',
    sharedWith: [],
    createdBy: fullName(ask.me),
    __v: 0,
  };
}

const FIELDS = {
  name: filled,
  description: text,
  index: number,
  shuffle: boolean,
  skipExplicit: boolean,
  visibility: oneOf('shared', 'private'),
  tracks: list(filled),
};

function createPlaylist(ask: Ask) {
  const { live, world, me, body } = ask;
  if (!hasPermission(me, 'playlist:create')) refuse(403, 'You may not create playlists.');
  const look = { coverImage: text, coverImageLarge: text, coverColor: text, hasCustomCover: boolean };
  const { tracks = [], ...fields } = someOf(body, { ...FIELDS, ...look });
  const known = tracksById(world, [...new Set(tracks)]).map(({ id }) => id);
  const playlist = addPlaylist(live, me, { ...fields, ...allOf(body, { name: filled }), tracks: known });
  completeStep(world, me.id, 'create_playlist');
  return show(ask, playlist);
}

function changePlaylist(ask: Ask) {
  const fields = someOf(ask.body, FIELDS);
  const ownList = findOwnList(ask);
  if (ownList) {
    const { index = ownList.index, shuffle = ownList.shuffle } = fields;
    ask.account.lists = { ...ask.account.lists, [ownList.id]: { index, shuffle } };
    return { ...ownList, index, shuffle };
  }
  // Whoever plays a playlist moves its index: a refusal would stop the music.
  const isPlaying = Object.keys(fields).every(name => name === 'index');
  const isOverride = Object.keys(fields).every(name => name === 'skipExplicit');
  const mayChange = isPlaying || (isOverride && hasPermission(ask.me, 'playlist:explicit:override'));
  const playlist = mayChange ? findPlaylist(ask) : editPlaylist(ask);
  for (const id of fields.tracks ?? []) one(ask.world.tracks, id, 'track');
  Object.assign(playlist, fields, fields.tracks && { tracks: [...new Set(fields.tracks)] });
  if (!isPlaying) playlist.__v++;
  return show(ask, playlist);
}

function deletePlaylist(ask: Ask) {
  if (!hasPermission(ask.me, 'playlist:delete')) refuse(403, 'You may not delete playlists.');
  const playlist = findPlaylist(ask);
  const uses = usesOf(ask.live, playlist.ownerId, 'playlist', playlist.id);
  if (uses.zones.length || uses.schedules.length) throw new Refusal(409, { code: 'IN_USE', ...uses });
  ask.world.playlists.delete(playlist.id);
  forbidEverywhere(ask.world, 'playlist', playlist.id);
}

function playlistTracks(ask: Ask) {
  const { world, query } = ask;
  const ownList = findOwnList(ask);
  const playlist = ownList ? { tracks: ownList.tracks, waitingTracks: [] } : findPlaylist(ask);
  return {
    tracks: tracksById(world, pageOf(query, playlist.tracks)),
    waitingTracks: query.get('page') === null || query.get('page') === '1' ? playlist.waitingTracks : [],
  };
}

/** Tracks of the catalogue join at once, others wait until they are licensed. */
function add(
  { world }: Ask,
  playlist: StoredPlaylist,
  { sourceId, source, meta }: NonNullable<ReturnType<typeof addition>>,
) {
  if (source === 'internal') return addTrack(playlist, one(world.tracks, sourceId, 'track').id);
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

const fail = (status: number, error: string, message = error): never => {
  throw new Refusal(status, { error, message });
};

function readLink(link: string) {
  const url = URL.canParse(link) ? new URL(link) : undefined;
  const source = /(^|\.)spotify\.com$/.test(url?.hostname ?? '')
    ? 'spotify'
    : /(^|\.)deezer\.com$/.test(url?.hostname ?? '')
      ? 'deezer'
      : fail(400, 'Invalid playlist url');
  const id =
    /\/playlist\/(\w+)/.exec(url?.pathname ?? '')?.[1] ?? fail(400, `Invalid ${source} playlist url`);
  if (source === 'spotify' && id.startsWith('37i9dQZ'))
    fail(
      400,
      'SPOTIFY_CURATED_PLAYLIST',
      'Playlists made by Spotify cannot be read. Import a copy of your own.',
    );
  return { source, id } as const;
}

/** Lists of Spotify are imported in the background, those of Deezer at once. */
function importPlaylist(ask: Ask) {
  const { playlistUrl, playlistId } = allOf(ask.body, { playlistUrl: filled, playlistId: filled });
  const { source, id } = readLink(playlistUrl);
  const job = startImport(ask.live, editPlaylist(ask, playlistId), source, id);
  if (source === 'spotify') return { jobId: job.id };
  advance(ask.live, job, 1);
  return job.result;
}

function copyToClients(ask: Ask) {
  const { live, world, account } = ask;
  const { sourcePlaylistId, impersonatableUserIds } = allOf(ask.body, {
    sourcePlaylistId: filled,
    impersonatableUserIds: list(filled),
  });
  const source = findPlaylist(ask, sourcePlaylistId);
  for (const id of impersonatableUserIds) {
    if (!mayActAs(account, id)) refuse(403, `"${id}" is none of your customers.`);
    addPlaylist(live, one(world.users, id, 'user'), { ...copyOf(source), copiedFrom: source.id });
  }
}

function syncCopies(ask: Ask) {
  const { sourcePlaylistId, targetsourcePlaylistIds } = allOf(ask.body, {
    sourcePlaylistId: filled,
    targetsourcePlaylistIds: list(filled),
  });
  const source = findPlaylist(ask, sourcePlaylistId);
  for (const id of targetsourcePlaylistIds) {
    const copy = findPlaylist(ask, id);
    copy.tracks = copy.tracks.filter(track => source.tracks.includes(track));
    for (const track of source.tracks) addTrack(copy, track);
    copy.__v++;
  }
}

function copiesOf({ world, me }: Ask) {
  const isOwn = (id: Id | undefined) => {
    const source = world.playlists.get(id ?? '');
    return source !== undefined && payerOf(world, source.ownerId) === payerOf(world, me.id);
  };
  return [...world.playlists.values()]
    .filter(({ copiedFrom }) => isOwn(copiedFrom))
    .map(({ id, name, coverImage, ownerId, tracks }) => {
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
  'GET /playlists': ask =>
    libraryOf(ask.world, ask, 'playlist', ask.world.playlists).map(playlist => show(ask, playlist)),
  'GET /playlists/shared': ask =>
    [...ask.world.playlists.values()]
      .filter(({ visibility, sharedWith }) => visibility === 'shared' && sharedWith.includes(ask.me.id))
      .map(playlist => show(ask, playlist)),
  'GET /playlists/:id': ask => findOwnList(ask) ?? show(ask, findPlaylist(ask)),
  'POST /playlists': createPlaylist,
  'PATCH /playlists/:id': changePlaylist,
  'DELETE /playlists/:id': deletePlaylist,

  'GET /playlists/:id/tracks': playlistTracks,
  'POST /playlists/addTrackBulk': ask => {
    const { playlistsIds, ...added } = {
      ...allOf(ask.body, { playlistsIds: list(filled), sourceId: filled, source: filled }),
      ...someOf(ask.body, { meta }),
    };
    for (const playlist of playlistsIds.map(id => editPlaylist(ask, id))) add(ask, playlist, added);
  },
  'POST /playlists/:id/addTracksBulk': ask => {
    const playlist = editPlaylist(ask);
    for (const added of allOf(ask.body, { tracks: list(addition) }).tracks) add(ask, playlist, added);
  },
  'POST /playlists/:id/removeTrack': ask =>
    removeTrack(editPlaylist(ask), allOf(ask.body, { sourceId: filled }).sourceId),
  'POST /playlists/:id/orderTrack': ask => {
    const { sourceId, newIndex } = allOf(ask.body, { sourceId: filled, newIndex: number });
    if (!moveTrack(editPlaylist(ask), sourceId, newIndex)) refuse(404, 'This track is not in the playlist.');
  },

  'POST /playlists/:id/cover': ask => {
    const playlist = editPlaylist(ask);
    playlist.coverImage = keepPicture(ask, 'cover', ['image/jpeg', 'image/png']);
    delete playlist.coverImageLarge;
    delete playlist.coverColor;
    playlist.hasCustomCover = true;
    return show(ask, playlist);
  },
  'DELETE /playlists/:id/cover': ask => {
    const playlist = editPlaylist(ask);
    playlist.coverImage = `${FILES}/default.jpg`;
    delete playlist.coverImageLarge;
    delete playlist.coverColor;
    playlist.hasCustomCover = false;
    return show(ask, playlist);
  },

  'POST /playlists/from-pre-made': ask => {
    const { preMadePlaylistId } = allOf(ask.body, { preMadePlaylistId: filled });
    const premade = one(ask.world.premadePlaylists, preMadePlaylistId, 'pre-made playlist');
    const { name, description, coverImage, coverColor, shuffle, tracks } = premade;
    const playlist = addPlaylist(ask.live, ask.me, {
      name,
      description,
      coverImage,
      coverColor,
      shuffle,
      tracks: [...tracks],
      preMadeOriginId: premade.id,
    });
    allowOnZones(ask.world, ask, 'playlist', playlist.id);
    return show(ask, playlist);
  },

  'GET /playlists/share/locations': ({ world, me }) =>
    [...world.locations.values()]
      .filter(({ brandId }) => brandId === payerOf(world, me.id))
      .map(({ id, location_name, email }) => ({
        _id: id,
        id,
        location_name,
        email,
        profilePicture: world.users.get(id)?.profilePicture,
      })),
  'PATCH /playlists/:id/share': ask => {
    if (!hasPermission(ask.me, 'playlist:share')) refuse(403, 'You may not share playlists.');
    const playlist = findPlaylist(ask);
    const { add: added, remove } = allOf(ask.body, { add: list(filled), remove: list(filled) });
    const locations = [...new Set([...playlist.sharedWith, ...added])];
    playlist.sharedWith = locations.filter(id => !remove.includes(id));
    return show(ask, playlist);
  },

  'POST /playlists/duplicate': copyToClients,
  'GET /playlists/syncable': copiesOf,
  'POST /playlists/sync': syncCopies,

  'POST /playlists/import': importPlaylist,
  'GET /playlists/:id/imports': ask => {
    const { id } = findPlaylist(ask);
    return [...ask.world.imports.values()]
      .filter(job => job.playlistId === id)
      .toReversed()
      .map(({ _id, id, source, status, result }) => ({ _id, id, source, status, result }));
  },
  'POST /playlists/search': ask => ({
    titles: findTitles(ask.world, allOf(ask.body, { title: text }).title).slice(0, 50),
  }),
};
