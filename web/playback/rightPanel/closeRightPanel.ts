import type { AppThunk } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';

/** Closes whatever the right panel or drawer shows. */
export const closeRightPanel = (): AppThunk => dispatch => {
  dispatch(uiActions.collapseQueue());
  dispatch(uiActions.collapseZones());
  dispatch(uiActions.collapseDetails());
  dispatch(uiActions.closeAiAssistant());
};
