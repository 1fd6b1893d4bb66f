import { loadedComponent } from '../loadedPage';
import { lazy, preload } from '../modules';
import { MobileMenu } from '../navigation/MobileMenu';
import { FramePart } from './FramePart';

const Menu = () => (
  <FramePart>
    <MobileMenu />
  </FramePart>
);

/** The phone's menu without the player above it. Larger windows hide it. */
export const MenuBar = () => (
  <div className="mobile-bar mobile-bar--compact">
    <Menu />
  </div>
);

const PlayingBar = loadedComponent(
  preload(lazy(() => import('../../playback/bar/PlayingBar'), 'PlayingBar')),
  {
    isQuiet: true,
    whileLoading: <MenuBar />,
  },
);

/** On phones the player includes the menu, which is also shown while the player loads. */
export const Player = ({ forAdmin }: { forAdmin?: boolean }) => (
  <PlayingBar forAdmin={forAdmin} mobileMenu={<Menu />} />
);
