// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore } from '../core/store/testStore';
import { uiActions } from '../core/ui/uiActions';
import * as imageColours from '../kit/pictures/imageColours';
import { startTexts } from '../texts/language';
import { LoginModal } from './LoginModal';

startTexts();
afterEach(cleanup);

const background = () =>
  document.querySelector<HTMLElement>('.login-modal')?.style.getPropertyValue('--background-color');

it('asks signed-out users to sign in, on a background in the colour of the cover', async () => {
  const readColour = vi.spyOn(imageColours, 'getImageDominantColor');
  const { store } = createTestStore();
  render(
    <Provider store={store}>
      <MemoryRouter>
        <LoginModal />
      </MemoryRouter>
    </Provider>,
  );
  const ask = (cover: string) => act(async () => store.dispatch(uiActions.openLoginModal(cover)));

  let answerLate = (_colour: string) => {};
  readColour.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)));
  await ask('slow.jpg');
  expect(screen.queryByRole('dialog')).toBeNull();

  readColour.mockResolvedValueOnce('#ffffff');
  await ask('white.jpg');
  expect(screen.getByRole('heading').textContent).toBe('Start listening with a free account');
  expect(background()).toBe('#696969');
  await act(async () => answerLate('#102030'));
  expect(background()).toBe('#696969');

  readColour.mockRejectedValueOnce(new Error('There is no picture'));
  await ask('none.jpg');
  expect(background()).toBe('#303030');
});
