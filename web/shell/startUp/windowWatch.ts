import type { AppStore } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';
import { isWindowUpTo } from '../../kit/screen/windowWidth';

const DEBOUNCE_MS = 200;

/** Narrow windows need their room for the page. */
export function collapseLibraryOnNarrowWindow({ dispatch }: AppStore) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  addEventListener('resize', () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (isWindowUpTo('narrowSidebar')) dispatch(uiActions.collapseLibrary());
    }, DEBOUNCE_MS);
  });
}

/** Otherwise the browser may interrupt the user with its offer to install the page. */
export const suppressInstallPrompt = () =>
  addEventListener('beforeinstallprompt', event => event.preventDefault());
