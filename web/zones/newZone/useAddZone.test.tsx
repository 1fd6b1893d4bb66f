// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { Route, Routes } from 'react-router';
import { expect, it, vi } from 'vitest';
import { pageHistory } from '../../core/pages/pageHistory';
import { noAnswer } from '../../core/store/testStore';
import { draw, press, rest, testZone } from '../zoneTesting';
import { useAddZone } from './useAddZone';

/**
 * Each instance has its own `useAddZone`, so two of them act like separate places on a page that
 * offer a new zone. The second button takes the path that opens the dialog before the level is
 * known.
 */
function AddButtons({ to }: { to: string }) {
  const { askWithLevel, askAtOnce } = useAddZone(to);
  return (
    <>
      <button type="button" onClick={() => askWithLevel()}>
        {to}
      </button>
      <button type="button" onClick={askAtOnce}>
        {to} at once
      </button>
    </>
  );
}

// In each case the second press makes the first request outdated. Leaving the page also unmounts
// the buttons, so the second request may not open its dialog either.
it.each([
  { what: 'clicks twice', second: 'Old Town', page: '/', dialogs: 1 },
  { what: 'opens another dialog', second: 'Old Town at once', page: '/', dialogs: 1 },
  { what: 'leaves the page', second: 'Old Town', page: '/elsewhere', dialogs: 0 },
])('opens $dialogs dialogs if the user $what while loading', async ({ second, page, dialogs }) => {
  let answer = (_level: object) => {};
  // Both requests wait for this one promise, so the test decides when they are answered, which is
  // after the second press and the page change.
  const level = new Promise<object>(resolve => (answer = resolve));
  const list = ['Harbour', 'Old Town'].map(name => <AddButtons key={name} to={name} />);
  draw(
    <Routes>
      <Route path="/" element={list} />
      <Route path="*" />
    </Routes>,
    {
      answers: { 'GET /billing/subscription-level': () => level },
      state: { auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } } },
    },
  );
  await press('Harbour');
  await press(second);
  act(() => pageHistory.replace(page));
  answer({ level: 'brand-admin' });
  // Gives an unwanted dialog time to appear. Zero dialogs is already true before the answer is
  // handled, so `waitFor` alone could pass too early.
  await rest(10);
  await vi.waitFor(() => expect(screen.queryAllByRole('dialog')).toHaveLength(dialogs));
});

it('shows a zone that was created although the response was lost', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Plays the list on the server. The store starts with a copy, so the zone pushed during the POST
  // can reach the store only by a reload.
  const served = [testZone('Bar')];
  const { store } = draw(<AddButtons to="Harbour" />, {
    answers: {
      'GET /billing/subscription-level': { level: 'brand-admin' },
      'GET /stations': [{ _id: 's1' }],
      'GET /playlists': [],
      'GET /calendars': [],
      'POST /zones/Harbour': () => {
        // The zone is stored before the request fails, which is the case of a lost response.
        served.push(testZone('My new zone'));
        return noAnswer();
      },
      'GET /zones': () => served,
      'GET /locations': [],
    },
    state: {
      auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } },
      zones: { zones: [...served] },
    },
  });
  await press('Harbour');
  await screen.findByText('Yes, continue');
  await press('Yes, continue');
  await screen.findByText('Failed to create zone');
  // The reload is started without being awaited, so the error can be on screen before the new list
  // arrives.
  await vi.waitFor(() => expect(store.getState().zones.zones).toHaveLength(2));
});
