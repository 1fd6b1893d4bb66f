import i18next from 'i18next';
import { afterAll, afterEach, vi } from 'vitest';

// Files share what they import, and so the clock and the language that another one chose.
vi.useRealTimers();
if (i18next.language && i18next.language !== 'en') await i18next.changeLanguage('en');

// What outlives its test goes on drawing when the browser around it is gone, and fails.
if (typeof document !== 'undefined') {
  // Without them the component library moves nothing, so that what is closed is gone at once.
  for (const name of ['AnimationEvent', 'TransitionEvent']) Reflect.deleteProperty(window, name);
  const { cleanup } = await import('@testing-library/react');
  afterEach(cleanup);
  // Many files share one page.
  localStorage.clear();
  sessionStorage.clear();
  afterAll(async () => {
    const toasts = () => document.querySelector('.ant-message-notice');
    if (toasts()) (await import('antd')).message.destroy();
    const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));
    do await pause(20);
    while (toasts());
    // After the last change React still has effects to run.
    await pause(0);
    // The next file begins with an empty page. Messages have an owner that goes on.
    for (const left of document.querySelectorAll('body > div:not(.ant-message)')) left.remove();
  });
}
