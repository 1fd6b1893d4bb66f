import { memo, type ReactNode } from 'react';
import { useAppSelector } from '../../core/store/hooks';
import { useBodyClass } from '../../kit/screen/useBodyClass';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { selectHasMusic } from '../controls/controlSelectors';
import { MobileMiniPlayer } from '../phone/MobileMiniPlayer';
import { NowPlayingInfo } from './NowPlayingInfo';
import './PlayingBar.css';
import { PlayingBarCenter } from './PlayingBarCenter';
import { PlayingBarExtras } from './PlayingBarExtras';

type PlayingBarProps = {
  /** On the pages of brand admins: the only buttons at the right are volume and full screen. */
  forAdmin?: boolean;
  /** On phones, the menu below the player. */
  mobileMenu?: ReactNode;
};

/** The player at the bottom of the window. */
export const PlayingBar = memo(function PlayingBar({ forAdmin = false, mobileMenu }: PlayingBarProps) {
  const isMobile = useIsMobile();
  const hasMusic = useAppSelector(selectHasMusic);
  useBodyClass('has-mini-player', isMobile && hasMusic);
  if (isMobile) {
    return (
      <div className={`mobile-bar ${hasMusic ? '' : 'mobile-bar--compact'}`}>
        <MobileMiniPlayer />
        {mobileMenu}
      </div>
    );
  }
  return (
    <div className="playing-bar-desktop mobile-hidden">
      <NowPlayingInfo />
      <PlayingBarCenter />
      <PlayingBarExtras forAdmin={forAdmin} />
    </div>
  );
});
