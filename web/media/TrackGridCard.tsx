/*
 * Draws a track as a grid card whose click plays the track and opens no page. The props that
 * describe where the track stands go to chooseContext, and its result serves both the card and the
 * dispatched pressPlay action. The same context menu opens from the whole card and from its
 * button.
 */
import { memo, type MouseEvent } from 'react';
import { DEFAULT_COVER_IMAGE } from '../core/config';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import type { Track } from '../core/tracks/trackTypes';
import type { MediaContext } from '../core/zones/zoneTypes';
import { pressPlay, type PlayContext } from '../playback/start/pressPlay';
import { ItemContextMenu, ItemMenuButton } from '../kit/menus/itemMenus';
import { selectIsCurrent } from './currentItem';
import { GridCard } from './GridCard';

type TrackGridCardProps = {
  item: Track;
  /** Index in `songs` or in `mediaContext`. */
  index?: number;
  songs?: Track[];
  /** The playlist or station that the track is played from. */
  mediaContext?: MediaContext;
  /** Plays only a preview, which doesn't change what the zone plays. */
  previewTracks?: boolean;
  /** Called on a click, instead of playing the track. */
  onClick?: (event: MouseEvent) => void;
};

export const TrackGridCard = memo(function TrackGridCard({ item, onClick, ...list }: TrackGridCardProps) {
  const isCurrent = useAppSelector(state => selectIsCurrent(state, item.id));
  const dispatch = useAppDispatch();
  const context = chooseContext(item, list);
  // The fallback cover is only for the play action. GridCard gets the track's own cover, even if
  // it is empty.
  const press = { context, isCurrent, image: item.coverImage || DEFAULT_COVER_IMAGE, mediaName: item.title };
  return (
    <ItemContextMenu item={item}>
      <GridCard
        uri={item.id}
        title={item.title}
        image={item.coverImage}
        description={item.artistName}
        context={context}
        contextButton={<ItemMenuButton item={item} />}
        onClick={onClick ?? (() => void dispatch(pressPlay(press)))}
      />
    </ItemContextMenu>
  );
});

/**
 * The order of the checks is the priority: preview, then playlist or station, then list, then the
 * track alone.
 */
export function chooseContext(
  track: Track,
  { index, songs = [], mediaContext, previewTracks }: Omit<TrackGridCardProps, 'item' | 'onClick'>,
): PlayContext {
  if (previewTracks) return { previewTrack: track };
  // Index 0 is valid, so the check is for undefined and not for a falsy value.
  if (mediaContext && index !== undefined) return { mediaToPlay: mediaContext, track, index };
  if (songs.length > 0 && index !== undefined) return { songs, index };
  // Also reached when `songs` or `mediaContext` comes without an index, since the position of the
  // track is then unknown.
  return { songs: [track], index: 0 };
}
