/*
 * Edits who may play a playlist as a draft, and sends only the differences when the user saves.
 * While the dialog is open, the outer component loads the playlist and the locations together and
 * shows a skeleton, an error with a retry, or the panel. The panel mounts only once both have
 * arrived, so its state can start from the loaded record. That record stays unchanged as the
 * baseline against which saving compares the draft. Saving sends the visibility first and the
 * locations second, then shows a toast and closes.
 */
import { Button, Checkbox, Input, Modal, Switch } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useHasPermission } from '../../core/auth/permissions';
import { matches } from '../../core/comparable';
import { DEFAULT_USER_IMAGE } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { Playlist, ShareLocation } from '../../core/playlists/playlistTypes';
import { useLoad } from '../../core/requests/useLoad';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import type { SharePlaylistModalProps } from '../../kit/menus/registeredMenus';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import { withColon } from '../../texts/formats';
import { ShareLocationsSkeleton } from './ShareLocationsSkeleton';
import './SharePlaylistModal.css';

/** Chooses the locations that may play a playlist of the account. */
export function SharePlaylistModal({ isOpen, playlist, onClose }: SharePlaylistModalProps) {
  const { t } = useTranslation('playlist');
  const { nouns } = useLabelPreferences();
  // `loadShares` is a constant declared further down. It can be used here because this line runs
  // on render, after the whole module has been evaluated.
  const load = useLoad(isOpen ? playlist.id : null, loadShares);
  return (
    <Modal
      open={isOpen}
      centered
      width={520}
      footer={null}
      destroyOnHidden
      title={t('Share to {{locations}}', nouns)}
      onCancel={onClose}
    >
      <p className="share-name" title={playlist.name}>
        {playlist.name}
      </p>
      {load.status === 'answered' && <SharePanel {...load.answer} onClose={onClose} />}
      {load.status === 'failed' && <LoadError onRetry={load.retry} />}
      {load.status === 'waiting' && <ShareLocationsSkeleton t={t} />}
    </Modal>
  );
}

type Shares = { playlist: Playlist; locations: ShareLocation[] };

/** Reloads the playlist, because another user may have shared it meanwhile. */
const loadShares = async (playlistId: string): Promise<Shares> => {
  // Both requests start at once. If either fails, the whole load fails, so the panel never gets a
  // playlist without its locations.
  const [playlist, locations] = await Promise.all([
    playlistsApi.getPlaylist(playlistId),
    playlistsApi.getShareLocations(),
  ]);
  return { playlist, locations };
};

/**
 * The states below read the props only on the first render. New props would change the baseline
 * but not the draft, so another playlist needs a newly mounted panel.
 */
function SharePanel({ playlist, locations, onClose }: Shares & { onClose: () => void }) {
  const { t } = useTranslation(['playlist', 'errors', 'account', 'locations']);
  const { nouns } = useLabelPreferences();
  // Without this permission the switch isn't rendered, so `isShared` keeps its first value and
  // saving sends no change of visibility.
  const canPublish = useHasPermission('playlist:edit');
  // A playlist without `sharedWith` counts as shared with no location.
  const { id, sharedWith: before = [], visibility } = playlist;
  // Each visibility other than 'shared' counts as not shared. Saving compares in the same way, so
  // such a value is only overwritten if the switch ends in a different position.
  const [isShared, setIsShared] = useState(visibility === 'shared');
  // May hold ids that aren't among `locations`. They stay chosen, so saving doesn't remove them,
  // but the summary counts only listed locations: with a and x chosen and a and b listed, it shows
  // 1 of 2.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(() => new Set(before));
  const [search, setSearch] = useState('');
  const [isSaving, setIsSaving] = useState(false);
  const isMounted = useIsMounted();

  // The search only narrows what is listed. Chosen locations that it hides stay chosen and are
  // saved too.
  const found = locations.filter(({ location_name, email }) => matches(search, location_name, email));
  // Serves single checkboxes and both bulk buttons. It takes the ids out first and puts them back
  // if they are to be chosen: with a and b chosen, the ids b and c give a, b, c when selecting and
  // only a when deselecting. The set is always a new one, because React ignores a state that is
  // the same object.
  const choose = (ids: string[], isChosen: boolean) => {
    const others = [...chosen].filter(each => !ids.includes(each));
    setChosen(new Set(isChosen ? [...others, ...ids] : others));
  };
  // The bulk buttons get these ids, so during a search they change only the locations that match
  // it.
  const foundIds = found.map(location => location.id);

  const save = async () => {
    // If the playlist was shared with a and b, and b and c are chosen now, this adds c, the next
    // line removes a, and b isn't sent.
    const add = [...chosen].filter(each => !before.includes(each));
    const remove = before.filter(each => !chosen.has(each));
    setIsSaving(true);
    try {
      if (isShared !== (visibility === 'shared'))
        await playlistsApi.updatePlaylist(id, { visibility: isShared ? 'shared' : 'private' });
      // Runs only if the change of visibility succeeded or wasn't needed, since an error above
      // jumps to the catch block. Without changed locations, no request is sent.
      if (add.length + remove.length > 0) await playlistsApi.sharePlaylist(id, add, remove);
    } catch (error) {
      logError('Failed to share a playlist:', error);
      showErrorToast(t('failedToUpdatePlaylist', { ns: 'errors' }), 'playlist');
      // Leaves before the success toast. The panel stays open with the draft intact, so the user
      // can try again. After a success the buttons stay disabled instead, which prevents a second
      // save while the dialog closes.
      return setIsSaving(false);
    }
    // Shown even if the dialog is gone by now, because the changes have been saved all the same.
    showSuccessToast(t('playlistUpdatedSuccessfully', { ns: 'errors' }), 'playlist');
    // If the user has closed this dialog meanwhile, `onClose` would close the next one.
    if (isMounted.current) onClose();
  };

  return (
    <>
      {canPublish && (
        <label className="share-switch">
          {t('Allow this playlist to be shared with {{locations}}', nouns)}
          <Switch checked={isShared} disabled={isSaving} onChange={setIsShared} />
        </label>
      )}
      <fieldset disabled={!isShared || isSaving} className="share-choice">
        <p className="share-label">{withColon(t('Select locations to share with'))}</p>
        <Input
          allowClear
          prefix={<SearchIcon size={16} />}
          placeholder={t('Search locations...')}
          aria-label={t('Search locations...')}
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        <div className="share-summary">
          <strong>
            {t('{{selected}} of {{total}} {{zones}} selected', {
              ns: 'locations',
              selected: locations.filter(location => chosen.has(location.id)).length,
              total: locations.length,
              zones: nouns.locations,
            })}
          </strong>
          <button type="button" onClick={() => choose(foundIds, true)}>
            {t('Select All')}
          </button>
          <button type="button" onClick={() => choose(foundIds, false)}>
            {t('Deselect All')}
          </button>
        </div>
        <div className="share-locations">
          {found.map(location => (
            <Checkbox
              key={location.id}
              className="share-location"
              checked={chosen.has(location.id)}
              disabled={!isShared || isSaving}
              onChange={event => choose([location.id], event.target.checked)}
            >
              <LazyImage src={location.profilePicture} defaultSrc={DEFAULT_USER_IMAGE} alt="" />
              <span className="name-lines">
                <strong title={location.location_name}>{location.location_name}</strong>
                <span title={location.email}>{location.email}</span>
              </span>
            </Checkbox>
          ))}
          {found.length === 0 && (
            <p className="share-empty">
              {t(locations.length > 0 ? 'No locations match your search' : 'No locations found')}
            </p>
          )}
        </div>
      </fieldset>
      <div className="share-buttons">
        <Button onClick={onClose}>{t('Cancel')}</Button>
        <Button type="primary" loading={isSaving} disabled={isSaving} onClick={() => void save()}>
          {t('Save', { ns: 'account' })}
        </Button>
      </div>
    </>
  );
}
