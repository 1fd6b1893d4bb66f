/*
 * Draws a station from the pre-made catalogue as a media card. A click first runs the caller's
 * handler and then opens the station's page through useOpenForMembers, in the same tab or by
 * openAppPage. The title on the cover is the area or the business name, and the brand logo appears
 * only on a cover that isn't the default one.
 */
import { memo, type MouseEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE, isDefaultCoverImage } from '../core/config';
import { openAppPage } from '../core/pages/openPage';
import { pathTo, ROUTES } from '../core/pages/routes';
import type { PremadeStation, Station } from '../core/stations/stationTypes';
import { formatArea, useCardImageTitle } from './cardImageTitle';
import { MediaCard, useOpenForMembers, withCreator, type ItemCardProps } from './MediaCard';

type PremadeStationCardProps = Pick<ItemCardProps<Station | PremadeStation>, 'item' | 'getDescription'> & {
  /** Called before the page opens, for example to close a dialog. */
  onClick?: (event: MouseEvent) => void;
  /** Replaces the play button. */
  primaryAction?: ReactNode;
  hideContextMenu?: boolean;
  openInNewTab?: boolean;
  preferAreaAsImageTitle?: boolean;
};

export const PremadeStationCard = memo(function PremadeStationCard({
  item,
  onClick,
  getDescription,
  primaryAction,
  hideContextMenu,
  openInNewTab,
  preferAreaAsImageTitle,
}: PremadeStationCardProps) {
  const { t } = useTranslation('playlist');
  const { imageTitle } = useCardImageTitle(item);
  const open = useOpenForMembers();
  // Not each member of the union has an `area`, so `in` comes before the access. An empty area is
  // falsy and falls back to the business name.
  const area = preferAreaAsImageTitle && 'area' in item && item.area;
  const hasCover = !isDefaultCoverImage(item.coverImage);
  // Unlike in the playlist, schedule and station cards, the caller's handler runs in addition to
  // the navigation and doesn't replace it.
  const click = (event: MouseEvent) => {
    onClick?.(event);
    const path = pathTo(ROUTES.PREMADE_STATION, item.id);
    open(path, item.coverImage, openInNewTab ? openAppPage : undefined);
  };
  return (
    <MediaCard
      item={item}
      mediaType="premadeStation"
      hideContextMenu={hideContextMenu}
      image={hasCover ? item.coverImage : DEFAULT_COVER_IMAGE}
      showBrandLogo={hasCover}
      imageTitle={area ? formatArea(area) : imageTitle}
      description={
        getDescription ? getDescription(item) : item.description || withCreator(t('Station'), item)
      }
      primaryAction={primaryAction}
      onClick={click}
    />
  );
});
