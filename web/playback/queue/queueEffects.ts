import { isAnyOf, type UnknownAction } from '@reduxjs/toolkit';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import type { RootState } from '../../core/store/rootState';
import { tracksLeftPlaylist } from '../../core/store/serviceEvents';
import type { Listen } from '../../core/store/storeTypes';
import { findObstacle } from '../../core/tracks/trackRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { findSource, orderedPlaylistTracks, selectListening } from '../start/playlistContext';
import { startContext } from '../start/startOperations';
import { addTracksToQueue, addTrackToQueue } from '../state/playerChanges';
import type { PlayerState, QueuedTrack } from '../state/playerTypes';
import { followZoneMedia } from './followZoneMedia';
import { takeOutOfQueue } from './changeQueue';
import { findFilling } from './fillQueue';
import { refillBelow } from './refillQueue';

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

/** What `isWelcome` depends on. */
const readRules = ({ auth, bannedSongs, likedSongs, playlist, yourLibrary, player }: RootState) => [
  auth.user,
  bannedSongs.ids,
  likedSongs.ids,
  playlist.playlist,
  yourLibrary.myPlaylists,
  yourLibrary.mySharedPlaylists,
  player.mediaToPlay,
];

/** Of the playlist that plays, in its order. */
const readOrder = (state: RootState) => orderedPlaylistTracks(state, state.player.mediaToPlay);

/** The playlist that plays has new tracks. */
function hasGained(now: RootState, before: RootState) {
  const [source, former] = [now, before].map(state => findSource(state, state.player.mediaToPlay));
  const [order, known] = [readOrder(now), readOrder(before)];
  if (source?.id !== former?.id || !order || !known || order === known) return false;
  const held = new Set(known);
  return order.some(id => !held.has(id));
}

/** What of the queue follows the end of its playlist, from the beginning on. */
function findNextRound(order: readonly string[], { currentTrack, queue }: PlayerState) {
  const served = queue.filter(({ isAddedByHand }) => !isAddedByHand);
  let last = currentTrack ? order.indexOf(currentTrack.id) : -1;
  const end = served.findIndex(({ id }) => {
    const place = order.indexOf(id);
    const goesOn = place > last;
    last = place;
    return !goesOn;
  });
  return end < 0 ? [] : served.slice(end);
}

/** Other music was given to the zone that the player stands for. */
function hasOtherMedia(now: RootState, before: RootState) {
  const [zone, former] = [selectCurrentZone(now), selectCurrentZone(before)];
  return zone?.id === former?.id && zone?.mediaToPlay?.id !== former?.mediaToPlay?.id;
}

/** Somebody has put these very songs there, and has heard by now what stands in their way. */
const isChoice = (action: UnknownAction) =>
  isAnyOf(addTrackToQueue, addTracksToQueue)(action) ||
  (startContext.fulfilled.match(action) && action.payload.context === null);

export function startQueueEffects(listen: Listen): void {
  listen({
    predicate: (_, now, before) => hasOtherMedia(now, before),
    effect: (_, { dispatch }) => void dispatch(followZoneMedia()),
  });
  listen({
    predicate: (_, now, before) => {
      const rules = readRules(before);
      return now.player.queue.length > 0 && readRules(now).some((rule, at) => rule !== rules[at]);
    },
    effect(_, { getState, getOriginalState, dispatch }) {
      const [now, before] = [getState(), getOriginalState()];
      // A banned track that was put there on purpose stays.
      dispatch(takeOutOfQueue(entry => isWelcome(before, entry) && !isWelcome(now, entry)));
    },
  });
  // What the service sends, and what comes back with Previous, may have been banned meanwhile.
  listen({
    predicate: (action, now, before) => now.player.queue !== before.player.queue && !isChoice(action),
    effect(_, { getState, getOriginalState, dispatch }) {
      const [now, held] = [getState(), getOriginalState().player.queue.map(({ queueId }) => queueId)];
      dispatch(takeOutOfQueue(entry => !held.includes(entry.queueId) && !mayBeHeard(now, entry)));
    },
  });
  listen({
    actionCreator: tracksLeftPlaylist,
    async effect({ payload: { playlistId, trackIds } }, { getState, dispatch }) {
      const isFrom = (entry: QueuedTrack) =>
        !entry.isAddedByHand && [entry.slotMediaId, findContext(getState(), entry)?.id].includes(playlistId);
      const takeOut = () => dispatch(takeOutOfQueue(entry => trackIds.includes(entry.id) && isFrom(entry)));
      takeOut();
      // An answer on its way may still hold them.
      await dispatch(findFilling());
      takeOut();
    },
  });
  // What is added to a playlist follows its end, before that begins anew.
  listen({
    predicate: (_, now, before) => hasGained(now, before),
    effect(_, { getState, dispatch }) {
      const nextRound = findNextRound(readOrder(getState()) ?? [], getState().player);
      dispatch(takeOutOfQueue(entry => nextRound.includes(entry)));
      dispatch(refillBelow());
    },
  });
}
