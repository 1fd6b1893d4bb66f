import type { AppThunk } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';

/** Whatever stands at the right closes, and the panel or drawer with it. */
export const closeRightPanel = (): AppThunk => dispatch => {
  dispatch(uiActions.collapseQueue());
  dispatch(uiActions.collapseZones());
  dispatch(uiActions.collapseDetails());
  dispatch(uiActions.closeAiAssistant());
};
