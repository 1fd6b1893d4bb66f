import type { AppThunk } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';

/** Opens the tour, which starts with closed side panels. */
export const startTour = (): AppThunk => dispatch => {
  dispatch(uiActions.collapseLibrary());
  dispatch(uiActions.collapseDetails());
  dispatch(uiActions.collapseQueue());
  dispatch(uiActions.collapseZones());
  dispatch(uiActions.openTour());
};
