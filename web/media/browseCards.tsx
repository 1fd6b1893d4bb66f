/*
 * Draws the tiles for browsing, each a link to a page. The square and the plain browse cards wait
 * for a colour taken from their image and show a skeleton until then, while the rectangular card
 * is drawn at once. All three end in the same Tile, which replaces an image that fails to load.
 * The last kind of tile collects small previews of items that have no tile of their own.
 */
import { memo, useState, type CSSProperties, type SyntheticEvent } from 'react';
import { TinyColor } from '@ctrl/tinycolor';
import { Link } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../core/config';
import { DEFAULT_BACKGROUND_COLOR, getImageAverageColor } from '../kit/pictures/imageColours';
import { useImageColor } from '../kit/pictures/useImageColor';
import { Skeleton } from '../kit/waiting/Skeleton';
import { Picture } from '../kit/pictures/Picture';
import './browseCards.css';

/** A genre, mood or business type, shown as a tile that links to its page. */
export type BrowseItem = { id: string; name: string; image: string; link: string };

type TileProps = { item: BrowseItem };

export const BrowseCard = memo(function BrowseCard({ item }: TileProps) {
  return <ColouredTile item={item} shape="browse-card" />;
});

export const BrowseSquareCard = memo(function BrowseSquareCard({ item }: TileProps) {
  return <ColouredTile item={item} shape="browse-square-card" />;
});

export const BrowseRectCard = memo(function BrowseRectCard({ item }: TileProps) {
  return <Tile item={item} shape="browse-rect-card" />;
});

/**
 * Each skeleton uses the shape class of its card, so the layout doesn't jump when the card
 * replaces it.
 */
export const BrowseCardSkeleton = () => <TileSkeleton shape="browse-card" />;
export const BrowseSquareCardSkeleton = () => <TileSkeleton shape="browse-square-card" />;
export const BrowseRectCardSkeleton = () => <TileSkeleton shape="browse-rect-card" />;

const TileSkeleton = ({ shape }: { shape: string }) => <Skeleton className={`browse-tile ${shape}`} />;

/** A tile in the colour of its image. */
function ColouredTile({ item, shape }: TileProps & { shape: string }) {
  // Undefined as long as no colour is known. A failed image doesn't leave the skeleton standing,
  // because readTileColor then resolves to the default colour.
  const color = useImageColor(item.image, readTileColor)?.color;
  return color ? (
    <Tile item={item} shape={shape} style={{ background: color }} />
  ) : (
    <TileSkeleton shape={shape} />
  );
}

/** Hides the browser's icon for a broken image. */
const hide = ({ currentTarget }: SyntheticEvent<HTMLElement>) => {
  // Visibility keeps the space of the image, so the tile doesn't change its size.
  currentTarget.style.visibility = 'hidden';
};

function Tile({ item, shape, style }: TileProps & { shape: string; style?: CSSProperties }) {
  // Holds the address that failed and not a flag: when the item gets another image, the comparison
  // below fails and the new one is tried.
  const [failedImage, setFailedImage] = useState<string>();
  // Errors come in two steps. The first one stores the address, and the tile switches to the
  // default cover. If that fails too, `hasPicture` is already false and the image is hidden, so
  // there is no endless loop.
  const hasPicture = item.image && item.image !== failedImage;
  return (
    <Link to={item.link} className={`browse-tile ${shape}`} style={style} title={item.name}>
      <img
        className="browse-tile-picture"
        src={hasPicture ? item.image : DEFAULT_COVER_IMAGE}
        alt=""
        loading="lazy"
        decoding="async"
        onError={event => (hasPicture ? setFailedImage(item.image) : hide(event))}
      />
      <span className="browse-tile-name">{item.name}</span>
    </Link>
  );
}

/**
 * Makes a dull average vivid: 25% saturation and 31% lightness become 85% and 41%. Saturation
 * stops at 100%. The second callback turns a failure into a usable colour, so callers needn't
 * handle a rejection.
 */
const readTileColor = (image: string) =>
  getImageAverageColor(image).then(
    average => new TinyColor(average).saturate(60).lighten(10).toHexString(),
    () => DEFAULT_BACKGROUND_COLOR,
  );

export type MoreTileCategory = 'genres' | 'moods' | 'business';

type BrowseMoreTileProps = {
  link: string;
  label: string;
  category?: MoreTileCategory;
  /** Images of the next items. */
  previews?: readonly string[];
};

/** The last tile, which links to the items that don't fit. */
export const BrowseMoreTile = memo(function BrowseMoreTile({
  link,
  label,
  category = 'genres',
  previews = [],
}: BrowseMoreTileProps) {
  // Empty previews are dropped before the cut, so they don't use up one of the four places. The
  // key is the position because the same picture may occur twice.
  return (
    <Link to={link} className={`browse-tile browse-rect-card browse-more-tile browse-more-tile--${category}`}>
      <span className="browse-more-tile-pictures">
        {previews
          .filter(Boolean)
          .slice(0, 4)
          .map((picture, at) => (
            <Picture key={at} src={picture} loading="lazy" />
          ))}
      </span>
      <span className="browse-more-tile-label">{label}</span>
    </Link>
  );
});
