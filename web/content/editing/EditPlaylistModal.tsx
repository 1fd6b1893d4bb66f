/*
 * Edits a playlist's details, playback settings, visibility and cover in the shared dialog. The
 * playlist in the store decides whether the editor is open, and closing sets it to null. Name and
 * description live in the dialog's form, the other settings in local state, and saving merges
 * both, sends what differs from the last saved values, and then handles the cover.
 */
import { Switch } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { isDefaultCoverImage } from '../../core/config';
import { logError } from '../../core/log';
import { editPlaylistModalActions } from '../../core/modals/editPlaylistModalSlice';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { hasEdits, pickEdits } from '../../core/requests/edits';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { Tooltip } from '../../kit/hints/Tooltip';
import { visibilityTexts } from '../../media/visibilityTexts';
import { reloadQueueOf } from '../../playback/queue/refillQueue';
import { CoverField, saveCover, type CoverChange } from './CoverField';
import { EditDialog, type ItemDetails } from './EditDialog';
import { canOverridePlaylistExplicit } from '../../core/tracks/trackRules';

export function EditPlaylistModal() {
  const playlist = useAppSelector(state => state.editPlaylistModal.playlist);
  // The key gives another playlist a fresh editor. Without it, the switches and a chosen cover
  // would carry over from the previous one.
  return playlist && <PlaylistEditor key={playlist.id} playlist={playlist} />;
}

/**
 * A missing `skipExplicit` counts as true. The switch then shows as on, and saving without
 * touching it sends nothing for it.
 */
const readFields = ({ name, description, shuffle, skipExplicit = true, visibility }: Playlist) => ({
  name,
  description,
  shuffle,
  skipExplicit,
  visibility,
});

function PlaylistEditor({ playlist }: { playlist: Playlist }) {
  const { t } = useTranslation(['playlist', 'errors']);
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const canOverrideExplicit = useAppSelector(({ auth }) => canOverridePlaylistExplicit(auth.user));
  const [cover, setCover] = useState<CoverChange>(null);
  // The saved values: if only the cover fails, the next save must not send the other fields again.
  const [before, setBefore] = useState(() => readFields(playlist));
  // These settings are no named form items, so the form does not include them in `details`, and
  // `save` reads them from here.
  const [shuffle, setShuffle] = useState(before.shuffle);
  const [skipExplicit, setSkipExplicit] = useState(before.skipExplicit);
  const [visibility, setVisibility] = useState(before.visibility);
  const { id } = playlist;

  // Resolves to false on failure, which keeps the dialog open with the user's input for another
  // try.
  const save = async (details: ItemDetails) => {
    // Compared with the last saved value: after a failed cover upload, a second save sees no
    // shuffle change and does not reload the queue again.
    const isShuffleChanged = shuffle !== before.shuffle;
    // A newly shuffled playlist starts at its first track.
    const position = isShuffleChanged && shuffle ? { index: 0 } : {};
    try {
      const edited = { ...details, shuffle, skipExplicit, visibility };
      // Turning shuffle on for a renamed playlist gives the new `name`, `shuffle: true` and
      // `index: 0`. Turning it off adds no index, so the position stays.
      const changes = { ...pickEdits(before, edited), ...position };
      // `index` needs no check of its own, since it is present just when `shuffle` differs too.
      if (hasEdits(before, edited)) await playlistsApi.updatePlaylist(id, changes);
      // Must come after the update and before the cover. If the update throws, this is skipped and
      // the next save sends the fields again.
      setBefore(edited);
      // If this playlist is playing, the next track follows the new order.
      if (isShuffleChanged) dispatch(reloadQueueOf(id));
      // With `cover` null, neither request is made.
      await saveCover(cover, {
        upload: file => playlistsApi.updatePlaylistCover(id, file),
        remove: () => playlistsApi.deletePlaylistCover(id),
      });
    } catch (error) {
      logError('Failed to save a playlist:', error);
      showErrorToast(t('failedToUpdatePlaylist', { ns: 'errors' }), 'playlist');
      return false;
    }
    showSuccessToast(t('playlistUpdatedSuccessfully', { ns: 'errors' }), 'playlist');
    return true;
  };

  return (
    <EditDialog
      item={playlist}
      renderCover={isSaving => (
        <CoverField
          image={playlist.coverImage}
          hasCustomCover={!isDefaultCoverImage(playlist.coverImage)}
          accept="image/jpeg,image/png"
          change={cover}
          onChange={setCover}
          disabled={isSaving}
        />
      )}
      onSave={save}
      onClose={() => dispatch(editPlaylistModalActions.setPlaylist({ playlist: null }))}
    >
      <label>
        {t('Shuffle')}
        <Switch size="small" checked={shuffle} onChange={setShuffle} />
      </label>
      {canOverrideExplicit && (
        <label>
          {t('Skip Explicit')}
          <Switch size="small" checked={skipExplicit} onChange={setSkipExplicit} />
        </label>
      )}
      {isBrandAdmin && (
        <Tooltip title={t(visibilityTexts(visibility).note)}>
          <label>
            {t(visibilityTexts(visibility).name)}
            <Switch
              size="small"
              checked={visibility === 'shared'}
              onChange={checked => setVisibility(checked ? 'shared' : 'private')}
            />
          </label>
        </Tooltip>
      )}
    </EditDialog>
  );
}
