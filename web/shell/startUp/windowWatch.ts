import type { AppStore } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';
import { isWindowUpTo } from '../../kit/screen/windowWidth';

const REST_MS = 200;

/** A window that gets narrow needs its room for the page. */
export function collapseLibraryOnNarrowWindow({ dispatch }: AppStore) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  addEventListener('resize', () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (isWindowUpTo('narrowSidebar')) dispatch(uiActions.collapseLibrary());
    }, REST_MS);
  });
}

/** The browser's own offer to install the page would come at a bad moment. */
export const suppressInstallPrompt = () =>
  addEventListener('beforeinstallprompt', event => event.preventDefault());
