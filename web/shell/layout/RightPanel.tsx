/*
 * Decides which section fills the right panel and renders it. `selectRightSection` turns the flags
 * in the store into a key of `SECTIONS`, and `RightPanelContent` renders the component under that
 * key. `usePanels` calls the same selector to decide whether the panel is open, so its width and
 * its content agree.
 */
import { memo } from 'react';
import { isAiAssistantConfigured } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { loadedComponent } from '../loadedPage';
import { lazy, preload } from '../modules';

/**
 * Created once, outside of rendering: `loadedComponent` returns a new component type on each call,
 * and a new type would make React remount the section and lose its state.
 */
const SECTIONS = {
  assistant: loadedComponent(lazy(() => import('../assistant/AiAssistantPanel'), 'AiAssistantPanel')),
  zonesPanel: loadedComponent(preload(lazy(() => import('../../zones/panel/ZonesPanel'), 'ZonesPanel'))),
  queuePanel: loadedComponent(lazy(() => import('../../playback/queue/QueuePanel'), 'QueuePanel')),
  detailsPanel: loadedComponent(
    lazy(() => import('../../playback/details/NowPlayingDetails'), 'NowPlayingDetails'),
  ),
};

/** What the right panel shows; null if it is closed. */
export function selectRightSection({ ui }: RootState): keyof typeof SECTIONS | null {
  // The order is the priority if several flags are set: with both the zones and the queue open,
  // the zones are shown. An open assistant that isn't configured falls through to the next checks.
  if (ui.aiAssistantOpen && isAiAssistantConfigured()) return 'assistant';
  if (!ui.zonesCollapsed) return 'zonesPanel';
  if (!ui.queueCollapsed) return 'queuePanel';
  if (!ui.detailsCollapsed) return 'detailsPanel';
  return null;
}

export const RightPanelContent = memo(function RightPanelContent() {
  const section = useAppSelector(selectRightSection);
  if (!section) return null;
  const Section = SECTIONS[section];
  return <Section />;
});
