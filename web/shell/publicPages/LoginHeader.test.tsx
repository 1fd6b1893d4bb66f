// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it } from 'vitest';
import { createTestStore } from '../../core/store/testStore';
import { resizeWindow } from '../../kit/screen/testWindow';
import { startTexts } from '../../texts/language';
import { LoginHeader } from './LoginHeader';

startTexts();
afterEach(cleanup);

it('closes the menu, and enables the page again, when the window becomes wide', () => {
  resizeWindow(1024);
  render(
    <Provider store={createTestStore().store}>
      <MemoryRouter>
        <LoginHeader />
        <main />
      </MemoryRouter>
    </Provider>,
  );
  act(() => resizeWindow(768));
  fireEvent.click(screen.getByRole('button', { name: 'Open menu' }));
  const page = document.querySelector('main');
  expect(page?.inert).toBe(true);
  act(() => resizeWindow(1024));
  expect(page?.inert).toBe(false);
});
