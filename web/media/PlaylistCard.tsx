/*
 * Draws a playlist as a media card and opens its page on a click, unless the caller passes its own
 * click handler. The card reads the zone status, the offline state and the brand admin flag
 * through hooks and hands them to MediaCard as badges. A description from the caller comes before
 * the one that useDescription builds. The visibility chip holds the state of its share dialog
 * itself, so the card keeps no state of its own.
 */
import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../core/auth/authSelectors';
import { requirePermission } from '../core/auth/permissions';
import { useIsItemDownloaded } from '../core/offline';
import { isMarkedTracks, playlistPath } from '../core/pages/routes';
import type { Playlist } from '../core/playlists/playlistTypes';
import { useAppSelector } from '../core/store/hooks';
import { SharePlaylistModal } from '../kit/menus/itemMenus';
import { TagChip } from '../kit/chips/TagChip';
import { formatSongs } from '../texts/formats';
import { VISIBILITY_CHIP_COLORS } from './chipColors';
import { DownloadedBadge } from './DownloadedBadge';
import { MediaCard, useZoneStatus, withCreator, type ItemCardProps } from './MediaCard';
import { visibilityTexts } from './visibilityTexts';

export const PlaylistCard = memo(function PlaylistCard({
  item,
  zoneId,
  onClick,
  getDescription,
  hideZoneStatus = false,
  hideTitle,
}: ItemCardProps<Playlist>) {
  const { t } = useTranslation('playlist');
  const describe = useDescription();
  // The lists of liked and banned tracks have no menu, zones or visibility.
  const isMarked = isMarkedTracks(item.id);
  // Hooks can't be called conditionally, so the condition goes in as an argument: it is false if
  // the caller hides the status or the list is marked.
  const zoneStatus = useZoneStatus('playlist', item.id, !hideZoneStatus && !isMarked);
  const isDownloaded = useIsItemDownloaded('playlist', item.id);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const navigate = useNavigate();
  return (
    <MediaCard
      item={item}
      mediaType="playlist"
      zoneId={zoneId}
      hideContextMenu={isMarked}
      image={item.coverImage || item.coverImageLarge}
      description={(getDescription ?? describe)(item) || t('Playlist')}
      hideTitle={hideTitle}
      leftBadge={isDownloaded && <DownloadedBadge />}
      bottomLeftBadge={isBrandAdmin && item.visibility && !isMarked && <VisibilityChip playlist={item} />}
      zoneStatus={zoneStatus}
      onClick={onClick ?? (() => void navigate(playlistPath(item.id)))}
    />
  );
});

/** "12 songs | For slow evenings • Anna" */
function useDescription() {
  const { t } = useTranslation('playlist');
  // Missing `tracks` count as 0. With 12 tracks and no description the filter drops the empty
  // part, which leaves "12 songs" without a separator. With 0 tracks the description stands alone,
  // or the translated word if that is empty too.
  return (item: Playlist) => {
    const { description } = item;
    const count = item.tracks?.length ?? 0;
    const said =
      count > 0
        ? [formatSongs(count), description].filter(Boolean).join(' | ')
        : description || t('Playlist');
    return withCreator(said, item);
  };
}

function VisibilityChip({ playlist }: { playlist: Playlist }) {
  const { t } = useTranslation('playlist');
  const [isSharing, setIsSharing] = useState(false);
  const { name, note } = visibilityTexts(playlist.visibility);
  return (
    <>
      <TagChip
        size="small"
        text={t(name)}
        tooltip={t(note)}
        color={VISIBILITY_CHIP_COLORS[playlist.visibility === 'shared' ? 'shared' : 'private']}
        onClick={event => {
          // The chip lies inside the clickable card: without this, the click would also open the
          // playlist's page.
          event.stopPropagation();
          // The dialog opens only from this callback, so it stays closed if requirePermission
          // doesn't run it.
          requirePermission('playlist:share', () => setIsSharing(true));
        }}
      />
      {isSharing && <SharePlaylistModal isOpen playlist={playlist} onClose={() => setIsSharing(false)} />}
    </>
  );
}
