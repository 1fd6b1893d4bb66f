import { bannedSongsActions } from '../../core/library/bannedSongsSlice';
import type { MarkedTrack } from '../../core/library/libraryTypes';
import { likedSongsActions } from '../../core/library/likedSongsSlice';
import { inOrder } from '../../core/requests/inOrder';
import { sendAll } from '../../core/requests/settleAll';
import { assertSession, currentSession } from '../../core/service/session';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { tracksApi } from '../../core/tracks/tracksApi';

export type LikeBanChange = 'like' | 'unlike' | 'ban' | 'unban';

type Mark = 'likedSongs' | 'bannedSongs';

const CHANGES: Record<LikeBanChange, { mark: Mark; isSet: boolean }> = {
  like: { mark: 'likedSongs', isSet: true },
  unlike: { mark: 'likedSongs', isSet: false },
  ban: { mark: 'bannedSongs', isSet: true },
  unban: { mark: 'bannedSongs', isSet: false },
};

const OPPOSITE: Record<Mark, Mark> = { likedSongs: 'bannedSongs', bannedSongs: 'likedSongs' };

const MARKS = {
  likedSongs: {
    add: likedSongsActions.addSong,
    remove: likedSongsActions.removeSong,
    reload: () => likedSongsActions.fetchLikeSongs({ force: true }),
    save: tracksApi.likeTrack,
    lift: tracksApi.unlikeTrack,
  },
  bannedSongs: {
    add: bannedSongsActions.addSong,
    remove: bannedSongsActions.removeSong,
    reload: () => bannedSongsActions.fetchBannedSongs({ force: true }),
    save: tracksApi.banTrack,
    lift: tracksApi.unbanTrack,
  },
};

/** A track's records in the lists of liked and of banned tracks. Undefined if a list doesn't contain it. */
type Marks = Partial<Record<Mark, MarkedTrack>>;

/**
 * By track id, while changes of the track are pending. `saved`: the state at the service, according to its responses.
 */
const runningChanges = new Map<string, { saved: Marks; count: number }>();

const findMark = (state: RootState, mark: Mark, trackId: string) =>
  state[mark].ids[trackId] ? state[mark].items.find(({ id }) => id === trackId) : undefined;

const readMarks = (state: RootState, id: string): Marks => ({
  likedSongs: findMark(state, 'likedSongs', id),
  bannedSongs: findMark(state, 'bannedSongs', id),
});

const showMarks =
  (id: string, marks: Marks): AppThunk =>
  (dispatch, getState) => {
    for (const mark of ['likedSongs', 'bannedSongs'] as const) {
      const song = marks[mark];
      if (!song) dispatch(MARKS[mark].remove({ id }));
      else if (!getState()[mark].ids[id]) dispatch(MARKS[mark].add({ song }));
    }
  };

/**
 * After several changes a list is reloaded only once, this long after the last one: it may hold thousands of tracks.
 */
const RELOAD_AFTER_MS = 5_000;

const outdatedLists = new Set<Mark>();
let reloadTimer: ReturnType<typeof setTimeout> | undefined;

const reloadLater = (): AppThunk => dispatch => {
  const session = currentSession();
  clearTimeout(reloadTimer);
  reloadTimer = setTimeout(() => {
    const lists = [...outdatedLists];
    outdatedLists.clear();
    // Another user may have signed in.
    if (currentSession() === session) for (const mark of lists) void dispatch(MARKS[mark].reload());
  }, RELOAD_AFTER_MS);
};

/**
 * Changes of the same track run one after another, whichever button or menu sends them. `change` updates `saved` after
 * each response. After the last change the page shows what is in `saved`.
 */
const inTurnOf =
  <T>(id: string, change: (saved: Marks) => Promise<T>): AppThunk<Promise<T>> =>
  async (dispatch, getState) => {
    const session = currentSession();
    const running = runningChanges.get(id) ?? { saved: readMarks(getState(), id), count: 0 };
    runningChanges.set(id, running);
    running.count += 1;
    // A reload would not contain the pending change yet.
    clearTimeout(reloadTimer);
    try {
      return await inOrder(`marks of track ${id}`, () => change(running.saved));
    } finally {
      running.count -= 1;
      if (running.count === 0) {
        runningChanges.delete(id);
        if (currentSession() === session) dispatch(showMarks(id, running.saved));
      }
      if (runningChanges.size === 0) dispatch(reloadLater());
    }
  };

/** Removes the URLs of audio files, because they expire. Previews keep only the id: their records are incomplete. */
const toMark = (track: MarkedTrack): MarkedTrack =>
  track.isPreview ? { id: track.id } : { ...track, file: '', url: '' };

async function save(saved: Marks, mark: Mark, track: MarkedTrack) {
  // Even without a response, the service may have saved the change.
  outdatedLists.add(mark);
  const answer = await MARKS[mark].save(track.id);
  saved[mark] ??= toMark(track);
  return answer?.localPermission;
}

async function lift(saved: Marks, mark: Mark, { id }: MarkedTrack) {
  try {
    await MARKS[mark].lift(id);
    delete saved[mark];
  } catch (error) {
    // The page shows the track at the end of the list again: only a reload tells its real position.
    outdatedLists.add(mark);
    throw error;
  }
}

/** Removes the opposite mark first, so that the track isn't both liked and banned. */
async function saveAlone(saved: Marks, mark: Mark, track: MarkedTrack) {
  const session = currentSession();
  const opposite = OPPOSITE[mark];
  // If this fails, the reload shows the opposite mark again.
  if (saved[opposite]) await lift(saved, opposite, track).catch(() => assertSession(session));
  return save(saved, mark, track);
}

/**
 * Shows the change at once. If the service refuses, the saved state is shown again and the promise rejects. A like
 * removes the ban of the track, and a ban its like. The caller has checked the permission.
 */
export const applyLikeBanChange =
  (track: MarkedTrack, change: LikeBanChange): AppThunk<Promise<boolean | undefined>> =>
  (dispatch, getState) => {
    const { id } = track;
    const { mark, isSet } = CHANGES[change];
    const run = dispatch(
      inTurnOf(id, async saved => {
        if (isSet) return saveAlone(saved, mark, track);
        await lift(saved, mark, track);
        return undefined;
      }),
    );
    const shown = readMarks(getState(), id);
    const marks = isSet ? { [mark]: shown[mark] ?? toMark(track) } : { ...shown, [mark]: undefined };
    dispatch(showMarks(id, marks));
    return run;
  };

/** For menus: changes only the list of liked or that of banned tracks, and shows the change after the response. */
export const applyChangeOfOneList =
  (track: MarkedTrack, change: LikeBanChange): AppThunk<Promise<boolean | undefined>> =>
  dispatch => {
    const { mark, isSet } = CHANGES[change];
    return dispatch(
      inTurnOf(track.id, async saved => {
        if (isSet) return save(saved, mark, track);
        await lift(saved, mark, track);
        return undefined;
      }),
    );
  };

/** Shows the changes after the responses. If one is refused, the promise rejects and the others stay saved. */
export const applyLikeBanChangeToMany =
  (tracks: readonly MarkedTrack[], change: LikeBanChange): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { mark, isSet } = CHANGES[change];
    const opposite = OPPOSITE[mark];
    const changeAll = (some: readonly MarkedTrack[], list: Mark, send: typeof save | typeof lift) =>
      sendAll(some, track => dispatch(inTurnOf<unknown>(track.id, saved => send(saved, list, track))));
    if (isSet) {
      const opposed = tracks.filter(({ id }) => getState()[opposite].ids[id]);
      await changeAll(opposed, opposite, lift);
    }
    await changeAll(tracks, mark, isSet ? save : lift);
  };
