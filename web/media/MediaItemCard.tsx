import { memo, type MouseEvent, type ReactElement, type ReactNode } from 'react';
import type { Track } from '../core/tracks/trackTypes';
import type { MediaContext } from '../core/zones/zoneTypes';
import type { MediaItem } from './mediaItem';
import { PlaylistCard } from './PlaylistCard';
import { PremadePlaylistCard } from './PremadePlaylistCard';
import { PremadeStationCard } from './PremadeStationCard';
import { ScheduleCard } from './ScheduleCard';
import { StationCard } from './StationCard';
import { TrackGridCard } from './TrackGridCard';

/** Options that lists pass to each of their cards. */
export type CardOptions = {
  zoneId?: string;
  getDescription?: (item: MediaItem) => string;
  getPrimaryAction?: (item: MediaItem) => ReactNode;
  hideContextMenu?: boolean;
  hideZoneStatus?: boolean;
  hideTitle?: boolean;
  openInNewTab?: boolean;
  /** For tracks: the playlist or station that they are played from. */
  mediaContext?: MediaContext;
  previewTracks?: boolean;
  preferAreaAsImageTitle?: boolean;
  preferSubBusinessTypeAsImageTitle?: boolean;
};

type MediaItemCardProps = CardOptions & {
  item: MediaItem;
  /** All items of the list. If `trackSongs` is undefined, the list's tracks are taken from here. */
  items?: readonly MediaItem[];
  /** All tracks of the list: a click on one also queues those after it. */
  trackSongs?: Track[];
  onClick?: (event: MouseEvent) => void;
};

/** Renders the card for the type of the item. */
export const MediaItemCard = memo(function MediaItemCard({
  item,
  items,
  trackSongs,
  onClick,
  ...options
}: MediaItemCardProps): ReactElement {
  const { getPrimaryAction, openInNewTab, mediaContext, previewTracks } = options;
  const { hideContextMenu, preferAreaAsImageTitle, preferSubBusinessTypeAsImageTitle } = options;
  const { zoneId, getDescription, hideZoneStatus, hideTitle } = options;
  const common = { zoneId, getDescription, hideZoneStatus, onClick };
  switch (item.type) {
    case 'TRACK': {
      const songs = trackSongs ?? findTracks(items);
      const index = songs.findIndex(({ id }) => id === item.id);
      return (
        <TrackGridCard
          item={item}
          index={index < 0 ? undefined : index}
          songs={mediaContext ? undefined : songs}
          mediaContext={mediaContext}
          previewTracks={previewTracks}
          onClick={onClick}
        />
      );
    }
    case 'STATION':
      return <StationCard item={item} {...common} />;
    case 'PREMADE-STATION':
      return (
        <PremadeStationCard
          item={item}
          onClick={onClick}
          getDescription={getDescription}
          primaryAction={getPrimaryAction?.(item)}
          hideContextMenu={hideContextMenu}
          openInNewTab={openInNewTab}
          preferAreaAsImageTitle={preferAreaAsImageTitle}
        />
      );
    case 'PLAYLIST':
      return <PlaylistCard item={item} hideTitle={hideTitle} {...common} />;
    case 'PREMADE_PLAYLIST':
      return (
        <PremadePlaylistCard
          item={item}
          zoneId={zoneId}
          onClick={onClick}
          getDescription={getDescription}
          hideTitle={hideTitle}
          preferSubBusinessTypeAsImageTitle={preferSubBusinessTypeAsImageTitle}
        />
      );
    case 'SCHEDULE':
      return <ScheduleCard item={item} {...common} />;
  }
});

const NO_TRACKS: Track[] = [];

/** Without tracks it always returns the same array: a new one would re-render every card. */
export function findTracks(items: readonly MediaItem[] = []): Track[] {
  const tracks = items.filter(item => item.type === 'TRACK');
  return tracks.length > 0 ? tracks : NO_TRACKS;
}
