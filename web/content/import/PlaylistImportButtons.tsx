/*
 * Offers the import buttons on the page of an open playlist and replaces them with a status bar
 * while an import runs. A watcher reports jobs, progress and the end of a job; the hook turns
 * these reports into state for the section and refreshes the tracks. When a job ends, a thunk
 * reloads the playlist and shows either the result dialog or a toast. Which one depends on whether
 * the progress dialog is still open at that moment.
 */
import i18next from 'i18next';
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { useHasPermission } from '../../core/auth/permissions';
import { selectIsSharedWithMe } from '../../core/library/librarySelectors';
import { refreshPlaylist, refreshTracks } from '../../core/playlists/playlistOperations';
import type { ImportSource, PlaylistImportJob } from '../../core/playlists/playlistTypes';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { showSuccessToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { sendPlaylistImportReviewInvite } from '../../core/users/reviewInvites';
import { DeezerButton, SpotifyButton } from '../../kit/buttons/serviceButtons';
import { Tooltip } from '../../kit/hints/Tooltip';
import { findActiveImportJob, readImportSource } from './importJobs';
import { PlaylistImportProgressModal } from './PlaylistImportProgressModal';
import { PlaylistImportStatusBar } from './PlaylistImportStatusBar';
import { usePlaylistImportLauncher } from './usePlaylistImportLauncher';
import { watchImportJobs } from './watchImportJobs';
import './PlaylistImportButtons.css';

/** Starts imports into the open playlist, and shows the progress of a running one. */
export function PlaylistImportButtons() {
  const playlist = useAppSelector(state => state.playlist.playlist);
  const isSharedWithMe = useAppSelector(state => playlist && selectIsSharedWithMe(state, playlist));
  // The key remounts the section for another playlist, so the job and the dialog state of the
  // previous one are not carried over.
  return playlist && <ImportSection key={playlist.id} playlistId={playlist.id} isOwn={!isSharedWithMe} />;
}

/**
 * The source names are also parts of translation keys and CSS classes below, as in
 * spotifyImportModalTitle.
 */
const SOURCES = [
  { source: 'spotify', Button: SpotifyButton, tooltip: 'SPOTIFY_IMPORT_TOOLTIP' },
  { source: 'deezer', Button: DeezerButton, tooltip: 'DEEZER_IMPORT_TOOLTIP' },
] as const;

function ImportSection({ playlistId, isOwn }: { playlistId: string; isOwn: boolean }) {
  const { t } = useTranslation('playlist');
  const isOffline = useIsOffline();
  const canCreate = useHasPermission('playlist:create');
  const { openImportForPlaylist } = usePlaylistImportLauncher();
  const isShown = !isOffline && canCreate && isOwn;
  // Must stay above the early return, because hooks have to run in the same order on each render.
  // Imports are therefore watched even while the section is hidden; isShown only keeps the dialog
  // from opening.
  const { job, explanation } = useImports(playlistId, isShown);
  if (!isShown) return null;
  return (
    <div className="import-buttons">
      {job && <PlaylistImportProgressModal {...explanation} />}
      {job ? (
        <PlaylistImportStatusBar job={job} />
      ) : (
        SOURCES.map(({ source, Button, tooltip }) => (
          <Tooltip key={source} title={t(tooltip)}>
            <Button
              size="small"
              className={`import-source-button is-over-colour import-source-${source}`}
              title={t(`${source}ImportModalTitle`)}
              onClick={() => void openImportForPlaylist(source, playlistId)}
            />
          </Tooltip>
        ))
      )}
    </div>
  );
}

/** Returns the running import, and the props of a dialog that explains the wait until the first tracks arrive. */
function useImports(playlistId: string, isShown: boolean) {
  const dispatch = useAppDispatch();
  // Waiting tracks count too, so the first arrival in either list ends the wait.
  const trackCount = useAppSelector(({ playlist }) => playlist.tracks.length + playlist.waitingTracks.length);
  const [job, setJob] = useState<PlaylistImportJob | null>(null);
  const [source, setSource] = useState<ImportSource>('spotify');
  // Number of tracks when the dialog opened; null while it is closed.
  const [countBefore, setCountBefore] = useState<number | null>(null);
  // Closes the dialog during rendering, without an effect. A dialog opened at 12 tracks closes at
  // 13, or as soon as there is no running job. The null check ends the repetition: after the reset
  // the condition is false.
  if (countBefore !== null && (trackCount > countBefore || !job)) setCountBefore(null);

  // As an effect event it sees the current job, track count and visibility, so the watcher needn't
  // restart when they change.
  const follow = useEffectEvent((running: PlaylistImportJob | null) => {
    // Opens the dialog only on the step from no job to a running one. Later reports of the same
    // job leave it closed if the user has dismissed it.
    if (running && !job && isShown) setCountBefore(trackCount);
    if (running) setSource(readImportSource(running.source));
    setJob(running);
  });
  // Reads countBefore when the job ends, not when the watcher started: not null means that the
  // dialog is still open.
  const finish = useEffectEvent((ended: PlaylistImportJob) =>
    dispatch(showImportedPlaylist(playlistId, ended, countBefore !== null)),
  );
  // What watchImportJobs returns serves as the cleanup of the effect.
  useEffect(
    () =>
      watchImportJobs(playlistId, {
        onJobs: jobs => follow(findActiveImportJob(jobs)),
        onProgress: () => void dispatch(refreshTracks(playlistId)),
        onDone: ended => finish(ended),
      }),
    [playlistId, dispatch],
  );
  return {
    job,
    explanation: { open: countBefore !== null, source, onClose: () => setCountBefore(null) },
  };
}

/** Shows the detailed result if the progress dialog is still open, and otherwise a short message. */
const showImportedPlaylist =
  (playlistId: string, job: PlaylistImportJob, isWaiting: boolean): AppThunk =>
  (dispatch, getState) => {
    const source = readImportSource(job.source);
    // A job may end without a result; the three counts are then undefined.
    const { internalTracks, externalTracks, total } = job.result ?? {};
    void dispatch(refreshTracks(playlistId));
    void dispatch(refreshPlaylist(playlistId));
    void sendPlaylistImportReviewInvite({ user: selectUser(getState()), job });
    if (isWaiting) {
      const result = { internalTracks, externalTracks, total, source, playlistId };
      dispatch(uiActions.openPlaylistImportResultModal(result));
      return;
    }
    const t = (key: string, options?: object) => i18next.t(key, { ns: 'playlist', ...options });
    // A missing total becomes NaN, which is not above 0, so matched is false and the filter below
    // drops it. With 3 of 4 tracks the toast has both texts, joined by a dot; without a total only
    // the first.
    const matched =
      Number(total) > 0 && t('playlistImportResultMatchedCount', { matched: internalTracks ?? 0, total });
    showSuccessToast([t(`${source}ImportDone`), matched].filter(Boolean).join(' · '));
  };
