/*
 * Renders one media card: a cover with badges, menu and play button on it, and the title and
 * description below. Store selectors tell whether the item is the current one and whether it is
 * playing; these flags drive the class names and the play button. What the corners hold depends on
 * being online and on whether the cover has a caption. The open button has no handler of its own:
 * its clicks, including those from the keyboard, bubble to the outer element, where `onClick`
 * sits.
 */
import { memo, useState, type HTMLAttributes, type MouseEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../core/auth/authSelectors';
import { DEFAULT_COVER_IMAGE, isDefaultCoverImage } from '../core/config';
import { useIsOffline } from '../core/service/network';
import { useAppSelector } from '../core/store/hooks';
import { PlayButton } from '../playback/playButton/PlayButton';
import type { PlayContext } from '../playback/start/pressPlay';
import { LazyImage } from '../kit/pictures/LazyImage';
import { LOGO_MARK_DATA_URI } from '../kit/pictures/logo';
import { Tooltip } from '../kit/hints/Tooltip';
import { selectIsCurrent } from './currentItem';
import { ZoneStatusChip, type ZoneAvailabilityStatus } from './ZoneStatusChip';
import './GridCard.css';

export type GridCardProps = Omit<HTMLAttributes<HTMLDivElement>, 'title' | 'onClick'> & {
  /** Id of the item. */
  uri: string;
  title: string;
  image?: string;
  /** The cover is a circle. */
  rounded?: boolean;
  /** Text on the cover, above the subtitle or title. */
  imageTitle?: string;
  /**
   * Second line of the caption, with `title` in its place if missing. Has no effect without
   * `imageTitle`, because the caption isn't rendered then.
   */
  imageSubtitle?: string;
  description?: string;
  context?: PlayContext;
  onClick: (event: MouseEvent) => void;
  /** Opens the item's menu. */
  contextButton?: ReactNode;
  /** Replaces the play button. */
  primaryAction?: ReactNode;
  /**
   * The heading under the cover is also left out whenever `imageTitle` is set. The open button
   * keeps `title` as its label in both cases.
   */
  hideTitle?: boolean;
  /** Marks downloaded items. */
  leftBadge?: ReactNode;
  /**
   * Shown only online. On a card without a caption it takes the corner that the zone chip would
   * have used.
   */
  bottomLeftBadge?: ReactNode;
  zoneStatus?: ZoneAvailabilityStatus;
  showBrandLogo?: boolean;
};

/** The square card of every kind of media. */
export const GridCard = memo(function GridCard({
  uri,
  title,
  image,
  rounded = false,
  imageTitle,
  imageSubtitle,
  description,
  context = {},
  onClick,
  contextButton,
  primaryAction,
  hideTitle = false,
  leftBadge,
  bottomLeftBadge,
  zoneStatus,
  showBrandLogo = false,
  className = '',
  ...attributes
}: GridCardProps) {
  const { t } = useTranslation('home');
  const isOnline = !useIsOffline();
  const isCurrent = useAppSelector(state => selectIsCurrent(state, uri));
  // For a card that isn't current this stays `false` whatever the player does, so pausing or
  // resuming doesn't change the value for the rest of a grid.
  const isPlaying = useAppSelector(({ player }) => isCurrent && player.playing);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Holds the failed address instead of a flag: when `image` changes, the comparison below stops
  // matching by itself and nothing has to be reset.
  const [failedImage, setFailedImage] = useState<string>();

  const cover = image || DEFAULT_COVER_IMAGE;
  // Once `image` has failed, it equals `failedImage` and the logo is dropped, so it isn't laid
  // over the fallback cover.
  const hasLogo = showBrandLogo && !isDefaultCoverImage(image) && image !== failedImage;
  const zoneChip = isOnline && zoneStatus && !isBrandAdmin && (
    <ZoneStatusChip status={zoneStatus} title={title} image={image} />
  );
  // The caption decides where the chip goes. With `imageTitle` it moves to the top right and this
  // corner is left to the badge; without it the chip sits here, but only if no badge does. A card
  // with a badge and no caption therefore shows no chip.
  const bottomLeft = (isOnline && bottomLeftBadge) || (!imageTitle && zoneChip);
  const state = [
    isCurrent && 'is-current',
    imageTitle && 'has-caption',
    bottomLeft && 'has-badge',
    hideTitle && 'no-title',
  ];
  const action = isPlaying ? 'active' : '';
  // `attributes` are spread before `className` and `onClick`, so they can replace the role but not
  // these two.
  return (
    <div
      role="presentation"
      {...attributes}
      className={['playlist-card', ...state, className].filter(Boolean).join(' ')}
      onClick={onClick}
    >
      <button
        type="button"
        className="playlist-card-open"
        aria-label={title}
        // The caption on the cover may be truncated.
        title={imageTitle && title}
      />
      <div className={`playlist-card-cover ${rounded ? 'rounded' : ''} ${isCurrent ? 'live-cover' : ''}`}>
        <LazyImage
          src={cover}
          defaultSrc={DEFAULT_COVER_IMAGE}
          alt=""
          onError={() => setFailedImage(image)}
        />
        {hasLogo && <img className="playlist-card-brand-logo" src={LOGO_MARK_DATA_URI} alt="Orvalia" />}
        {imageTitle && (
          <div className="playlist-card-caption" title={`${imageTitle}\n${imageSubtitle || title}`}>
            <span className="playlist-card-img-category">{imageTitle}</span>
            <span className="playlist-card-img-name">{imageSubtitle || title}</span>
          </div>
        )}
        {isOnline && leftBadge && (
          <div className="playlist-card-corner is-top-left">
            <Tooltip title={t('DOWNLOADED')}>{leftBadge}</Tooltip>
          </div>
        )}
        {imageTitle && zoneChip && <div className="playlist-card-corner is-top-right">{zoneChip}</div>}
        {bottomLeft && <div className="playlist-card-corner is-bottom-left">{bottomLeft}</div>}
        {isOnline && contextButton && <div className={`circle-menu-div ${action}`}>{contextButton}</div>}
        <div className={`circle-play-div ${action} ${context.previewTrack ? 'preview-play' : ''}`}>
          {primaryAction ?? (
            <PlayButton
              context={context}
              isCurrent={isCurrent}
              image={cover}
              mediaName={title}
              preferRemotePlayTo
            />
          )}
        </div>
      </div>
      {!hideTitle && !imageTitle && (
        <h3 className="playlist-card-title" title={title}>
          {title}
        </h3>
      )}
      {description && (
        <p className="playlist-card-description" title={description}>
          {description}
        </p>
      )}
    </div>
  );
});
