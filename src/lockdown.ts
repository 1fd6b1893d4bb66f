import type { Session, WebContents } from 'electron';
import { isAppUrl, openExternalSafely } from './ownPages';

/** Windows show the application's own pages and nothing else; links to outside leave for the system's browser. */
export function lockDown(contents: WebContents) {
  contents.setWindowOpenHandler(({ url }) => {
    openExternalSafely(url);
    return { action: 'deny' };
  });
  // Only the window as a whole: embedded frames (account page, billing) move freely.
  contents.on('will-navigate', event => {
    if (isAppUrl(event.url)) return;
    event.preventDefault();
    openExternalSafely(event.url);
  });
  contents.on('will-attach-webview', event => event.preventDefault());
}

const ALLOWED_PERMISSIONS = ['fullscreen', 'clipboard-read', 'clipboard-sanitized-write'];

type Request = { permission: string; isMainFrame: boolean; url: string | undefined; wantsCamera: boolean };

/** The page may use microphone, full screen and clipboard; embedded frames get nothing. */
function isPermitted({ permission, isMainFrame, url, wantsCamera }: Request) {
  if (!isMainFrame || !isAppUrl(url)) return false;
  return permission === 'media' ? !wantsCamera : ALLOWED_PERMISSIONS.includes(permission);
}

export function guardPermissions(session: Session) {
  session.setPermissionRequestHandler((_contents, permission, answer, details) => {
    const { isMainFrame, requestingUrl: url } = details;
    const wantsCamera = 'mediaTypes' in details && details.mediaTypes?.includes('video') === true;
    answer(isPermitted({ permission, isMainFrame, url, wantsCamera }));
  });
  session.setPermissionCheckHandler((_contents, permission, _origin, details) => {
    const { isMainFrame, requestingUrl: url, mediaType } = details;
    return isPermitted({ permission, isMainFrame, url, wantsCamera: mediaType === 'video' });
  });
}
