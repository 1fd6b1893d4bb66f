import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchRecentlyPlayed } from '../../core/home/homeOperations';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { renewMissingZones } from '../../core/zones/zonesOperations';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import type { MediaItem } from '../../media/mediaItem';
import { FailedRow, WaitingRow } from '../../library/rows/LibraryRow';
import { formatSongs } from '../../texts/formats';
import { selectRecentItems, selectRecentlyPlayedStatus, selectZoneId } from './homeStatus';

/** What the zone played in the last days, as far as the library still has it. */
export function RecentlyPlayed() {
  const { t } = useTranslation('home');
  const status = useAppSelector(selectRecentlyPlayedStatus);
  const items = useAppSelector(selectRecentItems);
  const zoneId = useAppSelector(selectZoneId);
  const getDescription = useKindDescription();
  const dispatch = useAppDispatch();

  const title = t('Recently played');
  if (items.length === 0 && status === 'waiting') return <WaitingRow title={title} />;
  if (status === 'failed') {
    const retry = () => {
      if (zoneId) void dispatch(fetchRecentlyPlayed({ force: true }));
      // The page asks for what was played once there is a zone.
      else dispatch(renewMissingZones());
    };
    return <FailedRow title={title} onRetry={retry} />;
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
        return count > 0 ? formatSongs(count) : '';
      }
      const kind = t(item.type === 'SCHEDULE' ? 'Schedule' : 'Station');
      return ('description' in item && item.description) || kind;
    },
    [t],
  );
}
