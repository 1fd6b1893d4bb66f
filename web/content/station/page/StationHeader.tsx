/*
 * Draws the top of a station page from the station and the state of the session. Ownership, the
 * pre-made flag and the connection decide together what can be edited: the name leads to the edit
 * page, while the cover passes the station to the edit modal's slice. The names and texts are
 * trimmed first, so a value of only spaces counts as empty and its separator or paragraph is left
 * out.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../../core/auth/authSelectors';
import { requirePermission } from '../../../core/auth/permissions';
import { isDefaultCoverImage } from '../../../core/config';
import { editStationModalActions } from '../../../core/modals/editStationModalSlice';
import { pathTo, ROUTES } from '../../../core/pages/routes';
import { useIsOffline } from '../../../core/service/network';
import type { Station } from '../../../core/stations/stationTypes';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { Tooltip } from '../../../kit/hints/Tooltip';
import type { PageHeaderRefs } from '../../../kit/pageParts/pageProps';
import { LOGO_MARK_DATA_URI } from '../../../kit/pictures/logo';
import { useCardImageTitle } from '../../../media/cardImageTitle';
import { MediaPageHeader } from '../../../media/MediaPageHeader';
import { formatStationDate } from '../../formatStationDate';
import { ItemZones } from '../../mediaPage/ItemZones';
import { MediaPageCover } from '../../mediaPage/MediaPageCover';
import { MediaPageName } from '../../mediaPage/MediaPageName';
import { PageMoreButton } from '../../mediaPage/PageMoreButton';
import { useIsOwnStation } from './ownStation';
import { StationPlayButton } from './StationButtonRow';
import './StationHeader.css';

type StationHeaderProps = PageHeaderRefs & {
  station: Station;
  color: string;
  premade: boolean;
};

/**
 * `color` and the refs for the page's containers stay in `sticky` and go unchanged to
 * `MediaPageHeader`.
 */
export function StationHeader({ station, premade, ...sticky }: StationHeaderProps) {
  const { t } = useTranslation('playlist');
  const navigate = useNavigate();
  const isOnline = !useIsOffline();
  const isOwn = useIsOwnStation(station.id);
  // Only a known count of 0 hides the play button. While the count is null, because it is not
  // loaded or failed to load, the button stays.
  const isEmpty = useAppSelector(state => state.station.availableTrackCount === 0);
  const name = station.name.trim();
  const creator = station.createdBy.trim();
  const description = station.description.trim();

  // Permission is checked on the click, not while drawing, so an owner without it still sees an
  // editable name and is refused when using it.
  const edit = () =>
    requirePermission('station:edit', () => void navigate(pathTo(ROUTES.EDIT_STATION, station.id)));
  return (
    <MediaPageHeader
      {...sticky}
      cover={<StationCover station={station} premade={premade} canChoose={isOwn && !premade && isOnline} />}
      bar={
        <>
          {!isEmpty && <StationPlayButton station={station} premade={premade} size={20} />}
          <strong aria-hidden>{name}</strong>
          <PageMoreButton item={station} />
        </>
      }
    >
      <div className="media-page-kind">
        <span>
          {t('Station')} {creator && `• ${creator}`}
        </span>
        {!premade && isOnline && <ItemZones type="station" item={station} />}
      </div>
      <MediaPageName name={name} onEdit={isOwn && isOnline ? edit : undefined} />
      {!premade && <CreationDate date={station.createdAt} />}
      {description && <p>{description}</p>}
    </MediaPageHeader>
  );
}

/**
 * The cover can be changed only if `canChoose` holds and the user is also a brand admin. A local
 * cover image wins over the station's own, but the logo depends on `coverImage` alone.
 */
function StationCover({
  station,
  premade,
  canChoose,
}: Pick<StationHeaderProps, 'station' | 'premade'> & { canChoose: boolean }) {
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const { imageTitle, imageSubtitle } = useCardImageTitle(station);
  const name = station.name.trim();
  const choose = () => dispatch(editStationModalActions.setStation({ station }));
  return (
    <MediaPageCover
      image={station.localCoverImage || station.coverImage}
      name={name}
      onEdit={canChoose && isBrandAdmin ? choose : undefined}
    >
      {premade && !isDefaultCoverImage(station.coverImage) && (
        <img className="station-brand-logo" src={LOGO_MARK_DATA_URI} alt="Orvalia" />
      )}
      {imageTitle && (
        <span className="station-cover-caption">
          <span>{imageTitle}</span>
          <strong>{imageSubtitle || name}</strong>
        </span>
      )}
    </MediaPageCover>
  );
}

/**
 * An empty text is returned as it is, which React draws as nothing, so no tooltip is left around a
 * missing date.
 */
function CreationDate({ date }: { date: string | undefined }) {
  const { t } = useTranslation('playlist');
  const text = formatStationDate(date);
  return (
    text && (
      <Tooltip title={t('Creation date')}>
        <span className="station-date">{text}</span>
      </Tooltip>
    )
  );
}
