import { inOrder } from '../../core/inOrder';
import { bannedSongsActions } from '../../core/library/bannedSongsSlice';
import type { MarkedTrack } from '../../core/library/libraryTypes';
import { likedSongsActions } from '../../core/library/likedSongsSlice';
import type { RootState } from '../../core/rootState';
import { assertSession, currentSession } from '../../core/session';
import { settleAll } from '../../core/settleAll';
import type { AppThunk } from '../../core/storeTypes';
import { tracksApi } from '../../core/tracks/tracksApi';

export type LikeBanChange = 'like' | 'unlike' | 'ban' | 'unban';

type Mark = 'likedSongs' | 'bannedSongs';

export const MARK_CHANGES: Record<LikeBanChange, { mark: Mark; isSet: boolean }> = {
  like: { mark: 'likedSongs', isSet: true },
  unlike: { mark: 'likedSongs', isSet: false },
  ban: { mark: 'bannedSongs', isSet: true },
  unban: { mark: 'bannedSongs', isSet: false },
};

const OPPOSITE: Record<Mark, Mark> = { likedSongs: 'bannedSongs', bannedSongs: 'likedSongs' };

export const MARKS = {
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

/** The marks of one track: its record in each list that holds it. */
type Marks = Partial<Record<Mark, MarkedTrack>>;

/** By track, while changes of it run: what the service holds, as far as it has told. */
const runningChanges = new Map<string, { saved: Marks; count: number }>();
/** Lists to load again once no change runs: an answer from in between would lack those on their way. */
const outdatedLists = new Set<Mark>();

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

function applyChange(marks: Marks, id: string, { mark, isSet }: (typeof MARK_CHANGES)[LikeBanChange]): Marks {
  if (!isSet) return { ...marks, [mark]: undefined };
  return { [mark]: marks[mark] ?? { id } };
}

const turnOf = (trackId: string) => `marks of track ${trackId}`;

/**
 * A track is liked, banned or neither. The change shows at once; a refused one shows again what the
 * service holds, and fails. The caller has checked that the user may do it.
 */
export const applyLikeBanChange =
  (id: string, change: LikeBanChange): AppThunk<Promise<boolean | undefined>> =>
  async (dispatch, getState) => {
    const session = currentSession();
    const running = runningChanges.get(id) ?? { saved: readMarks(getState(), id), count: 0 };
    runningChanges.set(id, running);
    running.count += 1;
    dispatch(showMarks(id, applyChange(readMarks(getState(), id), id, MARK_CHANGES[change])));
    try {
      return await inOrder(turnOf(id), () => {
        assertSession(session);
        return saveChange(running.saved, id, change, session);
      });
    } finally {
      running.count -= 1;
      if (running.count === 0) {
        runningChanges.delete(id);
        if (currentSession() === session) dispatch(showMarks(id, running.saved));
      }
      if (runningChanges.size === 0) {
        dispatch(reload([...outdatedLists], session));
        outdatedLists.clear();
      }
    }
  };

/** Another user's lists are none of our business. */
const reload =
  (marks: Mark[], session: number): AppThunk =>
  dispatch => {
    if (currentSession() !== session) return;
    for (const mark of marks) void dispatch(MARKS[mark].reload());
  };

/** Keeps `saved` in step with every answer. */
async function saveChange(saved: Marks, id: string, change: LikeBanChange, session: number) {
  const { mark, isSet } = MARK_CHANGES[change];
  if (!isSet) {
    await MARKS[mark].lift(id);
    delete saved[mark];
    return undefined;
  }

  const opposite = OPPOSITE[mark];
  const lifted = saved[opposite];
  if (lifted) {
    await MARKS[opposite].lift(id).then(
      () => delete saved[opposite],
      () => assertSession(session),
    );
  }
  try {
    const { localPermission } = await MARKS[mark].save(id);
    saved[mark] ??= { id };
    outdatedLists.add(mark);
    if (lifted) outdatedLists.add(opposite);
    return localPermission;
  } catch (error) {
    assertSession(session);
    if (lifted && !saved[opposite]) {
      await MARKS[opposite].save(id).then(
        () => (saved[opposite] = lifted),
        () => outdatedLists.add(opposite),
      );
    }
    throw error;
  }
}

/** Waits for all; fails when one of them does. */
async function sendAll(ids: readonly string[], send: (id: string) => Promise<unknown>) {
  const outcomes = await settleAll(ids, id => inOrder(turnOf(id), () => send(id)));
  const refusal = outcomes.find(({ status }) => status === 'rejected');
  if (refusal?.status === 'rejected') throw refusal.reason;
}

/** Shows nothing before the service has answered. Fails with the first refusal; the rest stays saved. */
export const applyLikeBanChangeToMany =
  (ids: readonly string[], change: LikeBanChange): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { mark, isSet } = MARK_CHANGES[change];
    const opposite = OPPOSITE[mark];
    const session = currentSession();
    try {
      if (isSet) {
        const opposed = ids.filter(id => getState()[opposite].ids[id]);
        await sendAll(opposed, MARKS[opposite].lift);
      }
      await sendAll(ids, isSet ? MARKS[mark].save : MARKS[mark].lift);
    } finally {
      dispatch(reload([mark, opposite], session));
    }
  };
