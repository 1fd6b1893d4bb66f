import { useIsSidebarOpen } from '../layout/windowWidth';
import { NavigationItem, type NavigationItemProps } from './NavigationItem';
import './NavigationList.css';

/** One entry of the sidebar; its text is its tooltip too, unless it says otherwise. */
export type NavigationEntry = Omit<NavigationItemProps, 'isOpen' | 'tooltipTitle'> & {
  tooltipTitle?: string;
  /** Left out when false. */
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
