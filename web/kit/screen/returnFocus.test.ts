// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { keepFocusOfDisabled, returnFocus } from './returnFocus';

// The focus module keeps its state outside of any test, so each test starts by letting a dialog
// end that had nothing to give back.
beforeEach(() => {
  vi.useFakeTimers();
  // Tests before these may have stopped the clock while a dialog was giving back the focus.
  returnFocus()();
  // Runs the pending `giveBack`, which clears `opener`. Otherwise the next `returnFocus` could
  // take the button of an earlier test for its own.
  vi.runAllTimers();
});
afterEach(() => void vi.useRealTimers());

it('a dialog that takes the place of another leads back to where that one came from', () => {
  document.body.innerHTML = '<button id="new"></button><div><button id="invite"></button></div>';
  const focus = (id: string) => document.getElementById(id)?.focus();
  focus('new');
  const endFirst = returnFocus();
  focus('invite');
  // This only notes "new" as the opener and sets a timer. The next dialog begins before that timer
  // runs, so it takes over "new", although "invite" has the focus.
  endFirst();
  const endSecond = returnFocus();
  document.querySelector('div')?.remove();
  vi.runAllTimers();
  (document.activeElement as HTMLElement).blur();
  endSecond();
  vi.runAllTimers();
  expect(document.activeElement?.id).toBe('new');
});

it('a dialog leads back to its button although the one before it came from somewhere that is gone', () => {
  document.body.innerHTML = '<button></button>';
  document.querySelector('button')?.focus();
  // Its timer has not run yet when the page is replaced, so `opener` still holds the removed
  // button. The second dialog must see that it is no longer connected and take the focused one.
  returnFocus()();
  document.body.innerHTML = '<button></button>';
  const button = document.querySelector('button');
  button?.focus();
  const end = returnFocus();
  button?.blur();
  end();
  vi.runAllTimers();
  expect(document.activeElement).toBe(button);
});

it('the next card gets the focus when the dialog deletes the one that it was opened from', () => {
  document.body.innerHTML = '<ul><li><button id="one"></button></li><li><button id="two"></button></li></ul>';
  const button = document.querySelector<HTMLButtonElement>('#one');
  button?.focus();
  const end = returnFocus();
  button?.blur();
  button?.setAttribute('disabled', '');
  end();
  // The disabled button cannot take the focus, so `giveBack` tries again with each frame. Once the
  // first `li` is gone, the outermost removed level is that `li`, and its next sibling leads to
  // "two".
  vi.advanceTimersByTime(500);
  button?.closest('li')?.remove();
  vi.advanceTimersByTime(500);
  expect(document.activeElement?.id).toBe('two');
});

it('a button that was disabled while it worked has the focus again, also from the dialog that came of it', async () => {
  document.body.innerHTML = '<button></button>';
  const [button] = document.querySelectorAll('button');
  const stop = keepFocusOfDisabled();
  /** Browsers take the focus from it once all is drawn. */
  const disable = async () => {
    button?.setAttribute('disabled', '');
    // The observer has to run while the button still has the focus, or it would not remember it as
    // `working`.
    await vi.advanceTimersByTimeAsync(0);
    button?.blur();
  };
  button?.focus();
  await disable();
  button?.removeAttribute('disabled');
  await vi.advanceTimersByTimeAsync(0);
  expect(document.activeElement).toBe(button);

  await disable();
  // The body is active at this point, so the dialog finds the button only through `working`.
  const endDialog = returnFocus();
  endDialog();
  button?.removeAttribute('disabled');
  vi.runAllTimers();
  expect(document.activeElement).toBe(button);
  stop();
});
