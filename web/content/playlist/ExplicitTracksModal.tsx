/*
 * Opens a dialog when a playlist that plays explicit tracks contains some, and carries out the
 * user's choice. `ExplicitTracksPrompt` decides from the store and its own state whether to ask,
 * and `ExplicitTracksModal` runs the chosen action and keeps itself open until that has finished.
 * Both parts are needed for closing: the prompt's `isOpen` can turn false while the action is
 * still running.
 */
import { Modal } from 'antd';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast } from '../../core/toasts';
import { isExplicitTrack } from '../../core/tracks/trackRules';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { removeFromPlaylist } from '../../library/tracks/menus/trackOperations';
import { changeSetting } from './playlistSettings';
import './ExplicitTracksModal.css';

/**
 * Asks whether to allow, remove or skip explicit tracks, once per visit to a playlist that plays them. Render it only
 * for users who may decide that.
 */
export function ExplicitTracksPrompt({ playlist }: { playlist: Playlist }) {
  const tracks = useAppSelector(state => state.playlist.tracks);
  // Just an explicit `false` counts. A playlist without a value for this setting isn't asked
  // about.
  const playsAll = playlist.skipExplicit === false;
  // The dialog isn't rendered before it is needed: most playlists never show it.
  const [hasAsked, setHasAsked] = useState(false);
  // Also set when the dialog is closed without a choice. It lasts as long as this component, so
  // another playlist needs a new instance to be asked about.
  const [isAnswered, setIsAnswered] = useState(false);
  // Saves filtering the tracks of playlists that skip explicit ones. After the dialog has opened,
  // the ids are still collected even if the setting changes, because the dialog's text depends on
  // their number.
  const isConcerned = playsAll || hasAsked;
  const explicitIds = useMemo(
    () => (isConcerned ? tracks.filter(isExplicitTrack).map(({ id }) => id) : []),
    [isConcerned, tracks],
  );
  const isOpen = playsAll && !isAnswered && explicitIds.length > 0;
  // Setting state during rendering makes React render this component again at once, before its
  // children. The check of `hasAsked` keeps that from repeating endlessly.
  if (isOpen && !hasAsked) setHasAsked(true);
  // From the first opening on, the dialog stays mounted, so it can finish its action and close
  // properly.
  if (!hasAsked) return null;
  return (
    <ExplicitTracksModal
      open={isOpen}
      playlistId={playlist.id}
      explicitIds={explicitIds}
      onClose={() => setIsAnswered(true)}
    />
  );
}

type ExplicitTracksModalProps = {
  open: boolean;
  playlistId: string;
  explicitIds: string[];
  onClose: () => void;
};

function ExplicitTracksModal({ open, playlistId, explicitIds, onClose }: ExplicitTracksModalProps) {
  const { t } = useTranslation(['playlist', 'errors']);
  const dispatch = useAppDispatch();
  // The choice in progress, or null if the dialog is idle.
  const [action, setAction] = useState<'allow' | 'remove' | 'skip' | null>(null);

  // `work` has to resolve to false on failure, not reject: after a rejection, `action` would stay
  // set and lock the dialog. With false, the dialog remains open for another try.
  const act = async (chosen: typeof action, work: () => Promise<boolean>) => {
    setAction(chosen);
    // Calls `onClose` before `action` is reset. The other way round, the dialog could count as
    // open and idle for a moment.
    if (await work()) onClose();
    setAction(null);
  };
  const setSkipping = async (isSkipping: boolean) => {
    const isAccepted = await dispatch(changeSetting(playlistId, 'skipExplicit', isSkipping));
    // The message is shown here, and the result is passed on so that `act` knows whether to close.
    if (!isAccepted) showErrorToast(t('failedToUpdatePlaylist', { ns: 'errors' }));
    return isAccepted;
  };
  const remove = () =>
    dispatch(removeFromPlaylist(playlistId, explicitIds, 'Removed explicit tracks from playlist'));

  // While 'remove' is running, its button shows the spinner and the other two are just disabled.
  const state = (own: typeof action) => ({ loading: action === own, disabled: action !== null });
  return (
    <Modal
      // Stays open until the service has responded. `open` is false earlier, because the page shows the change at once.
      open={open || action !== null}
      centered
      width={520}
      zIndex={3000} // the value of `--z-urgent`
      footer={null}
      mask={{ closable: false }}
      closable={action === null}
      keyboard={action === null}
      destroyOnHidden
      title={t('Explicit tracks')}
      onCancel={onClose}
    >
      <div className="explicit-tracks">
        <strong>
          {explicitIds.length === 1
            ? t('You have an explicit track in this playlist')
            : t('You have several explicit tracks in this playlist')}
        </strong>
        <p>{t('explicitTracksModalBody')}</p>
        <p>{t('explicitTracksModalChoicesWithSkip')}</p>
        <BaseButton
          title={t('Allow explicit tracks to play')}
          {...state('allow')}
          onClick={() => void act('allow', () => setSkipping(false))}
        />
        <BaseButton
          title={t('Remove all explicit tracks from this playlist')}
          {...state('remove')}
          onClick={() => void act('remove', remove)}
        />
        <WhiteButton
          title={t('Skip explicit tracks when playing this playlist')}
          {...state('skip')}
          onClick={() => void act('skip', () => setSkipping(true))}
        />
      </div>
    </Modal>
  );
}
