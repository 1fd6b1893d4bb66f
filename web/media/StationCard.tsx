/*
 * Draws a station as a media card with its zone status, a badge if it is downloaded, and the name
 * of its business on the cover. A click opens the station's page through useOpenForMembers, unless
 * the caller handles it.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useIsItemDownloaded } from '../core/offline';
import { pathTo, ROUTES } from '../core/pages/routes';
import type { Station } from '../core/stations/stationTypes';
import { useCardImageTitle } from './cardImageTitle';
import { DownloadedBadge } from './DownloadedBadge';
import { MediaCard, useOpenForMembers, useZoneStatus, withCreator, type ItemCardProps } from './MediaCard';

export const StationCard = memo(function StationCard({
  item,
  zoneId,
  onClick,
  getDescription,
  hideZoneStatus = false,
}: ItemCardProps<Station>) {
  const { t } = useTranslation('playlist');
  const { imageTitle } = useCardImageTitle(item);
  // The status is asked for by station id and can be switched off by the caller. The hook itself
  // still runs on each render.
  const zoneStatus = useZoneStatus('station', item.id, !hideZoneStatus);
  const isDownloaded = useIsItemDownloaded('station', item.id);
  // Takes the cover along with the path, while the playlist and schedule cards navigate directly.
  const open = useOpenForMembers();
  return (
    <MediaCard
      item={item}
      mediaType="station"
      zoneId={zoneId}
      image={item.coverImage}
      imageTitle={imageTitle}
      description={getDescription ? getDescription(item) : withCreator(t('Station'), item)}
      leftBadge={isDownloaded && <DownloadedBadge />}
      zoneStatus={zoneStatus}
      onClick={onClick ?? (() => open(pathTo(ROUTES.STATION, item.id), item.coverImage))}
    />
  );
});
