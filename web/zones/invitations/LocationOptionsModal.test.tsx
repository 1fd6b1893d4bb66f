// @vitest-environment happy-dom
import { act } from '@testing-library/react';
import { expect, it } from 'vitest';
import { uiActions } from '../../core/ui/uiActions';
import { draw, press, rest } from '../zoneTesting';
import { LocationOptionsModal } from './LocationOptionsModal';

it('asks who pays also those who choose before the level is known', async () => {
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
  expect(dialogs()).toEqual([true, false, false]);
  answer({ level: 'none' });
  await rest(10);
  expect(dialogs()).toEqual([false, false, true]);
});
