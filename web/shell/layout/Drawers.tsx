import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import { closeRightPanel } from '../../playback/rightPanel/closeRightPanel';
import { loadedComponent } from '../loadedPage';
import { lazy } from '../modules';
import { RightPanelContent, selectRightSection } from './RightPanel';
import { LibraryPanel } from './Sidebar';

const SideDrawer = loadedComponent(
  lazy(() => import('./SideDrawer'), 'SideDrawer'),
  { isQuiet: true },
);

/** Shows the side panels as drawers, for small windows. */
export function Drawers() {
  const { t } = useTranslation(['navbar', 'playingBar']);
  const dispatch = useAppDispatch();
  const isLibraryOpen = !useAppSelector(selectIsLibraryCollapsed);
  const isRightOpen = useAppSelector(selectRightSection) !== null;

  // Drawers cover the page, so only the user opens them. Panels that were open in a wider window or before a reload are
  // closed first.
  const [isLeftover, setIsLeftover] = useState(isLibraryOpen || isRightOpen);
  if (isLeftover && !isLibraryOpen && !isRightOpen) setIsLeftover(false);
  useEffect(() => {
    dispatch(uiActions.collapseLibrary());
    dispatch(closeRightPanel());
  }, [dispatch]);

  return (
    <>
      <SideDrawer
        side="left"
        label={t('Your Library')}
        isOpen={isLibraryOpen && !isLeftover}
        onClose={() => dispatch(uiActions.collapseLibrary())}
      >
        <LibraryPanel />
      </SideDrawer>
      <SideDrawer
        side="right"
        label={t('Now playing view', { ns: 'playingBar' })}
        isOpen={isRightOpen && !isLeftover}
        onClose={() => dispatch(closeRightPanel())}
      >
        <RightPanelContent />
      </SideDrawer>
    </>
  );
}
