/*
 * Draws a pre-made playlist as a media card that opens the playlist's page, unless the caller
 * handles the click. On request the cover also carries the name of the business that the playlist
 * is for.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { pathTo, ROUTES } from '../core/pages/routes';
import type { PremadePlaylist } from '../core/playlists/playlistTypes';
import { useCardImageTitle } from './cardImageTitle';
import { MediaCard, type ItemCardProps } from './MediaCard';

/**
 * The card passes no zone status to MediaCard, so an option to hide it would have no effect.
 */
type PremadePlaylistCardProps = Omit<ItemCardProps<PremadePlaylist>, 'hideZoneStatus'> & {
  preferSubBusinessTypeAsImageTitle?: boolean;
};

export const PremadePlaylistCard = memo(function PremadePlaylistCard({
  item,
  zoneId,
  onClick,
  getDescription,
  hideTitle,
  preferSubBusinessTypeAsImageTitle = false,
}: PremadePlaylistCardProps) {
  // The hook has to run on each render, so the choice lies in its argument: null leaves it no
  // business to name.
  const { imageTitle } = useCardImageTitle(preferSubBusinessTypeAsImageTitle ? item : null);
  const navigate = useNavigate();
  const { t } = useTranslation('playlist');
  return (
    <MediaCard
      item={item}
      mediaType="premadePlaylist"
      zoneId={zoneId}
      image={item.coverImage || item.coverImageLarge}
      imageTitle={imageTitle}
      description={(getDescription ? getDescription(item) : item.description) || t('Playlist')}
      hideTitle={hideTitle}
      onClick={onClick ?? (() => void navigate(pathTo(ROUTES.PREMADE_PLAYLIST, item.id)))}
    />
  );
});
