import { memo, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Group, Panel, Separator, type PanelProps } from 'react-resizable-panels';
import { ANCHOR_CLASSES, ANCHORS } from '../../core/anchors';
import { FramePart } from './FramePart';
import { RightPanelContent } from './RightPanel';
import { Sidebar } from './Sidebar';
import { SIDEBAR, usePanels } from './usePanels';
import './Panels.css';

const CLIPPED = { overflow: 'hidden' };

/** The page, with the sidebar and what stands at the right beside it. */
export const Panels = memo(function Panels({ children }: { children: ReactNode }) {
  const { width, isCollapsed, isRightOpen, group, left, right, onResize, onLayoutChanged } = usePanels();
  const { t } = useTranslation('controls');
  const isPhone = width === 'phone';
  const isWide = width === 'wide';
  return (
    <Group
      id={ANCHORS.appLayoutGroup}
      className="app-layout-panels"
      elementRef={group}
      resizeTargetMinimumSize={{ fine: 6, coarse: 12 }}
      onLayoutChanged={onLayoutChanged}
    >
      {!isPhone && (
        <SidePanel
          id="left"
          panelRef={left}
          groupResizeBehavior="preserve-pixel-size"
          collapsible
          collapsedSize={SIDEBAR.narrow}
          minSize={isWide ? SIDEBAR.normal : SIDEBAR.narrow}
          maxSize={isWide ? SIDEBAR.widest : SIDEBAR.narrow}
          defaultSize={isCollapsed ? SIDEBAR.narrow : SIDEBAR.normal}
          disabled={!isWide}
          onResize={onResize}
        >
          <FramePart>
            <Sidebar />
          </FramePart>
        </SidePanel>
      )}
      {!isPhone && (
        <Separator
          className={`resize-handler ${isWide ? '' : 'is-fixed'}`}
          aria-label={t('Width of the library')}
          disabled={!isWide}
        />
      )}
      <Panel id={ANCHORS.center} className={ANCHOR_CLASSES.centerPanel} style={CLIPPED}>
        {children}
      </Panel>
      {!isPhone && (
        <Separator
          className={`resize-handler ${isRightOpen ? '' : 'is-closed'} ${isWide && isRightOpen ? '' : 'is-fixed'}`}
          aria-label={t('Width of the panel')}
          disabled={!isWide || !isRightOpen}
        />
      )}
      {!isPhone && (
        <SidePanel
          id="details-section"
          panelRef={right}
          collapsible
          collapsedSize={0}
          minSize="23%"
          maxSize="30%"
          defaultSize={isRightOpen ? '23%' : 0}
          disabled={!isWide || !isRightOpen}
          onResize={onResize}
        >
          {isRightOpen && <RightPanelContent />}
        </SidePanel>
      )}
    </Group>
  );
});

/** Keeps its first default size: another one would end the drag that opens or closes the panel. */
function SidePanel({ defaultSize, ...props }: PanelProps) {
  const [firstSize] = useState(defaultSize);
  return <Panel {...props} style={CLIPPED} defaultSize={firstSize} />;
}
