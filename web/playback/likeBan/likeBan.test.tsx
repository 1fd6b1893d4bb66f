// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { likedSongsActions } from '../../core/library/likedSongsSlice';
import { startSession } from '../../core/service/session';
import { type Answers, createTestStore, refuse } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { startTexts } from '../../texts/language';
import { BanToggle } from './BanToggle';
import { applyChangeOfOneList, applyLikeBanChange, applyLikeBanChangeToMany } from './likeBanOperations';
import { LikeToggle } from './LikeToggle';
import { TrackToggles } from './TrackToggles';

// The tests find buttons by their translated labels, so the texts are started before anything
// renders.
startTexts();
afterEach(cleanup);

/**
 * The requests that change a mark. `changesSent` ignores all others, such as the delayed reloads
 * of a list.
 */
const CHANGES = ['PUT /liked', 'POST /liked/delete', 'PUT /banned', 'POST /banned/delete'];

type Start = { liked?: string[]; banned?: string[]; answers?: Answers; user?: User | null };

const track = (id: string) => ({ id, title: `Title of ${id}` });

/**
 * State of a list that has already been fetched. `items` and `ids` must name the same tracks:
 * `likeBanOperations` looks into `ids` first and then searches `items` for the record.
 */
const marksOf = (ids: string[]) => ({
  items: ids.map(track),
  ids: Object.fromEntries(ids.map(id => [id, true as const])),
  total: ids.length,
  hasFetched: true,
});

const owner: User = { id: 'u', email: '', role: 'location' };

/** A fake service that stores the liked and the banned tracks. `answers` replaces some of its responses. */
function start({ liked = [], banned = [], answers = {}, user = owner }: Start = {}) {
  // Sets, so that saving a mark twice keeps one entry, and a list is returned in the order of
  // insertion.
  const lists = { liked: new Set(liked), banned: new Set(banned) };
  const songIds = (body: unknown) => (body as { songIds: string[] }).songIds;
  const list = (name: 'liked' | 'banned') => ({
    [`GET /${name}`]: () => ({
      songs: [...lists[name]].map(track),
    }),
    [`PUT /${name}`]: ({ body }: { body: unknown }) => {
      for (const id of songIds(body)) lists[name].add(id);
      // `applyLikeBanChange` resolves with this value after a like or a ban.
      return { localPermission: true };
    },
    [`POST /${name}/delete`]: ({ body }: { body: unknown }) => {
      for (const id of songIds(body)) lists[name].delete(id);
    },
  });
  // `answers` is spread last and so wins over the default responses. A replaced response no longer
  // updates `lists`: after a refused unlike, a reload still returns the track.
  const test = createTestStore({
    answers: { ...list('liked'), ...list('banned'), ...answers },
    state: { auth: { user }, likedSongs: marksOf(liked), bannedSongs: marksOf(banned) },
  });
  return {
    ...test,
    // Falls back to the id, so a record that has lost its title shows up as `t` instead of `Title
    // of t`.
    shown: () => {
      const { likedSongs, bannedSongs } = test.store.getState();
      return {
        liked: likedSongs.items.map(({ title, id }) => title ?? id),
        banned: bannedSongs.items.map(({ title, id }) => title ?? id),
      };
    },
    changesSent: () =>
      test.requests.map(({ method, path }) => `${method} ${path}`).filter(sent => CHANGES.includes(sent)),
  };
}

it('a like removes the ban, on screen at once and in the service', async () => {
  const { store, shown, changesSent } = start({ banned: ['t'] });
  const change = store.dispatch(applyLikeBanChange(track('t'), 'like'));
  // Checked before the promise is awaited: the thunk updates both lists synchronously.
  expect(shown()).toEqual({ liked: ['Title of t'], banned: [] });
  expect(await change).toBe(true);
  expect(changesSent()).toEqual(['POST /banned/delete', 'PUT /liked']);
  expect(shown()).toEqual({ liked: ['Title of t'], banned: [] });
});

// A 204 response has no body from which `localPermission` could be read. The change must still
// count as saved.
it('a like with an empty response is saved', async () => {
  const { store, shown } = start({ answers: { 'PUT /liked': new Response(null, { status: 204 }) } });
  await store.dispatch(applyLikeBanChange(track('t'), 'like'));
  expect(shown().liked).toEqual(['Title of t']);
});

// After a failure the page shows what the service has confirmed, not simply the state before the
// click. In the first case the ban was lifted before the like was refused, so neither mark
// remains. In the second, the refused request leaves the earlier like in `saved`.
it.each([
  {
    name: 'after a refused like of a banned track the ban is gone',
    before: { banned: ['t'] },
    change: 'like' as const,
    answers: { 'PUT /liked': refuse(500) },
    after: { liked: [], banned: [] },
    sent: ['POST /banned/delete', 'PUT /liked'],
  },
  {
    name: 'after a refused second like the track is still liked',
    before: { liked: ['t'] },
    change: 'like' as const,
    answers: { 'PUT /liked': refuse(500) },
    after: { liked: ['Title of t'], banned: [] },
    sent: ['PUT /liked'],
  },
  {
    name: 'after a refused unban the track is still banned',
    before: { banned: ['t'] },
    change: 'unban' as const,
    answers: { 'POST /banned/delete': refuse(500) },
    after: { liked: [], banned: ['Title of t'] },
    sent: ['POST /banned/delete'],
  },
])('$name', async ({ before, change, answers, after, sent }) => {
  const { store, shown, changesSent } = start({ ...before, answers });
  // The marks are corrected in the `finally` block of `inTurnOf`, before the rejection gets here,
  // so the next line can check them without waiting.
  await expect(store.dispatch(applyLikeBanChange(track('t'), change))).rejects.toMatchObject({ status: 500 });
  expect(shown()).toEqual(after);
  expect(changesSent()).toEqual(sent);
});

it('quick changes of one track are sent in the order of the clicks', async () => {
  let release = () => {};
  // Keeps the first request open, so that the ban is clicked while the like is still pending.
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, shown, changesSent } = start({
    answers: { 'PUT /liked': () => held.then(() => refuse(500)) },
  });
  const like = store.dispatch(applyLikeBanChange(track('t'), 'like'));
  const ban = store.dispatch(applyLikeBanChange(track('t'), 'ban'));
  expect(shown()).toEqual({ liked: [], banned: ['Title of t'] });
  release();
  await expect(like).rejects.toBeDefined();
  // The failed like doesn't reset the page, because the ban is still counted as pending for this
  // track. Only the last change to finish shows `saved`.
  expect(shown()).toEqual({ liked: [], banned: ['Title of t'] });
  await ban;
  // No `POST /liked/delete` is sent: the refused like never entered `saved`, so the ban has
  // nothing to lift.
  expect(changesSent()).toEqual(['PUT /liked', 'PUT /banned']);
});

// The menu's like isn't on the page yet when the ban is clicked. The ban finds it all the same,
// because both changes share one `saved` record, which is read when the ban's turn comes.
it('a ban removes the like that a menu has just sent', async () => {
  const { store, shown, changesSent } = start();
  const like = store.dispatch(applyChangeOfOneList(track('t'), 'like'));
  await Promise.all([like, store.dispatch(applyLikeBanChange(track('t'), 'ban'))]);
  expect(changesSent()).toEqual(['PUT /liked', 'POST /liked/delete', 'PUT /banned']);
  expect(shown()).toEqual({ liked: [], banned: ['Title of t'] });
});

it('several likes load the list once, and the tracks keep their titles if that fails', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { store, shown, sentTo } = start({ answers: { 'GET /liked': refuse(400) } });
  // Each wait of 3 s is shorter than the reload delay of 5 s, and each new change cancels the
  // timer. The likes are sent at 0, 3 and 6 s, so the single reload comes at about 11 s, within
  // the 60 s that follow.
  for (const id of ['a', 'b', 'c']) {
    await store.dispatch(applyLikeBanChange(track(id), 'like'));
    await vi.advanceTimersByTimeAsync(3_000);
  }
  await vi.advanceTimersByTimeAsync(60_000);
  expect(sentTo('GET /liked')).toHaveLength(1);
  expect(shown().liked).toEqual(['Title of a', 'Title of b', 'Title of c']);
});

// Showing the mark again can't restore its old position. The refused unlike marks the list as
// outdated, and running the timers triggers the reload that brings back the order a, t, b.
it('after a refused unlike the track is still at its position', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { store, shown } = start({ liked: ['a', 't', 'b'], answers: { 'POST /liked/delete': refuse(500) } });
  await expect(store.dispatch(applyLikeBanChange({ id: 't' }, 'unlike'))).rejects.toBeDefined();
  await vi.runAllTimersAsync();
  expect(shown().liked).toEqual(['Title of a', 'Title of t', 'Title of b']);
});

it('a list that was requested before an unlike was saved does not restore the like', async () => {
  let save = () => {};
  let answer = () => {};
  const saved = new Promise<void>(resolve => (save = resolve));
  const answered = new Promise<void>(resolve => (answer = resolve));
  const { store, shown, requests } = start({
    liked: ['t'],
    answers: {
      'POST /liked/delete': () => saved,
      'GET /liked': () => answered.then(() => ({ songs: [{ id: 't' }] })),
    },
  });
  const unlike = store.dispatch(applyLikeBanChange(track('t'), 'unlike'));
  const load = store.dispatch(likedSongsActions.fetchLikeSongs({ force: true }));
  // Both requests must be on their way before the unlike is saved, or the list would not be older
  // than the change. Its answer, which still contains `t`, is then released last.
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  save();
  await unlike;
  answer();
  await load;
  expect(shown().liked).toEqual([]);
});

it('a pending change is not sent after signing in as another user', async () => {
  const { store, changesSent, shown } = start();
  const like = store.dispatch(applyLikeBanChange(track('t'), 'like'));
  // Waits behind the like of the same track, so it has not been sent when the session changes.
  const unlike = store.dispatch(applyLikeBanChange(track('t'), 'unlike'));
  startSession('next-user');
  await expect(like).rejects.toMatchObject({ name: 'AbortError' });
  await expect(unlike).rejects.toMatchObject({ name: 'AbortError' });
  expect(changesSent()).not.toContain('POST /liked/delete');
  expect(shown().liked).toEqual([]);
});

it('a like of several tracks first removes the ban of one of them', async () => {
  const { store, shown, changesSent } = start({ banned: ['b'] });
  await store.dispatch(applyLikeBanChangeToMany(['a', 'b', 'c'].map(track), 'like'));
  // The one ban is lifted before any like is sent, and only for `b`: tracks without the opposite
  // mark cause no extra request.
  expect(changesSent()).toEqual(['POST /banned/delete', 'PUT /liked', 'PUT /liked', 'PUT /liked']);
  await vi.waitFor(() => expect(shown().liked).toHaveLength(3));
  expect(shown().banned).toEqual([]);
});

it('if one of many changes is refused, the saved ones are shown', async () => {
  const { store, shown } = start({
    answers: { 'PUT /banned': ({ body }) => (JSON.stringify(body).includes('"a"') ? refuse(500) : {}) },
    liked: ['a', 'b'],
  });
  await expect(store.dispatch(applyLikeBanChangeToMany(['a', 'b'].map(track), 'ban'))).rejects.toBeDefined();
  // Both likes were lifted before the bans were sent, so neither comes back although the ban of
  // `a` is refused.
  await vi.waitFor(() => expect(shown().liked).toEqual([]));
});

/**
 * Renders both buttons with an id alone, so `MarkToggle` passes on `{ id }` in place of a full
 * record.
 */
function show(options: Start) {
  const test = start(options);
  const onToggle = vi.fn();
  render(
    <Provider store={test.store}>
      <LikeToggle id="t" onToggle={onToggle} />
      <BanToggle id="t" onToggle={onToggle} />
    </Provider>,
  );
  return { ...test, onToggle };
}

it('tells the user if a like has no effect on the whole account', async () => {
  const info = vi.spyOn(toasts, 'showInfoToast').mockReturnValue();
  const { onToggle } = show({ answers: { 'PUT /liked': { localPermission: false } } });
  fireEvent.click(screen.getByRole('button', { name: 'Add to Liked Songs' }));
  // `getByRole` throws if nothing matches, so this line checks that the label has changed right
  // after the click.
  screen.getByRole('button', { name: 'Remove from Liked Songs' });
  // `onToggle` is called after the toast, so once it has run, the toast can be checked without
  // another wait.
  await vi.waitFor(() => expect(onToggle).toHaveBeenCalledOnce());
  expect(info).toHaveBeenCalledWith(expect.stringContaining('if your Admin allows it'));
});

it.each([
  { id: 't', canLike: true },
  { id: undefined, canLike: false },
])('a playing track with the id $id can be liked: $canLike', ({ id, canLike }) => {
  const playing = trackFromDevicePlaying({ title: 'Tide', source: 'sonos', track: id });
  const { store } = start();
  render(<Provider store={store}>{playing && <TrackToggles track={playing} />}</Provider>);
  // `queryByRole` returns null where `getByRole` would throw, which lets one line cover both
  // cases.
  expect(screen.queryByRole('button', { name: 'Add to Liked Songs' }) !== null).toBe(canLike);
});

// `MarkToggle` renders nothing without its permission, so the like button is missing altogether
// rather than disabled.
it('a location admin sees only the buttons that they may use', () => {
  show({ user: { ...owner, role: 'location-admin', permissions: ['track:ban'] } });
  expect(screen.getAllByRole('button').map(button => button.getAttribute('aria-label'))).toEqual([
    'Add to banned songs',
  ]);
});

// The ban button is shown even without a user. `guardedClick` then opens the sign-in button
// instead of running `save`, so no request is sent.
it('without a user a click opens the sign-in button', () => {
  const { store, requests } = show({ user: null });
  fireEvent.click(screen.getByRole('button', { name: 'Add to banned songs' }));
  expect(store.getState().ui.loginButtonOpen).toBe(true);
  expect(requests).toEqual([]);
});
