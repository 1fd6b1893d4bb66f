import type { Session, WebContents } from 'electron';
import { getAppRootUrl, isAppUrl, openExternalSafely } from './ownPages';

/** Windows only show the application's own pages. `https:` and `mailto:` links open outside, all others don't open. */
export function lockDown(contents: WebContents) {
  contents.setWindowOpenHandler(({ url }) => {
    openExternalSafely(url);
    return { action: 'deny' };
  });
  // This event only fires for the top frame: embedded pages (account, billing) may navigate.
  contents.on('will-navigate', event => {
    if (isAppUrl(event.url)) return;
    event.preventDefault();
    openExternalSafely(event.url);
  });
  contents.on('will-attach-webview', event => event.preventDefault());
  // Ignores `beforeunload` handlers: a form in an embedded page would silently keep the window from closing.
  contents.on('will-prevent-unload', event => event.preventDefault());
}

/** By default, pages from `file:` URLs may read all files. This limits them to the application's own folder. */
export function guardFiles(session: Session) {
  session.webRequest.onBeforeRequest({ urls: ['file:///*'] }, ({ url }, answer) =>
    answer({ cancel: !isAppUrl(url) }),
  );
}

const ALLOWED_PERMISSIONS = ['fullscreen', 'clipboard-read', 'clipboard-sanitized-write'];

type Request = {
  permission: string;
  isMainFrame: boolean;
  url: string | undefined;
  /** Origin of the frame that asks. For microphone and camera, `url` may be that of the page around the frame. */
  origin: string | undefined;
  wantsCamera: boolean;
};

/** The page may use microphone, full screen and clipboard; embedded frames get nothing. */
function isPermitted({ permission, isMainFrame, url, origin = '', wantsCamera }: Request) {
  if (!isMainFrame || !isAppUrl(url) || !getAppRootUrl().startsWith(origin)) return false;
  return permission === 'media' ? !wantsCamera : ALLOWED_PERMISSIONS.includes(permission);
}

export function guardPermissions(session: Session) {
  session.setPermissionRequestHandler((_contents, permission, answer, details) => {
    const { isMainFrame, requestingUrl: url } = details;
    const wantsCamera = 'mediaTypes' in details && details.mediaTypes?.includes('video') === true;
    const origin = 'securityOrigin' in details ? details.securityOrigin : undefined;
    answer(isPermitted({ permission, isMainFrame, url, origin, wantsCamera }));
  });
  session.setPermissionCheckHandler((_contents, permission, _origin, details) => {
    const { isMainFrame, requestingUrl: url, securityOrigin: origin, mediaType } = details;
    return isPermitted({ permission, isMainFrame, url, origin, wantsCamera: mediaType === 'video' });
  });
}
