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

// The queue never holds what the list, a ban or the user's rights no longer allow, whoever has changed them.

const findContext = ({ player }: RootState, entry: QueuedTrack) => entry.media ?? player.mediaToPlay;

/** The service stores no such playlists: their tracks are those with the mark. */
function isMarked({ likedSongs, bannedSongs }: RootState, listId: string | undefined, { id }: QueuedTrack) {
  if (listId === LIKED_TRACKS_ID) return Boolean(likedSongs.ids[id]);
  return listId === BANNED_TRACKS_ID ? Boolean(bannedSongs.ids[id]) : true;
}

const mayBeHeard = (state: RootState, entry: QueuedTrack) =>
  findObstacle(entry, selectListening(state, findContext(state, entry))) === null;

const isWelcome = (state: RootState, entry: QueuedTrack) =>
  (entry.isAddedByHand || isMarked(state, findContext(state, entry)?.id, entry)) && mayBeHeard(state, entry);

/** What it depends on. */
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

/** The playlist that plays has got new songs, which come before it begins anew: its former end is near. */
function hasGrown(now: RootState, before: RootState) {
  const { currentTrack, mediaToPlay, queue } = now.player;
  if (findSource(now, mediaToPlay)?.id !== findSource(before, before.player.mediaToPlay)?.id) return false;
  const [order = [], known = []] = [now, before].map(state => orderedPlaylistTracks(state, mediaToPlay));
  if (order === known || known.length === 0) return false;
  const isNear = [currentTrack, ...queue].some(entry => entry?.id === known.at(-1));
  return isNear && order.some(id => !known.includes(id));
}

/** What the zone's record names, when the player stands for that zone, means other music and awaits none. */
function findOtherMedia(state: RootState) {
  const zone = selectCurrentZone(state);
  const { currentTrack, isQueuePending, loading, mediaToPlay, queue, zoneId } = state.player;
  const own = [null, zone?.id].includes(zoneId) ? zone?.mediaToPlay : undefined;
  const followed = mediaToPlay ?? queue.find(({ media }) => media)?.media;
  const isOther = followed ? followed.id !== own?.id && !isQueuePending : !currentTrack && !loading;
  return isOther && selectSoundSource(state) !== 'device' ? own : undefined;
}

/** Somebody has put these very songs there, and has heard by now what stands in their way. */
const isChoice = (action: UnknownAction) =>
  isAnyOf(addTrackToQueue, addTracksToQueue)(action) ||
  (startContext.fulfilled.match(action) && action.payload.context === null);

export function startQueueEffects(listen: Listen): void {
  // Others choose the zone's music, too: the page goes over to it after the current track.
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
  // Whatever is asked for is of the music that the zone has by then.
  listen({
    matcher: isAnyOf(fetchNewTracksForQueue.fulfilled, reloadQueue.fulfilled),
    effect(_, { getState, dispatch }) {
      const zone = selectCurrentZone(getState());
      if (zone && !isDesktopOffline()) void dispatch(syncZoneMedia(zone.id));
    },
  });
  // The song that Next or a silent schedule waits for has come, or none will.
  listen({
    predicate: (_, { player }, { player: before }) =>
      player.isMovePending &&
      (player.queue.length > before.queue.length || (before.isQueuePending && !player.isQueuePending)),
    effect: (_, { getState, dispatch }) => void dispatch(moveOn(getState().player.currentTrack)),
  });
  // The rules may change, and so may what stands there: by an answer, or with Previous.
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
            ? // A banned track that was put there on purpose stays.
              isWelcome(before, entry) && !isWelcome(now, entry)
            : !isChoice(action) && !mayBeHeard(now, entry),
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
      // An answer on its way may still hold them.
      await condition((_, { player }) => !player.isQueuePending);
      takeOut();
    },
  });
  listen({
    predicate: (_, now, before) => hasGrown(now, before),
    effect: (_, { dispatch }) => void dispatch(reloadQueueOnce()),
  });
}
