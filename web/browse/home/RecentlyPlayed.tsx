import { useCallback, useMemo } from 'react';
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
  const { t } = useTranslation('home');
  const status = useAppSelector(selectRecentlyPlayedStatus);
  const items = useRecentItems();
  const getDescription = useKindDescription();
  const dispatch = useAppDispatch();

  const title = t('Recently played');
  if (items.length === 0 && status === 'waiting') return <WaitingRow title={title} />;
  if (status === 'failed') {
    return <FailedRow title={title} onRetry={() => dispatch(fetchRecentlyPlayed({ force: true }))} />;
  }
  return (
    items.length > 0 && (
      <ExpandableItemList
        horizontalScroll
        disableHideTitle
        items={items}
        title={title}
        getDescription={getDescription}
      />
    )
  );
}

/** Kinds are mixed here, so a card without a description names its own. */
function useKindDescription() {
  const { t } = useTranslation('playlist');
  return useCallback(
    (item: MediaItem) => {
      if (item.type === 'PLAYLIST') {
        const count = item.tracks.length;
        return count > 0 ? `${count} ${t(count === 1 ? 'song' : 'songs')}` : '';
      }
      const kind = t(item.type === 'SCHEDULE' ? 'Schedule' : 'Station');
      return ('description' in item && item.description) || kind;
    },
    [t],
  );
}

function useRecentItems(): MediaItem[] {
  const recentlyPlayed = useAppSelector(({ home }) => home.recentlyPlayed);
  const dismissedRecentlyPlayed = useAppSelector(({ home }) => home.dismissedRecentlyPlayed);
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
