/*
 * Shows how much of a playlist was imported, from the result that an import has put in the store.
 * The counts are summarised once, and the heading, the bar and the list all use that summary.
 * Cancelling only closes the dialog, while the button also leads to the playlist if the user is
 * elsewhere.
 */
import { Modal } from 'antd';
import { useLayoutEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useMatch, useNavigate } from 'react-router';
import { pathTo, ROUTES } from '../../core/pages/routes';
import type { PlaylistImportResult } from '../../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { returnFocus } from '../../kit/screen/keepFocus';
import { ImportHeader } from './ImportHeader';
import { readImportSource } from './importJobs';
import { ImportProgressBar } from './ImportProgressBar';
import { summarizeImport } from './summarizeImport';
import './PlaylistImportResultModal.css';

export function PlaylistImportResultModal() {
  const isOpen = useAppSelector(({ ui }) => ui.playlistImportResultModalOpen);
  const result = useAppSelector(({ ui }) => ui.playlistImportResult);
  // Needs both the open flag and a result, so the inner component can rely on the result.
  return isOpen && result && <ImportResult result={result} />;
}

function ImportResult({ result }: { result: PlaylistImportResult }) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const { playlistId } = result;
  // Off the playlist pages there is no match, so the left side is undefined. A result without a
  // playlist id would then compare as equal; the Boolean check prevents that.
  const isOnItsPage = useMatch(ROUTES.PLAYLIST)?.params.playlistId === playlistId && Boolean(playlistId);
  const source = readImportSource(result.source);
  // A partial import differs only in the title, and the line for queued tracks appears only if
  // there are some.
  const { ready, queued, total, percent, isSuccess } = summarizeImport(result);
  useLayoutEffect(returnFocus, []);

  const close = () => dispatch(uiActions.closePlaylistImportResultModal());
  // Closes first, so the dialog doesn't stay open over the page it navigates to. On the playlist's
  // own page closing is enough.
  const leave = () => {
    close();
    if (playlistId && !isOnItsPage) void navigate(pathTo(ROUTES.PLAYLIST, playlistId));
  };
  return (
    <Modal
      open
      centered
      width={560}
      footer={null}
      onCancel={close}
      title={
        <ImportHeader
          source={source}
          title={t(isSuccess ? 'playlistImportResultSuccessTitle' : 'playlistImportResultPartialTitle')}
          subtitle={t('playlistImportResultMatchedCount', { matched: ready, total })}
        />
      }
    >
      <div className={`import-result import-source-${source}`}>
        <strong className="import-result-percent">{percent}%</strong>
        <ImportProgressBar percent={percent} label={`${percent}%`} />
        <ul className="import-result-counts">
          <li>{t('playlistImportResultStatusReady', { count: ready })}</li>
          {queued > 0 && (
            <li className="is-queued">{t('playlistImportResultStatusQueued', { count: queued })}</li>
          )}
        </ul>
        <p>{t('playlistImportResultLicensingExplanation')}</p>
        <BaseButton
          className="import-source-button"
          title={t(isOnItsPage ? 'playlistImportResultCloseCta' : 'playlistImportResultViewPlaylistCta')}
          onClick={leave}
        />
      </div>
    </Modal>
  );
}
