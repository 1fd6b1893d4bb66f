import i18next from 'i18next';
import { afterAll, afterEach, vi } from 'vitest';

// Test files share their modules. The previous file may have left fake timers and another language.
vi.useRealTimers();
const { setTimeout } = globalThis;
// By default `vi.waitFor` gives up after one second, which is too early on a busy machine. Test files also share `vi`,
// so an earlier file may already have replaced the function.
if (vi.waitFor.name !== 'waitLonger') {
  const { waitFor } = vi;
  vi.waitFor = function waitLonger(check, options = 30_000) {
    return waitFor(check, options);
  };
}
const pause = (ms = 0) => new Promise(resolve => setTimeout(resolve, ms));
// Switches back to English, even if the previous file's language is still loading.
if (i18next.language) {
  const { changeInterfaceLanguage } = await import('../texts/language');
  await changeInterfaceLanguage('en');
}

if (typeof document !== 'undefined') {
  // Without these events Ant Design has no animations, and closed elements disappear at once.
  for (const name of ['AnimationEvent', 'TransitionEvent']) Reflect.deleteProperty(window, name);
  const { message, Modal, theme } = await import('antd');
  // Most tests don't render the root component, which shows the toasts.
  const { setToastHolder } = await import('./toasts');
  setToastHolder(message);
  // Queries by role check the styles of every element, so the many styles of Ant Design would slow them down. Tests
  // only need the style that hides elements.
  Object.assign(theme.defaultConfig, { zeroRuntime: true });
  const styles = document.createElement('style');
  styles.textContent = "[class*='-hidden'] { display: none }";
  document.head.replaceChildren(styles);
  const { cleanup, configure } = await import('@testing-library/react');
  // By default `findBy…` and `waitFor` give up after one second, which is too early on a busy machine.
  configure({ asyncUtilTimeout: 30_000 });
  afterEach(async () => {
    // Components that stay mounted would continue to render after the DOM is gone, and fail.
    cleanup();
    Modal.destroyAll();
    // What happens after unmounting, such as restoring the focus, still belongs to the test.
    await pause();
  });
  // Requests that are sent after a test, when its fake service is gone, get a network error.
  globalThis.fetch = () => Promise.reject(new TypeError('Failed to fetch'));
  // Test files share one window.
  localStorage.clear();
  sessionStorage.clear();
  afterAll(async () => {
    const toasts = () => document.querySelector('.ant-message-notice');
    if (toasts()) message.destroy();
    do await pause(20);
    while (toasts());
    // React may still run effects.
    await pause();
    // The next file starts with an empty page. Only the container of the toasts stays, because Ant Design uses it
    // again.
    for (const left of document.querySelectorAll('body > :not(.ant-message)')) left.remove();
  });
}
