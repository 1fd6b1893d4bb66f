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
  /** Administrators have it over their pages, with the volume and the full screen alone at its right. */
  forAdmin?: boolean;
  /** Stands below the strip that phones have instead. */
  mobileMenu?: ReactNode;
};

/** What plays, at the foot of the window. */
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
