/*
 * Shows in how many zones a playlist is available and, for users who may edit zones, opens a modal
 * about the missing ones. One hook call supplies both the counts on the chip and the zones for the
 * modal, so the two agree. The modal gets its data through the store.
 */
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { isGranted } from '../../core/auth/permissions';
import { DEFAULT_PLAYLIST_COVER_IMAGE } from '../../core/config';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { missingZonesModalActions } from '../../core/modals/missingZonesModalSlice';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useZoneAvailability, ZoneAvailabilityChip } from '../../playback/playTo/zoneAvailability';

/** In which zones the playlist may play; whoever looks after zones can change that. */
export function PlaylistZones({ playlist }: { playlist: Playlist | PremadePlaylist }) {
  const dispatch = useAppDispatch();
  const { zoneLabelPlural } = useLabelPreferences();
  const { missingZones, isAllZones, count, total } = useZoneAvailability(playlist.id, 'playlist');
  // Either condition is enough, so a brand admin doesn't need the 'zone:edit' permission. For
  // anyone else the chip gets no click handler.
  const canEditZones = useAppSelector(
    state => selectIsBrandAdmin(state) || isGranted(state.auth.user, 'zone:edit'),
  );
  const showMissing = () =>
    dispatch(
      missingZonesModalActions.open({
        objectId: playlist.id,
        objectName: playlist.name,
        coverImage: playlist.coverImage || DEFAULT_PLAYLIST_COVER_IMAGE,
        type: 'playlist',
        missingZones,
      }),
    );
  return (
    <ZoneAvailabilityChip
      isAllZones={isAllZones}
      count={count}
      total={total}
      zoneLabelPlural={zoneLabelPlural}
      onClick={canEditZones ? showMissing : undefined}
    />
  );
}
