import type { AppThunk } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';

/** Closes the side panels, and opens the tour. */
export const startTour = (): AppThunk => dispatch => {
  dispatch(uiActions.collapseLibrary());
  dispatch(uiActions.collapseDetails());
  dispatch(uiActions.collapseQueue());
  dispatch(uiActions.collapseZones());
  dispatch(uiActions.openTour());
};
