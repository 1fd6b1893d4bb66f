/*
 * Offers two dialogs that carry a playlist to the accounts of clients: one creates copies, the
 * other updates existing ones. Both let the user pick from a `PickDialog` and send the choice
 * through `report`, which shows the result as a toast. A successful duplication reloads the
 * syncable playlists, the list from which the sync dialog takes its items.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { nameAccount } from '../../core/auth/userRules';
import { fetchSyncablePlaylists } from '../../core/library/libraryOperations';
import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import type { ResellerClient } from '../../core/users/userTypes';
import { UserIcon } from '../../kit/icons/navigationIcons';
import { CompanyIcon } from '../../kit/icons/packageIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { formatSongs } from '../../texts/formats';
import { PickDialog } from './PickDialog';

type ClientDialogProps = { playlistId: string; onClose: () => void };

/** Some clients have no id, and several can have the same e-mail address. */
const toKey = ({ _id, email }: ResellerClient, at: number) => `${_id ?? email}#${at}`;

/** Copies a playlist to the accounts of clients. */
export function DuplicateDialog({ playlistId, onClose }: ClientDialogProps) {
  const { t } = useTranslation('playlist');
  const clients = useAppSelector(({ users }) => users.users);
  const [picked, setPicked] = useState<string[]>([]);
  const dispatch = useAppDispatch();

  const duplicate = async () => {
    // The keys contain the position, so they must be built from `clients` in the same order as the
    // items below. An empty id becomes `undefined` and is filtered out in the next step.
    const idsByKey = new Map(clients.map((client, at) => [toKey(client, at), client._id || undefined]));
    // Two entries with the same id, such as `x#0` and `x#3`, end up as one id, so that account is
    // sent only once.
    const ids = new Set(picked.map(key => idsByKey.get(key)).filter(id => id !== undefined));
    // None of the selected clients has an account to copy to.
    if (ids.size === 0) return true;
    const isDone = await report(
      playlistsApi.duplicatePlaylist({ sourcePlaylistId: playlistId, impersonatableUserIds: [...ids] }),
      t('Playlist duplicated'),
      t('Failed to duplicate playlist'),
    );
    // The new copies can now be synced.
    if (isDone) void dispatch(fetchSyncablePlaylists());
    return isDone;
  };
  return (
    <PickDialog
      title={t('Duplicate to brand-admins')}
      okText={t('Duplicate')}
      items={clients.map((client, at) => {
        return {
          key: toKey(client, at),
          picture: client.company_name ? <CompanyIcon /> : <UserIcon />,
          name: nameAccount(client),
          detail: client.email,
        };
      })}
      picked={picked}
      onPick={setPicked}
      onOk={duplicate}
      onClose={onClose}
    />
  );
}

/**
 * Waits for a request that is already running and never passes its error on: a failure is logged,
 * shown and returned as `false`.
 */
async function report(request: Promise<unknown>, success: string, failure: string): Promise<boolean> {
  try {
    await request;
  } catch (error) {
    logError('Failed to change playlists of clients:', error);
    showErrorToast(failure, 'playlist');
    return false;
  }
  // Outside the `try`, so that an error while showing the toast is not reported as a failed
  // request.
  showSuccessToast(success, 'playlist');
  return true;
}

/** The last selection for each playlist, because users sync the same copies again and again. */
const lastPicked = new Map<string, string[]>();

/** Updates copies of a playlist in the accounts of clients. */
export function SyncDialog({ playlistId, onClose }: ClientDialogProps) {
  const { t } = useTranslation('playlist');
  const copies = useAppSelector(({ yourLibrary }) => yourLibrary.syncablePlaylists);
  // The remembered selection is read only when the dialog mounts; afterwards the state leads.
  const [picked, setPicked] = useState(lastPicked.get(playlistId) ?? []);
  // A copy may have been deleted since the last time.
  const known = picked.filter(id => copies.some(copy => copy.id === id));
  // The list and the request both use `known`, so the ids of deleted copies are neither shown nor
  // sent, even if they are still remembered.
  return (
    <PickDialog
      title={t('Sync to')}
      okText={t('Sync')}
      hint={
        copies.length > 0 ? (
          <p className="pick-list-hint">{t('Sync hint')}</p>
        ) : (
          <EmptyState icon={<CompanyIcon size={48} />} title={t('No syncable playlists found')} />
        )
      }
      items={copies.map(({ id, name, coverImage, ownerName, tracksCount }) => ({
        key: id,
        picture: <LazyImage src={coverImage} alt="" />,
        name,
        detail: `${ownerName} • ${formatSongs(tracksCount)}`,
      }))}
      picked={known}
      onPick={ids => {
        // The map keeps the choice after the dialog closes, even without a sync, but does not
        // cause a render. The state does that.
        lastPicked.set(playlistId, ids);
        setPicked(ids);
      }}
      onOk={() =>
        report(
          playlistsApi.syncPlaylist({ sourcePlaylistId: playlistId, targetsourcePlaylistIds: known }),
          t('Playlist synced'),
          t('Failed to sync playlist'),
        )
      }
      onClose={onClose}
    />
  );
}
