import type { Session, WebContents } from 'electron';
import { getAppRootUrl, isAppUrl, openExternalSafely } from './ownPages';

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
  // A half-filled form in an embedded frame would keep the window from closing, without a word.
  contents.on('will-prevent-unload', event => event.preventDefault());
}

/** A page from a file address may read all others: ours reads nothing beside its own folder. */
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
  /** For microphone and camera the platform may name the page above, although a frame asks; this is the frame's own. */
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
