import i18next from 'i18next';
import { isDesktopOffline } from '../../core/service/network';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { showWarningToast } from '../../core/toasts';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { isExternalTrack } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { Track } from '../../core/tracks/trackTypes';
import { resumePlaying, setPause } from '../commands/commandOperations';
import { OFFLINE_TRACKS } from '../sound/resolveTrackUrl';
import { filterDownloadedTracks } from '../start/offlineContext';
import { newPress, type Press } from '../start/press';
import { setCurrentTrack, setDuration, updatePlayingStatus } from '../state/playerChanges';
import { isPreviewBlocked, selectSoundSource } from '../state/playerSelectors';
import { fetchPreviewUrl, normalizeIsrc } from './previewCache';
import { isSameEntry } from '../queue/queuedTracks';

const PREVIEW_SECONDS = 30;

const warn = (text: string) => showWarningToast(i18next.t(text, { ns: 'search' }));

/** The ISRC of a track from another catalogue, which identifies the licensed preview. */
export const externalTrackIsrc = (track: Track) =>
  (isExternalTrack(track) && track.isrc?.trim()) || undefined;

const isPreviewing = (current: Track | null, { id }: Track) =>
  Boolean(current?.isPreview) && current?.id === id;

const toggle =
  (press: Press): AppThunk =>
  (dispatch, getState) => {
    if (getState().player.playing) {
      void dispatch(setPause());
    } else {
      press.overtake();
      void dispatch(resumePlaying());
    }
  };

const startPreview =
  (press: Press, preview: Track): AppThunk =>
  dispatch => {
    press.overtake();
    dispatch(setCurrentTrack({ ...preview, isPreview: true }));
    dispatch(setDuration(preview.duration));
    dispatch(updatePlayingStatus(true));
  };

/** The complete record, with an audio file in case there is no licensed preview. */
async function findCatalogueTrack(track: Track): Promise<Track> {
  if (track.isrc && track.file) return track;
  const full = await tracksApi.getTrack(track.id).catch(() => track);
  const file = full.file || track.file || (await tracksApi.getTrackUrl(track.id).catch(() => ''));
  return { ...full, file };
}

/** Offline, only downloaded tracks can be previewed. */
async function findStoredTrack(state: RootState, track: Track): Promise<Track> {
  const [stored] = await filterDownloadedTracks(state, [track]);
  return { ...track, file: stored ? OFFLINE_TRACKS + track.id : '' };
}

export const playTrackPreview =
  (track: Track): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (isPreviewBlocked(getState())) {
      warn('Previews are not available during remote playback or casting.');
      return;
    }
    const press = newPress();
    const { player: before, station } = getState();
    if (isPreviewing(before.currentTrack, track)) {
      dispatch(toggle(press));
      return;
    }
    const isFromDisk = isDesktopOffline();
    const full = await (isFromDisk ? findStoredTrack(getState(), track) : findCatalogueTrack(track));
    const isrc = normalizeIsrc(full.isrc);
    const licensed = isFromDisk ? null : await fetchPreviewUrl(isrc);

    const { player: now } = getState();
    const isUnchanged = isSameEntry(now.currentTrack, before.currentTrack) && now.playing === before.playing;
    const isStationOpen = getState().station.station?.id === station.station?.id;
    // If the music that was loading has started meanwhile, the preview still plays. After other changes, such as a
    // skip, it doesn't.
    const hasArrived = before.loading && !now.loading;
    if (!press.isNewest() || !(isUnchanged || hasArrived) || !isStationOpen || isPreviewBlocked(getState()))
      return;
    const file = licensed ?? full.file;
    if (!file) {
      warn('Preview unavailable');
      return;
    }
    dispatch(
      startPreview(press, {
        ...full,
        file,
        isrc,
        duration: full.duration > 0 ? Math.min(PREVIEW_SECONDS, full.duration) : PREVIEW_SECONDS,
        previewSource: licensed ? 'licensing' : 'catalogue',
        previewFallbackFile: full.file,
      }),
    );
  };

/** Tracks of other catalogues have only licensed previews. */
export const playExternalTrackPreview =
  (track: Track): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (isPreviewBlocked(getState())) {
      warn(
        selectSoundSource(getState()) === 'cast'
          ? 'Previews are not available during remote playback or casting.'
          : 'Previews are not available while a streaming device is connected.',
      );
      return;
    }
    const press = newPress();
    if (isPreviewing(getState().player.currentTrack, track)) {
      dispatch(toggle(press));
      return;
    }
    const isrc = externalTrackIsrc(track);
    const file = isrc && (await fetchPreviewUrl(isrc));
    if (!file || !press.isNewest() || isPreviewBlocked(getState())) return;
    // Search results have other fields than tracks: takes only what the player shows.
    const { id, artistName, title, coverImage, isExplicit, isInstrumental, source } = track;
    const releaseYear = Number(track.releaseYear) || 0;
    const shown = { id, artistName, title, coverImage, isExplicit, isInstrumental, source, releaseYear };
    dispatch(startPreview(press, { ...normalizeTrack(shown), file, isrc }));
  };
