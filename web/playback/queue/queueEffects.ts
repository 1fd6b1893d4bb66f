import { isAnyOf, type UnknownAction } from '@reduxjs/toolkit';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import { isDesktopOffline } from '../../core/service/network';
import type { RootState } from '../../core/store/rootState';
import { tracksLeftPlaylist } from '../../core/store/serviceEvents';
import type { Listen } from '../../core/store/storeTypes';
import { findObstacle } from '../../core/tracks/trackRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { findSource, orderedPlaylistTracks, selectListening } from '../start/playlistContext';
import { startContext } from '../start/startOperations';
import { syncZoneMedia } from '../start/zoneContext';
import { initializePlayerFromZone } from '../start/zoneTakeover';
import { addTracksToQueue, addTrackToQueue, zoneMediaChanged } from '../state/playerChanges';
import { selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { takeOutOfQueue } from './changeQueue';
import { moveOn } from './queueOperations';
import { fetchNewTracksForQueue, refillQueue, reloadQueue, reloadQueueOnce } from './refillQueue';

// Keeps the queue up to date when the zone's media, playlists, bans or the user's rights change, also on other
// computers.

const findContext = ({ player }: RootState, entry: QueuedTrack) => entry.media ?? player.mediaToPlay;

/** Whether a track from the liked or banned tracks is still liked or banned. True for tracks of all other media. */
function isMarked({ likedSongs, bannedSongs }: RootState, listId: string | undefined, { id }: QueuedTrack) {
  if (listId === LIKED_TRACKS_ID) return Boolean(likedSongs.ids[id]);
  return listId === BANNED_TRACKS_ID ? Boolean(bannedSongs.ids[id]) : true;
}

const isAllowed = (state: RootState, entry: QueuedTrack) =>
  findObstacle(entry, selectListening(state, findContext(state, entry))) === null;

const mayStay = (state: RootState, entry: QueuedTrack) =>
  (entry.isAddedByHand || isMarked(state, findContext(state, entry)?.id, entry)) && isAllowed(state, entry);

/** The state that `mayStay` depends on. */
const readRules = ({ auth, bannedSongs, likedSongs, playlist, yourLibrary, player }: RootState) => [
  auth.user,
  bannedSongs.ids,
  likedSongs.ids,
  playlist.playlist,
  yourLibrary.myPlaylists,
  yourLibrary.mySharedPlaylists,
  player.mediaToPlay,
  player.queue,
];

/**
 * Whether tracks were added to a playlist whose former last track is already in the queue. After that track the queue
 * starts the playlist over, so it must be reloaded to play the new tracks first.
 */
function hasGrown(now: RootState, before: RootState) {
  const { currentTrack, mediaToPlay, queue } = now.player;
  if (findSource(now, mediaToPlay)?.id !== findSource(before, before.player.mediaToPlay)?.id) return false;
  const [order = [], known = []] = [now, before].map(state => orderedPlaylistTracks(state, mediaToPlay));
  if (order === known || known.length === 0) return false;
  const isNear = [currentTrack, ...queue].some(entry => entry?.id === known.at(-1));
  return isNear && order.some(id => !known.includes(id));
}

/** Returns the media in the zone's record if the player has others and must switch. */
function findOtherMedia(state: RootState) {
  const zone = selectCurrentZone(state);
  const { currentTrack, isQueuePending, loading, mediaToPlay, queue, zoneId } = state.player;
  const own = [null, zone?.id].includes(zoneId) ? zone?.mediaToPlay : undefined;
  const followed = mediaToPlay ?? queue.find(({ media }) => media)?.media;
  const isOther = followed ? followed.id !== own?.id && !isQueuePending : !currentTrack && !loading;
  return isOther && selectSoundSource(state) !== 'device' ? own : undefined;
}

/** Whether the user has chosen the new tracks themselves: then banned ones may be among them. */
const isUserChoice = (action: UnknownAction) =>
  isAnyOf(addTrackToQueue, addTracksToQueue)(action) ||
  (startContext.fulfilled.match(action) && action.payload.context === null);

export function startQueueEffects(listen: Listen): void {
  // The zone got other media, for example from another computer: the page switches to them after the current track.
  listen({
    predicate: (_, now, before) =>
      selectCurrentZone(now)?.id === selectCurrentZone(before)?.id &&
      ![undefined, findOtherMedia(before)?.id].includes(findOtherMedia(now)?.id),
    effect(_, { getState, dispatch }) {
      const { currentTrack, playing } = getState().player;
      const zone = selectCurrentZone(getState());
      if (!zone?.mediaToPlay) return;
      if (currentTrack || playing) {
        dispatch(zoneMediaChanged(zone.mediaToPlay));
        void dispatch(refillQueue());
      } else {
        void dispatch(initializePlayerFromZone(zone));
      }
    },
  });
  // The service chooses tracks for the queue from the zone's current media. Another computer may have changed the
  // media, so the zone is reloaded, too.
  listen({
    matcher: isAnyOf(fetchNewTracksForQueue.fulfilled, reloadQueue.fulfilled),
    effect(_, { getState, dispatch }) {
      const zone = selectCurrentZone(getState());
      if (zone && !isDesktopOffline()) void dispatch(syncZoneMedia(zone.id));
    },
  });
  // After a click on Next, or between two slots of a schedule, the player may wait for a track. It moves on when tracks
  // arrive, or when the request has ended without any.
  listen({
    predicate: (_, { player }, { player: before }) =>
      player.isMovePending &&
      (player.queue.length > before.queue.length || (before.isQueuePending && !player.isQueuePending)),
    effect: (_, { getState, dispatch }) => void dispatch(moveOn(getState().player.currentTrack)),
  });
  // Removes tracks that the user may not hear: after a change of bans, rights or playlists, and when tracks are added.
  listen({
    predicate: (_, now, before) => {
      const rules = readRules(before);
      return now.player.queue.length > 0 && readRules(now).some((rule, at) => rule !== rules[at]);
    },
    effect(action, { getState, getOriginalState, dispatch }) {
      const [now, before] = [getState(), getOriginalState()];
      const held = new Set(before.player.queue.map(({ queueId }) => queueId));
      dispatch(
        takeOutOfQueue(entry =>
          held.has(entry.queueId)
            ? // A track that was already banned when the user added it stays.
              mayStay(before, entry) && !mayStay(now, entry)
            : !isUserChoice(action) && !isAllowed(now, entry),
        ),
      );
    },
  });
  listen({
    actionCreator: tracksLeftPlaylist,
    async effect({ payload: { playlistId, trackIds } }, { condition, getState, dispatch }) {
      const isFrom = (entry: QueuedTrack) =>
        !entry.isAddedByHand && [entry.slotMediaId, findContext(getState(), entry)?.id].includes(playlistId);
      const takeOut = () => dispatch(takeOutOfQueue(entry => trackIds.includes(entry.id) && isFrom(entry)));
      takeOut();
      if (!getState().player.isQueuePending) return;
      // A pending response may still contain the removed tracks.
      await condition((_, { player }) => !player.isQueuePending);
      takeOut();
    },
  });
  listen({
    predicate: (_, now, before) => hasGrown(now, before),
    effect: (_, { dispatch }) => void dispatch(reloadQueueOnce()),
  });
}
