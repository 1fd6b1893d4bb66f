import { memo } from 'react';
import { isExternalTrack } from '../../../core/search/searchRules';
import { BanToggle } from '../../../playback/likeBan/BanToggle';
import { LikeToggle } from '../../../playback/likeBan/LikeToggle';
import { SongCell } from './SongCell';
import type { SongViewCellProps } from './songViewTypes';

export const SongViewAddToLiked = memo(function SongViewAddToLiked({
  song,
  width,
  isOffline,
  onLikeRefresh,
}: SongViewCellProps) {
  const toggle = { id: song.id, size: 18, onToggle: onLikeRefresh && (() => onLikeRefresh(song.id)) };
  return (
    <SongCell box="marks" width={width} className="song-marks">
      {!isOffline && !isExternalTrack(song) && (
        <>
          <LikeToggle {...toggle} />
          <BanToggle {...toggle} />
        </>
      )}
    </SongCell>
  );
});

export const SongViewActions = memo(function SongViewActions({ width }: SongViewCellProps) {
  return <SongCell box="actions" width={width} className="song-actions" />;
});
