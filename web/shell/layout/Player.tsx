import { loadedComponent } from '../loadedPage';
import { early, lazy } from '../modules';
import { MobileMenu } from '../navigation/MobileMenu';
import { FramePart } from './FramePart';

const Menu = () => (
  <FramePart>
    <MobileMenu />
  </FramePart>
);

/** A phone's menu without the player above it; larger windows don't show it. */
export const MenuBar = () => (
  <div className="mobile-bar mobile-bar--compact">
    <Menu />
  </div>
);

const PlayingBar = loadedComponent(early(lazy(() => import('../../playback/bar/PlayingBar'), 'PlayingBar')), {
  isQuiet: true,
  whileLoading: <MenuBar />,
});

/** On phones it holds the menu too, which doesn't wait for it. */
export const Player = ({ forAdmin }: { forAdmin?: boolean }) => (
  <PlayingBar forAdmin={forAdmin} mobileMenu={<Menu />} />
);
