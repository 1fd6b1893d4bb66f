import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import {
  CollapsePanelFilledIcon,
  CollapsePanelIcon,
  ExpandPanelFilledIcon,
  ExpandPanelIcon,
  LibraryIcon,
} from '../../kit/icons/navigationIcons';
import { useIsSidebarOpen } from '../layout/windowWidth';
import { NavigationList } from './NavigationList';
import './SidebarToggle.css';

export const SidebarToggle = memo(function SidebarToggle() {
  const { t } = useTranslation('navbar');
  const dispatch = useAppDispatch();
  const isOpen = useIsSidebarOpen();
  const [Outline, Filled] = isOpen
    ? [CollapsePanelIcon, CollapsePanelFilledIcon]
    : [ExpandPanelIcon, ExpandPanelFilledIcon];
  const label = t(isOpen ? 'Collapse' : 'Expand');
  const icon = (
    <>
      <Outline size={24} className="icon-outline" />
      <Filled size={24} className="icon-filled" />
    </>
  );
  return (
    <NavigationList
      id="user-navigation"
      entries={[
        {
          id: 'expand',
          icon,
          label,
          tooltipTitle: label,
          onClick: () => dispatch(uiActions.toggleLibrary()),
        },
      ]}
    />
  );
});

/** Opens the library as a drawer, if the sidebar has no room for it. */
export const LibraryDrawerButton = memo(function LibraryDrawerButton() {
  const { t } = useTranslation('navbar');
  const dispatch = useAppDispatch();
  return (
    <NavigationList
      id="library-navigation"
      entries={[
        {
          id: 'library-button',
          icon: <LibraryIcon size={24} />,
          label: t('Your Library'),
          onClick: () => dispatch(uiActions.toggleLibrary()),
        },
      ]}
    />
  );
});
