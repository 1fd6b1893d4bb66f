/*
 * Opens a full-screen view of the playing track and loads the player's code only on the first
 * need. A click calls `enter()` on the wrapper `div` and, without waiting for it, loads the player
 * component into state. The player is rendered once both have happened, in whichever order: the
 * wrapper is the full-screen element and the component is there. The wrapper itself is always
 * rendered, because `enter()` does nothing until `setWrapper` has received its element.
 */
import { useLayoutEffect, useState, type ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { logError } from '../../core/log';
import { useAppSelector } from '../../core/store/hooks';
import { showGeneralError } from '../../core/toasts';
import { IconButton } from '../../kit/buttons/IconButton';
import { FullscreenIcon } from '../../kit/icons/playerIcons';
import { returnFocus } from '../../kit/screen/keepFocus';
import { loadModule } from '../../texts/loadModule';
import './FullScreenButton.css';
import type { FullScreenPlayerProps } from './FullScreenPlayer';
import { useFullScreenMode } from './fullScreenMode';

const loadPlayer = async () => (await loadModule(() => import('./FullScreenPlayer'))).FullScreenPlayer;

/** Shows the playing track on the whole screen. */
export function FullScreenButton() {
  const { t } = useTranslation('playingBar');
  const hasTrack = useAppSelector(({ player }) => player.currentTrack !== null);
  const { setWrapper, isActive, enter, exit } = useFullScreenMode();
  // Elements behind the full screen lose the focus: it returns afterwards.
  useLayoutEffect(() => (isActive ? returnFocus() : undefined), [isActive]);
  // The component sits inside an object because React calls a bare function passed to a state
  // setter as an updater instead of storing it.
  const [player, setPlayer] = useState<{ Player: ComponentType<FullScreenPlayerProps> }>();

  const open = async () => {
    // Browsers allow full screen only directly after a click, so `enter()` can't wait until the player is loaded.
    const entered = enter();
    try {
      const Player = await loadPlayer();
      setPlayer({ Player });
    } catch (error) {
      logError('The full-screen player could not be loaded:', error);
      // `enter()` resolves even if the browser refuses. Waiting for it keeps the exit from running
      // before full screen has begun.
      await entered;
      void document.exitFullscreen?.();
      showGeneralError();
    }
  };
  return (
    <>
      <IconButton
        className="tablet-hidden"
        label={t('Full Screen')}
        icon={<FullscreenIcon size={18} />}
        disabled={!hasTrack}
        tooltip={hasTrack ? undefined : t('No song playing')}
        onClick={() => void open()}
      />
      <div ref={setWrapper} className={`fullscreen ${isActive ? 'fullscreen-enabled' : ''}`}>
        {isActive && player && <player.Player onExit={() => void exit()} />}
      </div>
    </>
  );
}
