import i18next from 'i18next';
import { afterAll, afterEach, vi } from 'vitest';

// Files share what they import, and so the clock and the language that another one chose.
vi.useRealTimers();
const { setTimeout } = globalThis;
// A busy machine takes its time. Once for all files that share this tool.
if (vi.waitFor.name !== 'waitLonger') {
  const { waitFor } = vi;
  vi.waitFor = function waitLonger(check, options = 10_000) {
    return waitFor(check, options);
  };
}
const pause = (ms = 0) => new Promise(resolve => setTimeout(resolve, ms));
// Also one that is still being loaded.
if (i18next.language) {
  const { changeInterfaceLanguage } = await import('../texts/language');
  await changeInterfaceLanguage('en');
}

// What outlives its test goes on drawing when the browser around it is gone, and fails.
if (typeof document !== 'undefined') {
  // Without them the component library moves nothing, so that what is closed is gone at once.
  for (const name of ['AnimationEvent', 'TransitionEvent']) Reflect.deleteProperty(window, name);
  // Its styles would be matched with everything that a look-up by role passes. All that counts is what they hide.
  const { message, Modal, theme } = await import('antd');
  // Parts of the page are tried without its root, which draws the messages.
  const { setToastHolder } = await import('./toasts');
  setToastHolder(message);
  Object.assign(theme.defaultConfig, { zeroRuntime: true });
  const styles = document.createElement('style');
  styles.textContent = "[class*='-hidden'] { display: none }";
  document.head.replaceChildren(styles);
  const { cleanup, configure } = await import('@testing-library/react');
  // A busy machine takes its time.
  configure({ asyncUtilTimeout: 10_000 });
  afterEach(async () => {
    cleanup();
    Modal.destroyAll();
    // What follows the end of a screen, such as giving back the focus, still belongs to its test.
    await pause();
  });
  // A request that outlives its test, and so the service that this one made up, finds no network.
  globalThis.fetch = () => Promise.reject(new TypeError('Failed to fetch'));
  // Many files share one page.
  localStorage.clear();
  sessionStorage.clear();
  afterAll(async () => {
    const toasts = () => document.querySelector('.ant-message-notice');
    if (toasts()) message.destroy();
    do await pause(20);
    while (toasts());
    // After the last change React still has effects to run.
    await pause();
    // The next file begins with an empty page. Messages have an owner that goes on.
    for (const left of document.querySelectorAll('body > :not(.ant-message)')) left.remove();
  });
}
