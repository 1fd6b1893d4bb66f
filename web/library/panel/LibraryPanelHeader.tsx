/*
 * Draws the top bar of the library panel in one of two forms. Collapsed, it is a single button:
 * expanding the panel where the window is wide enough, otherwise opening the library page.
 * Expanded, it is a clickable bar with a title and buttons. Panel changes go to the store as UI
 * actions, while opening the page is left to the parent through a callback.
 */
import type { MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { IconButton } from '../../kit/buttons/IconButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { CollapsePanelIcon, ExpandPanelIcon } from '../../kit/icons/navigationIcons';
import { FullscreenIcon } from '../../kit/icons/playerIcons';
import { isWindowUpTo, useIsWindowUpTo } from '../../kit/screen/windowWidth';

type LibraryPanelHeaderProps = { isCollapsed: boolean; onOpenPage: () => void };

/** While the panel is expanded, a click beside the header's buttons opens the library page, too. */
export function LibraryPanelHeader({ isCollapsed, onOpenPage }: LibraryPanelHeaderProps) {
  const { t } = useTranslation('navbar');
  const dispatch = useAppDispatch();
  // The hook runs before the early return, because React needs the same hooks on each render,
  // although only the collapsed form uses the result.
  const canExpand = !useIsWindowUpTo('narrowSidebar');
  const toggle = (event: MouseEvent) => {
    // The expanded header has a click handler of its own. Without this line, collapsing the panel
    // would also open the library page.
    event.stopPropagation();
    dispatch(uiActions.toggleLibrary());
  };
  const openPage = (event: MouseEvent) => {
    // Otherwise the click would bubble up to the expanded header and call `onOpenPage` a second
    // time.
    event.stopPropagation();
    onOpenPage();
  };
  const pageButton = (
    <IconButton
      label={t('Open library in full screen')}
      icon={<FullscreenIcon size={18} />}
      onClick={openPage}
    />
  );
  if (isCollapsed) {
    return (
      <header className="library-panel-header is-collapsed">
        {canExpand ? (
          <IconButton
            label={t('Expand your library')}
            icon={<ExpandPanelIcon />}
            placement="right"
            onClick={toggle}
          />
        ) : (
          pageButton
        )}
      </header>
    );
  }
  // `wasNarrowAtStart` is declared below this function but read only on rendering, when the module
  // has finished loading. Resizing the window later doesn't change it.
  return (
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions, jsx-a11y/click-events-have-key-events -- keyboards use the button
    <header className="library-panel-header" onClick={onOpenPage}>
      <IconButton label={t('Collapse your library')} icon={<CollapsePanelIcon />} onClick={toggle} />
      <h2 className="library-panel-title">{t('Your Library')}</h2>
      {pageButton}
      {wasNarrowAtStart && <LibraryCloseButton />}
    </header>
  );
}

/** Only phones and tablets need the close button. Their windows are already narrow when the page starts. */
const wasNarrowAtStart = isWindowUpTo('drawers');

function LibraryCloseButton() {
  const { t } = useTranslation('home');
  const dispatch = useAppDispatch();
  const close = (event: MouseEvent) => {
    event.stopPropagation();
    // The click must not reach the header, which would open the page. The action here is to
    // collapse, not to toggle.
    dispatch(uiActions.collapseLibrary());
  };
  return <IconButton label={t('Close')} icon={<CloseIcon size={18} />} onClick={close} />;
}
