import { useIsSidebarOpen } from '../layout/windowWidth';
import { NavigationItem, type NavigationItemProps } from './NavigationItem';
import './NavigationList.css';

/** An entry of the sidebar. Without `tooltipTitle` the tooltip shows the label. */
export type NavigationEntry = Omit<NavigationItemProps, 'isOpen' | 'tooltipTitle'> & {
  tooltipTitle?: string;
  /** `false` hides the entry. */
  visible?: boolean;
};

type NavigationListProps = { id: string; landmark?: string; entries: NavigationEntry[] };

export function NavigationList({ id, landmark, entries }: NavigationListProps) {
  const isOpen = useIsSidebarOpen();
  const items = entries
    .filter(({ visible = true }) => visible)
    .map(entry => <NavigationItem key={entry.id} tooltipTitle={entry.label} {...entry} isOpen={isOpen} />);
  return landmark ? (
    <nav id={id} className="navigation-container" aria-label={landmark}>
      {items}
    </nav>
  ) : (
    <div id={id} className="navigation-container">
      {items}
    </div>
  );
}
