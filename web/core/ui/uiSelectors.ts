import { isAiAssistantConfigured } from '../config';
import type { RootState } from '../store/rootState';

export const selectIsRightPanelOpen = ({ ui }: RootState) =>
  !ui.queueCollapsed ||
  !ui.zonesCollapsed ||
  !ui.detailsCollapsed ||
  (ui.aiAssistantOpen && isAiAssistantConfigured());

/** Visitors have no library panel of their own to collapse. */
export const selectIsLibraryCollapsed = ({ auth, ui }: RootState) =>
  Boolean(auth.user) && ui.libraryCollapsed;
