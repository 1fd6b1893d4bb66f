/*
 * Places the sidebar, the page and the right panel in one row, with a draggable edge beside each
 * side panel. All sizes come from `usePanels`: an edge reports a drag to its move and release
 * callbacks, the hook updates its state or the store, and the new widths return here as inline
 * styles. On phones only the page in the centre is left.
 */
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/pages/anchors';
import { FramePart } from './FramePart';
import { PanelEdge } from './PanelEdge';
import { RightPanelContent } from './RightPanel';
import { Sidebar } from './Sidebar';
import { RIGHT_PANEL, SIDEBAR, usePanels } from './usePanels';
import './Panels.css';

/** The page, with the sidebar on the left and a panel on the right. */
export const Panels = memo(function Panels({ children }: { children: ReactNode }) {
  // The hook measures the first and last child of the element that holds `panels.group` as the two
  // side panels, so these must stay at the ends of the row.
  const panels = usePanels();
  const { t } = useTranslation('controls');
  const hasSides = panels.width !== 'phone';
  // Below this width `usePanels` keeps the sidebar at 85 px whatever the store says, so both edges
  // get `is-fixed`.
  const isWide = panels.width === 'wide';
  // The 16px in the `calc` below are the two gaps of 8 px. With a share of 23 in a row of 1216 px,
  // the right panel gets 1200 * 0.23 = 276 px.
  return (
    <div
      id={ANCHORS.appLayoutGroup}
      ref={panels.group}
      className={`app-layout-panels ${panels.isMoving ? 'is-toggling is-library-animating' : ''}`}
    >
      {hasSides && (
        <div id="left" className="side-panel" style={{ width: panels.sidebarWidth }}>
          <FramePart>
            <Sidebar />
          </FramePart>
        </div>
      )}
      {hasSides && (
        <PanelEdge
          label={t('Width of the library')}
          side="left"
          size={panels.sidebarWidth}
          sizes={SIDEBAR}
          className={isWide ? '' : 'is-fixed'}
          onMove={panels.moveLibrary}
          onRelease={panels.releaseLibrary}
        />
      )}
      <div id={ANCHORS.center} className="center-panel">
        {children}
      </div>
      {hasSides && (
        <PanelEdge
          label={t('Width of the panel')}
          side="right"
          size={panels.rightShare}
          sizes={RIGHT_PANEL}
          className={`${panels.isRightOpen ? '' : 'is-closed'} ${isWide && panels.isRightOpen ? '' : 'is-fixed'}`}
          onMove={panels.moveRight}
          onRelease={panels.releaseRight}
        />
      )}
      {hasSides && (
        <div
          id="details-section"
          className="side-panel"
          style={{ width: `calc((100% - 16px) * ${panels.rightShare / 100})` }}
        >
          {panels.isRightOpen && <RightPanelContent />}
        </div>
      )}
    </div>
  );
});
