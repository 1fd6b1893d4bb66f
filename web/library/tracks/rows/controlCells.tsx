/*
 * Draws the cells with a row's buttons for liking, banning and further actions. Offline, both
 * cells stay in place but lose their buttons, so the columns don't shift. `Later` wraps the
 * buttons, which puts them off to a second step of rendering.
 */
import { memo } from 'react';
import { isExternalTrack } from '../../../core/tracks/trackRules';
import { Later } from '../../../kit/waiting/Later';
import { BanToggle } from '../../../playback/likeBan/BanToggle';
import { LikeToggle } from '../../../playback/likeBan/LikeToggle';
import { TrackActionsButton } from '../menus/TrackActionsButton';
import { SongCell } from './SongCell';
import { toMenuProps } from './songMenuProps';
import type { SongViewCellProps } from './songViewTypes';

export const SongViewAddToLiked = memo(function SongViewAddToLiked({
  song,
  width,
  isOffline,
  isUntouched,
  onLikeRefresh,
}: SongViewCellProps) {
  // Both toggles share these props. `onToggle` stays undefined if the list wants no notice, and
  // otherwise passes on the track's id.
  const toggle = {
    id: song.id,
    track: song,
    size: 18,
    isUntouched,
    onToggle: onLikeRefresh && (() => onLikeRefresh(song.id)),
  };
  return (
    <SongCell box="marks" width={width} className="song-marks">
      {!isOffline && !isExternalTrack(song) && (
        <Later>
          <LikeToggle {...toggle} />
          <BanToggle {...toggle} />
        </Later>
      )}
    </SongCell>
  );
});

/**
 * `toMenuProps` also feeds the menu around the row, so both get the same track, playlist and
 * selection.
 */
const ActionsButton = (row: SongViewCellProps) => (
  <TrackActionsButton
    {...toMenuProps(row)}
    label={`${row.t('More options for')} ${row.song.title}`}
    isUntouched={row.isUntouched}
  />
);

/** Opens the same menu as a right click on the row. */
export const SongViewActions = memo(function SongViewActions(row: SongViewCellProps) {
  return (
    <SongCell box="actions" width={row.width} className="song-actions">
      {!row.isOffline && (
        <Later>
          <ActionsButton {...row} />
        </Later>
      )}
    </SongCell>
  );
});
