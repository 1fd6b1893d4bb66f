import { memo, type MouseEvent } from 'react';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import type { PlayContext } from '../../playback/start/pressPlay';
import { ItemContextMenu, ItemMenuButton } from '../base/menus/itemMenus';
import { GridCard } from './GridCard';

type TrackGridCardProps = {
  item: Track;
  /** Place in `songs` or in the media. */
  index?: number;
  songs?: Track[];
  /** What the track is played from. */
  mediaContext?: MediaContext;
  /** Sounds for a moment, without changing what the zone plays. */
  previewTracks?: boolean;
  onClick?: (event: MouseEvent) => void;
};

const doNothing = () => {};

export const TrackGridCard = memo(function TrackGridCard({ item, onClick, ...list }: TrackGridCardProps) {
  return (
    <ItemContextMenu item={item}>
      <GridCard
        uri={item.id}
        title={item.title}
        image={item.coverImage}
        description={item.artistName}
        context={chooseContext(item, list)}
        contextButton={<ItemMenuButton item={item} />}
        onClick={onClick ?? doNothing}
      />
    </ItemContextMenu>
  );
});

export function chooseContext(
  track: Track,
  { index, songs = [], mediaContext, previewTracks }: Omit<TrackGridCardProps, 'item' | 'onClick'>,
): PlayContext {
  if (previewTracks) return { previewTrack: track };
  if (mediaContext && index !== undefined) return { mediaToPlay: mediaContext, index };
  if (songs.length > 0 && index !== undefined) return { songs, index };
  return { songs: [track] };
}
