/*
 * Asks for a link, and for a name if there is no target playlist yet, and has the service import
 * the tracks. A submit creates the playlist if needed, sends the link, and then either announces a
 * background job or opens the result dialog. Only after that does the dialog close and refresh the
 * target. Failures leave it open with the id of the created playlist, so the next submit skips the
 * creation.
 */
import { Form, Input, Modal } from 'antd';
import { useLayoutEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { fetchMyPlaylists } from '../../core/library/libraryOperations';
import { logError } from '../../core/log';
import { pathTo, ROUTES } from '../../core/pages/routes';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refreshPlaylist, refreshTracks } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { ImportSource, PlaylistImportAnswer } from '../../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { WarningIcon } from '../../kit/icons/signIcons';
import { returnFocus } from '../../kit/screen/keepFocus';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import { ImportHeader } from './ImportHeader';
import { announceImportJob, readImportSource } from './importJobs';
import { findLinkFault, readRefusal } from './importLinks';
import { PlaylistImportTips } from './PlaylistImportTips';
import './PlaylistImportModal.css';

/** Imports a playlist from Spotify or Deezer into a new playlist, or into the one that the dialog was opened for. */
export function PlaylistImportModal() {
  const isOpen = useAppSelector(({ ui }) => ui.playlistImportModalOpen);
  const playlistId = useAppSelector(({ ui }) => ui.playlistImportPlaylistId);
  const source = useAppSelector(({ ui }) => ui.playlistImportSource);
  // The dialog is mounted only while open, so each opening starts without a created playlist or
  // earlier validation faults.
  return isOpen && <ImportDialog givenId={playlistId} source={readImportSource(source)} />;
}

type ImportFields = { playlistName: string; playlistUrl: string };

/** Props for text fields without autocomplete, spell checking and password managers. */
const PLAIN_TEXT = {
  size: 'large',
  autoComplete: 'off',
  autoCorrect: 'off',
  spellCheck: false,
  'data-1p-ignore': true,
  'data-lpignore': 'true',
} as const;

/**
 * An answer without any of the three counts is also taken for a background job. So { jobId: 'j1' }
 * is one, and { internalTracks: 3, total: 4 } is a finished import.
 */
const isBackgroundJob = (answer: PlaylistImportAnswer) =>
  'job' in answer ||
  'jobId' in answer ||
  !('internalTracks' in answer || 'externalTracks' in answer || 'total' in answer);

const importInto = (playlistId: string, link: string) =>
  editPlaylist(playlistId, () => playlistsApi.importPlaylist(link, playlistId));

function ImportDialog({ givenId, source }: { givenId: string | null; source: ImportSource }) {
  const { t } = useTranslation(['playlist', 'navbar']);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  // The playlist that a failed import has created: a retry imports into it.
  const [createdId, setCreatedId] = useState<string | null>(null);
  const [isImporting, setIsImporting] = useState(false);
  const [hasFaults, setHasFaults] = useState(false);
  // Once this is set, the name field disappears and the title speaks of an existing playlist, also
  // after a failed import into a new one.
  const targetId = givenId ?? createdId;
  useLayoutEffect(returnFocus, []);

  // If the user closes the dialog during the import, they stay on their page.
  const isMounted = useIsMounted();

  // The default is the target of the current render. A submit that has just created a playlist
  // must pass the id itself, since its targetId is still null.
  const close = (id = targetId) => {
    dispatch(uiActions.closePlaylistImportModal());
    // Cancelled before any playlist existed: there is nothing to refresh.
    if (!id) return;
    void dispatch(refreshTracks(id));
    void dispatch(refreshPlaylist(id));
  };

  // Opens a separate error dialog on top, so the form below keeps its fields for another attempt.
  // Tips appear only if a source is passed for them.
  const showFailure = (message: string, tipsFor?: ImportSource, title = t('importFailedTitle')) =>
    Modal.error({
      centered: true,
      width: 520,
      icon: <WarningIcon className="import-failed-icon" />,
      title,
      content: (
        <>
          {message}
          {tipsFor && <PlaylistImportTips source={tipsFor} />}
        </>
      ),
    });

  // The order matters: a curated playlist has its own title and tips, and other recognised faults
  // have a text per source. Only errors without a fault are logged, and they are told apart by
  // whether a playlist existed.
  const explain = (error: unknown, hasTarget: boolean) => {
    const { fault, message } = readRefusal(error);
    if (fault === 'curated') {
      const title = t('spotifyImportCuratedPlaylistTitle');
      return showFailure(message || t('spotifyImportCuratedPlaylistMessage'), 'spotify', title);
    }
    // The fault is the second half of a translation key that begins with the source.
    if (fault) return showFailure(t(`${source}${fault}`));
    // No target means that the creation itself failed, because the id is set only after it
    // succeeds. The message then speaks of the playlist, not of the import.
    if (!hasTarget) {
      logError('Failed to create playlist for import', error);
      return showErrorToast(t('Playlist creation failed', { ns: 'navbar' }));
    }
    logError('ERROR to import playlist', error);
    return showFailure(t('importFailedMessage'), source);
  };

  const createTarget = async (name: string) => {
    const { id } = await playlistsApi.createPlaylist(name.trim());
    // Stored before the import starts, so that a failed import still leaves the id for the retry.
    setCreatedId(id);
    showSuccessToast(t('Playlist created', { ns: 'navbar' }));
    return id;
  };

  /** The service imports either in the background or before it responds. */
  const showOutcome = (answer: PlaylistImportAnswer, playlistId: string) => {
    // The counts aren't known yet, so no result dialog opens; listeners on the window learn which
    // playlist to look at.
    if (isBackgroundJob(answer)) return announceImportJob(playlistId);
    const { internalTracks, externalTracks, total } = answer;
    void dispatch(refreshPlaylist(playlistId));
    void dispatch(fetchMyPlaylists());
    dispatch(
      uiActions.openPlaylistImportResultModal({ internalTracks, externalTracks, total, source, playlistId }),
    );
  };

  const submit = async ({ playlistName, playlistUrl }: ImportFields) => {
    setIsImporting(true);
    // A local copy, because setCreatedId doesn't change targetId within this run. The import, the
    // closing and the error handling all need the new id.
    let id = targetId;
    try {
      // Creates a playlist only if there is no target. If this throws, id stays null, which the
      // catch block passes on.
      id ??= await createTarget(playlistName);
      const answer = await importInto(id, playlistUrl);
      // An empty answer goes the way of a failed import instead of being read as a background job.
      if (!answer) throw new Error('The service gave no outcome');
      // Comes before the check below, so the outcome is announced or shown even if the user has
      // closed the dialog meanwhile.
      showOutcome(answer, id);
      if (!isMounted.current) return;
      close(id);
      if (!targetId) void navigate(pathTo(ROUTES.PLAYLIST, id));
    } catch (error) {
      // Also reached after the user has closed the dialog: a failure is still reported.
      explain(error, id !== null);
    }
    // Enables the form again after a failure.
    setIsImporting(false);
  };

  return (
    <Modal
      open
      centered
      width={560}
      footer={null}
      onCancel={() => close()}
      title={
        <ImportHeader
          source={source}
          title={t(targetId ? `${source}ImportTitleExisting` : `${source}ImportModalTitle`)}
          subtitle={t(`${source}ImportScreenDescription`)}
        />
      }
    >
      <Form
        className={`import-form import-source-${source}`}
        layout="vertical"
        requiredMark={false}
        disabled={isImporting}
        // No errors while the user types, until the first submit has failed.
        validateTrigger={hasFaults ? 'onChange' : 'onSubmit'}
        onFinishFailed={() => setHasFaults(true)}
        onFinish={(fields: ImportFields) => void submit(fields)}
      >
        {!targetId && (
          <Form.Item
            name="playlistName"
            label={t('playlistNameFieldLabel')}
            rules={[{ required: true, whitespace: true, message: t('playlistNameRequired') }]}
          >
            <Input
              {...PLAIN_TEXT}
              autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the dialog is there to be filled in
              placeholder={t(`${source}ImportNamePlaceholder`)}
            />
          </Form.Item>
        )}
        <Form.Item
          name="playlistUrl"
          label={t(`${source}PlaylistUrlLabel`)}
          rules={[
            {
              // An untouched field has no value, hence the default. The fault is a translation
              // key, and the text of the thrown error appears under the field.
              async validator(_, link = '') {
                const fault = findLinkFault(source, link);
                if (fault) throw new Error(t(fault));
              },
            },
          ]}
        >
          <Input
            {...PLAIN_TEXT}
            autoFocus={Boolean(givenId)} // oxlint-disable-line jsx-a11y/no-autofocus -- the only field in this case
            placeholder={t(`${source}UrlPlaceholder`)}
          />
        </Form.Item>
        {source === 'spotify' && <PlaylistImportTips source={source} />}
        <BaseButton
          className="import-source-button"
          type="submit"
          disabled={isImporting}
          title={t(isImporting ? 'importingButton' : 'importButton')}
        />
      </Form>
    </Modal>
  );
}
