import { selectUser } from '../../../core/auth/authSelectors';
import { fetchMyStations } from '../../../core/library/libraryOperations';
import { refreshTracks } from '../../../core/stations/stationOperations';
import { stationsApi } from '../../../core/stations/stationsApi';
import type { AppThunk } from '../../../core/store/storeTypes';
import { sendAiStationReviewInvite } from '../../../core/users/reviewInvites';
import { renewQueueFrom } from '../../../playback/queue/refillQueue';
import { saveCover, type CoverChange } from '../../editing/CoverField';

type Save = { id: string; cover: CoverChange; isSuggested: boolean };

/** Ends what began with the settings: saves the cover; the rest of the page follows in the background. */
export const finishSaving =
  ({ id, cover, isSuggested }: Save): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await saveCover(cover, {
        upload: file => stationsApi.uploadStationCover(id, file),
        remove: () => stationsApi.deleteStationCover(id),
      });
    } finally {
      void dispatch(fetchMyStations());
      // Only where the station is the open one.
      void dispatch(refreshTracks(id));
      dispatch(renewQueueFrom(id));
    }
    if (isSuggested) void sendAiStationReviewInvite(selectUser(getState()));
  };
