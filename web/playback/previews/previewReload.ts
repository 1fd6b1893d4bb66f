import type { Track } from '../../core/tracks/trackTypes';
import { tracksApi } from '../../core/tracks/tracksApi';
import {
  applyPause,
  setCurrentTrack,
  setCurrentTrackFile,
  updatePlayingStatus,
} from '../state/playerChanges';
import { createPlayerOperation } from '../state/playerOperation';
import { selectSoundSource } from '../state/playerSelectors';
import { fetchPreviewUrl, invalidatePreviewUrl } from './previewCache';
import { isSameEntry } from '../queue/queuedTracks';
import { findFreshUrl } from '../sound/resolveTrackUrl';

/** The track plays from the URL of a licensed preview, which expires after some minutes. */
export const isLicensedPreview = ({ isPreview, isrc, previewSource }: Track) =>
  Boolean(isPreview && isrc) && previewSource !== 'catalogue';

function askAgain(track: Track) {
  if (!isLicensedPreview(track)) return findFreshUrl(track);
  invalidatePreviewUrl(track.isrc);
  return fetchPreviewUrl(track.isrc);
}

/** When a licensed preview has failed, plays the catalogue's own file instead. */
export const fallbackCurrentPreview = createPlayerOperation(
  'fallbackCurrentPreview',
  async (_, { getState, dispatch }): Promise<void> => {
    const preview = getState().player.currentTrack;
    if (preview?.previewSource !== 'licensing' || selectSoundSource(getState()) !== 'page') return;
    const file = preview.previewFallbackFile || (await tracksApi.getTrackUrl(preview.id).catch(() => ''));
    const isStillCurrent = isSameEntry(getState().player.currentTrack, preview);
    if (!isStillCurrent || selectSoundSource(getState()) !== 'page') return;
    if (file) {
      dispatch(setCurrentTrack({ ...preview, file, previewSource: 'catalogue' }));
      dispatch(updatePlayingStatus(true));
    } else {
      dispatch(applyPause());
    }
  },
);

/** Continues the current track from a new URL. */
export const reloadCurrentTrack = createPlayerOperation(
  'reloadCurrentTrack',
  async (_, { getState, dispatch }): Promise<void> => {
    const track = getState().player.currentTrack;
    if (!track || selectSoundSource(getState()) !== 'page') return;
    const url = await askAgain(track);
    const isStillCurrent = isSameEntry(getState().player.currentTrack, track);
    if (!isStillCurrent || selectSoundSource(getState()) !== 'page') return;
    if (url) dispatch(setCurrentTrackFile(url));
    else if (track.previewSource === 'licensing') await dispatch(fallbackCurrentPreview());
    else dispatch(applyPause());
  },
);
