import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { ItemMenuButton } from '../../kit/menus/itemMenus';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';

/** Opens the actions menu of the playing track. */
export function TrackMoreButton({ className = '', size = 24 }: { className?: string; size?: number }) {
  const isOffline = useIsOffline();
  const track = useAppSelector(selectCurrentTrack, looksSame);
  if (isOffline || !track) return null;
  return <ItemMenuButton item={track} className={`icon-button ${className}`} size={size} />;
}
