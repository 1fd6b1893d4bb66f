/*
 * Renders nothing; it runs the desktop hooks and, while a user is signed in, that user's offline
 * sync.
 */
import { useEffect } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/store/hooks';
import { syncOfflineContent } from '../../library/offline/syncOfflineContent';
import { useDesktopMenuNavigation } from './useDesktopMenuNavigation';
import { useDesktopPlaybackBridge } from './useDesktopPlaybackBridge';

/** Connects the page in the main window to the desktop host. */
export function DesktopBridge() {
  useDesktopMenuNavigation();
  useDesktopPlaybackBridge();
  const userId = useAppSelector(selectUserId);
  // React calls what syncOfflineContent returns before it syncs for another user, and on sign-out
  // or unmount.
  useEffect(() => (userId ? syncOfflineContent(userId) : undefined), [userId]);
  return null;
}
