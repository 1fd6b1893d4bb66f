// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { createTestStore } from '../../core/store/testStore';
import { startTexts } from '../../texts/language';
import { useAudioWarning } from './useAudioWarning';

function Warning() {
  useAudioWarning();
  return null;
}

it('shows a dialog without a button if the browser cannot play audio', async () => {
  startTexts();
  vi.stubGlobal('AudioContext', undefined);
  // The hook does nothing without a user ID, so the store starts with a user.
  const { store } = createTestStore({ state: { auth: { user: { id: 'u1', email: '', role: 'location' } } } });
  render(
    <Provider store={store}>
      <Warning />
    </Provider>,
  );
  // Waits for the dialog, because the hook leaves its check until the browser is idle; it isn't
  // there right after rendering.
  const warning = await screen.findByRole('dialog');
  expect(warning.textContent).toContain('Audio Not Supported');
  // The hook passes `footer: null` and `closable: false`, which remove the OK button and the close
  // button.
  expect(warning.querySelector('button')).toBeNull();
});
