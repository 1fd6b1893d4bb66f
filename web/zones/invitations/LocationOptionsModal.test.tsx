// @vitest-environment happy-dom
import { act } from '@testing-library/react';
import { expect, it } from 'vitest';
import { patchUser } from '../../core/auth/authActions';
import { uiActions } from '../../core/ui/uiActions';
import { draw, press, rest } from '../zoneTesting';
import { LocationOptionsModal } from './LocationOptionsModal';

it('asks who pays, even if the user clicks before the level is loaded', async () => {
  // The promise runs its callback at once, so `answer` already is the resolver when the dialog is
  // drawn. The test thus decides when the level arrives.
  let answer: (level: object) => void = () => {};
  const level = new Promise(done => {
    answer = done;
  });
  const { store } = draw(<LocationOptionsModal />, {
    answers: { 'GET /billing/subscription-level': () => level },
    state: { auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } } },
  });
  const dialogs = () => {
    const { locationOptionsModalOpen, inviteLocationModalOpen, subscriptionPreferenceModalOpen } =
      store.getState().ui;
    return [locationOptionsModalOpen, inviteLocationModalOpen, subscriptionPreferenceModalOpen];
  };
  act(() => void store.dispatch(uiActions.openLocationOptionsModal()));
  await press('Invite');
  // The click is only remembered while the level is loading, so the options dialog is still the
  // open one.
  expect(dialogs()).toEqual([true, false, false]);
  answer({ level: 'none' });
  await rest(10);
  // Level "none" makes the remembered click go on to the question who pays, without a second
  // click.
  expect(dialogs()).toEqual([false, false, true]);
});

it('asks who pays, even if the user has just become a brand admin', async () => {
  // The route reads this variable on each request, so "none" can only come from a request made
  // after the change below.
  let level = 'brand-admin';
  const { store } = draw(<LocationOptionsModal />, {
    answers: { 'GET /billing/subscription-level': () => ({ level }) },
    state: {
      auth: { user: { id: 'u1', email: '', role: 'location' } },
      ui: { locationOptionsModalOpen: true },
    },
  });
  await press('Invite');
  // For other users the click isn't remembered and the options dialog stays open, which is why the
  // button can be pressed again.
  expect(store.getState().ui.statusChangeModalOpen).toBe(true);
  level = 'none';
  act(() => void store.dispatch(patchUser({ isBrandAdmin: true })));
  await press('Invite');
  await rest(10);
  expect(store.getState().ui.subscriptionPreferenceModalOpen).toBe(true);
});
