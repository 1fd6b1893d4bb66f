/*
 * Shows one toggle button for either of two mechanisms: the bridge of the desktop application or
 * the browser's Document Picture-in-Picture API. Both variants keep their own copy of whether the
 * window is open, read it on mounting and update it from events, since the window can also close
 * without this button. `ToggleButton` only draws that state and passes on clicks.
 */
import { memo, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isDesktopApp } from '../../core/config';
import { logError } from '../../core/log';
import { useAppSelector } from '../../core/store/hooks';
import { IconButton } from '../../kit/buttons/IconButton';
import { MiniPlayerIcon } from '../../kit/icons/playerIcons';
import { openPictureInPicture } from './pictureInPicture';

/**
 * Opens and closes the mini player, a small window above all others. Renders nothing if the browser doesn't support it.
 */
export const MiniPlayerButton = memo(function MiniPlayerButton() {
  if (isDesktopApp()) return <DesktopButton />;
  // The API must be present before `WebButton` mounts, because that reads
  // `documentPictureInPicture.window` in its first render.
  return 'documentPictureInPicture' in window ? <WebButton /> : null;
});

function DesktopButton() {
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    const { miniPlayer } = window;
    // The window stays open when the playing bar unmounts.
    void miniPlayer?.isOpen().then(setIsOpen);
    return miniPlayer?.onClosed(() => setIsOpen(false));
  }, []);
  const toggle = () => {
    if (isOpen) window.miniPlayer?.close();
    else window.miniPlayer?.open();
    // Set at once, without waiting for the host. `onClosed` resets it when the window is closed by
    // other means.
    setIsOpen(!isOpen);
  };
  return <ToggleButton isOpen={isOpen} onClick={toggle} />;
}

function WebButton() {
  const { documentPictureInPicture } = window;
  // Finds a window that is already open, so a button that mounts again can still close it.
  const [pipWindow, setPipWindow] = useState<Window | null>(documentPictureInPicture.window);
  useEffect(() => {
    const remember = () => setPipWindow(documentPictureInPicture.window);
    documentPictureInPicture.addEventListener('enter', remember);
    return () => documentPictureInPicture.removeEventListener('enter', remember);
  }, [documentPictureInPicture]);
  // Runs again for each new window, so that the listener sits on the current one.
  useEffect(() => {
    const forget = () => setPipWindow(null);
    pipWindow?.addEventListener('pagehide', forget);
    return () => pipWindow?.removeEventListener('pagehide', forget);
  }, [pipWindow]);
  // Leaves the state alone: `enter` and `pagehide` report what really happened, so a failed
  // opening leaves the button inactive.
  const toggle = () => {
    if (pipWindow) pipWindow.close();
    else openPictureInPicture().catch(error => logError('Failed to open mini player:', error));
  };
  return <ToggleButton isOpen={pipWindow !== null} onClick={toggle} />;
}

function ToggleButton({ isOpen, onClick }: { isOpen: boolean; onClick: () => void }) {
  const { t } = useTranslation('playingBar');
  const hasTrack = useAppSelector(({ player }) => player.currentTrack !== null);
  return (
    <IconButton
      className={`tablet-hidden ${isOpen ? 'active-icon-button' : ''}`}
      label={t('Mini player')}
      icon={<MiniPlayerIcon size={19} active={isOpen} />}
      active={isOpen}
      disabled={!hasTrack}
      tooltip={hasTrack ? undefined : t('No song playing')}
      onClick={onClick}
    />
  );
}
