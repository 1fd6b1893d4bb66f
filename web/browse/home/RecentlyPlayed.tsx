import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchRecentlyPlayed } from '../../core/home/homeOperations';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { reloadMissingZones } from '../../core/zones/zonesOperations';
import { useOrderOnHover } from '../../kit/lists/useOrderOnHover';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import type { MediaItem } from '../../media/mediaItem';
import { FailedRow, WaitingRow } from '../../library/rows/LibraryRow';
import { KIND_TEXTS } from '../searchItems';
import { selectRecentItems, selectRecentlyPlayedStatus, selectZoneId } from './homeStatus';

/** Stations, playlists and schedules that the zone has played in the last 7 days, if they are still in the library. */
export function RecentlyPlayed() {
  const { t } = useTranslation(['home', 'playlist']);
  const status = useAppSelector(selectRecentlyPlayedStatus);
  const { items, hoverProps } = useOrderOnHover(useAppSelector(selectRecentItems));
  const zoneId = useAppSelector(selectZoneId);
  // This row mixes stations, playlists and schedules, so each card names its kind.
  const getKind = useCallback(({ type }: MediaItem) => t(KIND_TEXTS[type]), [t]);
  const dispatch = useAppDispatch();

  const title = t('Recently played');
  if (items.length === 0 && status === 'waiting') return <WaitingRow title={title} />;
  if (status === 'failed') {
    const retry = () => {
      if (zoneId) void dispatch(fetchRecentlyPlayed({ force: true }));
      // Without a zone, only the zones are reloaded: as soon as there is one, `useHomeLoads` loads this row.
      else dispatch(reloadMissingZones());
    };
    return <FailedRow title={title} onRetry={retry} />;
  }
  return (
    items.length > 0 && (
      <div {...hoverProps}>
        <ExpandableItemList
          horizontalScroll
          disableHideTitle
          items={items}
          title={title}
          getDescription={getKind}
        />
      </div>
    )
  );
}
