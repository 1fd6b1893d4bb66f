import { isAiAssistantConfigured } from '../config';
import type { RootState } from '../store/rootState';

export const selectIsRightPanelOpen = ({ ui }: RootState) =>
  !ui.queueCollapsed ||
  !ui.zonesCollapsed ||
  !ui.detailsCollapsed ||
  (ui.aiAssistantOpen && isAiAssistantConfigured());

/** Signed-out users can't collapse the library panel. */
export const selectIsLibraryCollapsed = ({ auth, ui }: RootState) =>
  Boolean(auth.user) && ui.libraryCollapsed;
