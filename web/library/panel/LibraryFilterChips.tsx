/*
 * Offers the library panel's filters as chips and stores the chosen one in `yourLibrary.filter`. A
 * filter is offered only if it would have something to show, judged by the counts in the store and
 * by the downloaded copies. The chips are derived anew on each render, so they follow the store,
 * the network state and the manifests.
 */
import { useTranslation } from 'react-i18next';
import { selectUserId } from '../../core/auth/authSelectors';
import {
  selectMyPlaylistsCount,
  selectMySchedulesCount,
  selectMyStationsCount,
} from '../../core/library/librarySelectors';
import type { LibraryFilter } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { Chip } from '../../kit/chips/Chip';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import { useOfflineManifests } from '../offline/useOfflineManifests';
import { readDownloadedItems } from '../offline/downloadedItems';

/** While a filter is active, only its chip is shown, and a button that clears it. */
export function LibraryFilterChips() {
  const { t } = useTranslation('home');
  const isOffline = useIsOffline();
  const dispatch = useAppDispatch();
  const filter = useAppSelector(({ yourLibrary }) => yourLibrary.filter);
  const userId = useAppSelector(selectUserId);
  const hasStations = useAppSelector(selectMyStationsCount) > 0;
  const hasPlaylists = useAppSelector(selectMyPlaylistsCount) > 0;
  const hasSchedules = useAppSelector(selectMySchedulesCount) > 0;
  const known = useOfflineManifests('Failed to load offline content');
  // Manifests that are not there yet or failed to load count as no downloads. The chips that rest
  // on the store's counts still appear.
  const downloaded = known && !known.hasFailed ? readDownloadedItems(known.manifests, userId) : [];

  // Copies count for these two types only while offline. A user without playlists in the store but
  // with a downloaded one sees the playlists chip offline, and not online.
  const isOnDisk = (type: 'STATION' | 'PLAYLIST') => isOffline && downloaded.some(item => item.type === type);
  const offered: Partial<Record<LibraryFilter, boolean>> = {
    PLAYLISTS: hasPlaylists || isOnDisk('PLAYLIST'),
    STATIONS: hasStations || isOnDisk('STATION'),
    SCHEDULES: hasSchedules,
    DOWNLOADED: downloaded.length > 0,
  };
  // The order of this array is the order of the chips. With the filter `STATIONS`, at most the
  // stations chip passes.
  const choices = (['PLAYLISTS', 'STATIONS', 'SCHEDULES', 'DOWNLOADED'] as const).filter(
    choice => offered[choice] && (filter === 'ALL' || filter === choice),
  );
  const choose = (choice: LibraryFilter) => () => dispatch(yourLibraryActions.setFilter({ filter: choice }));

  // With an active filter the clear button must render even if no chip is offered, for example
  // after the last download is gone. Otherwise the user couldn't get back to the whole list.
  if (filter === 'ALL' && choices.length === 0) return null;
  return (
    <div className="library-panel-chips">
      {filter !== 'ALL' && (
        <Chip
          size="compact"
          text={
            <>
              <CloseIcon size={14} />
              <span style={VISUALLY_HIDDEN_STYLE}>{t('ALL')}</span>
            </>
          }
          tooltip={t('ALL')}
          onClick={choose('ALL')}
        />
      )}
      {choices.map(choice => (
        <Chip
          key={choice}
          size="compact"
          text={t(choice)}
          active={filter === choice}
          ariaPressed={filter === choice}
          onClick={choose(choice)}
        />
      ))}
    </div>
  );
}
