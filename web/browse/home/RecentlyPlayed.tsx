import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { fetchRecentlyPlayed } from '../../core/home/homeOperations';
import { collectRecentlyPlayed, dismissalKey } from '../../core/home/recentlyPlayed';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { ExpandableItemList } from '../../kit/media/ExpandableItemList';
import type { MediaItem } from '../../kit/media/mediaItem';
import { FailedRow, WaitingRow } from '../../library/rows/LibraryRow';
import { selectRecentlyPlayedStatus } from './homeStatus';

/** What the zone played in the last days, as far as the library still has it. */
export function RecentlyPlayed() {
  const { t } = useTranslation(['home', 'playlist']);
  const status = useAppSelector(selectRecentlyPlayedStatus);
  const items = useRecentItems();
  const dispatch = useAppDispatch();

  const title = t('Recently played');
  if (items.length === 0 && status === 'waiting') return <WaitingRow title={title} />;
  if (status === 'failed') {
    return <FailedRow title={title} onRetry={() => dispatch(fetchRecentlyPlayed({ force: true }))} />;
  }
  const describe = (item: MediaItem) => {
    if (item.type === 'PLAYLIST') {
      const count = item.tracks.length;
      return count > 0 ? `${count} ${t(count === 1 ? 'song' : 'songs', { ns: 'playlist' })}` : '';
    }
    const kind = t(item.type === 'SCHEDULE' ? 'Schedule' : 'Station', { ns: 'playlist' });
    return ('description' in item && item.description) || kind;
  };
  // Kinds are mixed here, so names are always written out.
  return (
    items.length > 0 && (
      <ExpandableItemList
        horizontalScroll
        disableHideTitle
        items={items}
        title={title}
        getDescription={describe}
      />
    )
  );
}

function useRecentItems(): MediaItem[] {
  const { recentlyPlayed, dismissedRecentlyPlayed } = useAppSelector(state => state.home);
  const stations = useAppSelector(({ yourLibrary }) => yourLibrary.myStations);
  const playlists = useAppSelector(({ yourLibrary }) => yourLibrary.myPlaylists);
  const sharedPlaylists = useAppSelector(({ yourLibrary }) => yourLibrary.mySharedPlaylists);
  const schedules = useAppSelector(({ yourLibrary }) => yourLibrary.mySchedules);
  const zone = useAppSelector(({ zones }) => zones.currentZone ?? zones.zones[0]);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);

  return useMemo(() => {
    const library = { stations, playlists, sharedPlaylists, schedules };
    const events = collectRecentlyPlayed(recentlyPlayed, {
      dedupe: true,
      context: { zone, isBrandAdmin, library },
    });
    const held = new Map<string, MediaItem>(
      [...schedules, ...sharedPlaylists, ...playlists, ...stations].map(item => [item.id, item]),
    );
    return events
      .filter(({ type, media }) => !dismissedRecentlyPlayed.includes(dismissalKey({ type, id: media })))
      .flatMap(({ media }) => held.get(media) ?? []);
  }, [
    recentlyPlayed,
    dismissedRecentlyPlayed,
    stations,
    playlists,
    sharedPlaylists,
    schedules,
    zone,
    isBrandAdmin,
  ]);
}
