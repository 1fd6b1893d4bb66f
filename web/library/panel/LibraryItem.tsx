/*
 * Renders one library item of the panel as a row with a cover, as a cover alone, or as a compact
 * row without one, always inside the item's context menu. `useLibraryItem` supplies the actions
 * and the playing state. The two exported components turn these into card props, and the card
 * components draw them. All three cards share one click handler, which opens the item and then
 * waits for a second click to play it.
 */
import { memo, type MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import type { LibraryItem as Item } from '../../core/library/libraryTypes';
import { useAppSelector } from '../../core/store/hooks';
import { Tooltip } from '../../kit/hints/Tooltip';
import { DownloadIcon } from '../../kit/icons/DownloadIcon';
import { PauseIcon, PlayIcon } from '../../kit/icons/playerIcons';
import { PlayingBars } from '../../kit/icons/PlayingBars';
import { ItemContextMenu } from '../../kit/menus/itemMenus';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { isWindowUpTo } from '../../kit/screen/windowWidth';
import { getCreatorName } from '../../media/mediaItem';
import { withCreator } from '../../media/MediaCard';
import { onSecondClick } from '../secondClick';
import { useLibraryItem } from '../useLibraryItem';
import type { PanelItem } from './usePanelItems';
import './LibraryItem.css';

type LibraryItemProps = { item: PanelItem; collapsed: boolean };

/** A row of the panel. If the panel is collapsed, only the cover. */
export const LibraryItem = memo(function LibraryItem({ item, collapsed }: LibraryItemProps) {
  const { t } = useTranslation('playlist');
  // The actions and `kind` are taken out, because the cards get them in another form. The rest,
  // such as the cover and the playing state, goes on to the card as it is.
  const { togglePlay, open, start, kind, ...display } = useLibraryItem(item);
  // `useIsOpen` is a hook, so this object has to be built on every render, before the branch on
  // `collapsed`.
  const card = {
    ...display,
    title: item.name,
    subtitle: withCreator(t(kind), item),
    isHighlighted: useIsOpen(item),
    onClick: openOrPlay(open, start),
  };
  // A playlist without tracks gets no `onPlay`, which removes the play button from its cover.
  return (
    <ItemContextMenu item={item}>
      {collapsed ? (
        <LibraryCollapsedCard {...card} />
      ) : (
        <LibraryListCard
          {...card}
          isDownloaded={item.__offlineDownloaded}
          onPlay={item.type === 'PLAYLIST' && item.tracks.length === 0 ? undefined : togglePlay}
        />
      )}
    </ItemContextMenu>
  );
});

/** A row without a cover. */
export const LibraryCompactItem = memo(function LibraryCompactItem({ item }: { item: PanelItem }) {
  const { t } = useTranslation('playlist');
  const { open, start, kind, isCurrent } = useLibraryItem(item);
  // In a list of schedules, the word "Schedule" would be redundant.
  const isKindKnown =
    useAppSelector(({ yourLibrary }) => yourLibrary.filter !== 'ALL') && kind === 'Schedule';
  // An empty name stays empty instead of becoming a lone bullet, and "Anna" becomes "• Anna".
  const creator = getCreatorName(item) && `• ${getCreatorName(item)}`;
  return (
    <ItemContextMenu item={item}>
      <LibraryCompactCard
        title={item.name}
        subtitle={isKindKnown ? creator : withCreator(t(kind), item)}
        isCurrent={isCurrent}
        isHighlighted={useIsOpen(item)}
        isDownloaded={item.__offlineDownloaded}
        onClick={openOrPlay(open, start)}
      />
    </ItemContextMenu>
  );
});

/** A click opens, a double click also plays. */
const openOrPlay = (open: () => void, start: () => void) => (event: MouseEvent) => {
  // `detail` counts clicks in quick succession. The second click of a double click arrives here
  // with 2 and is left to `onSecondClick`, so the page isn't opened twice.
  if (event.detail > 1) return;
  open();
  // `detail` is 0 for keyboard clicks. In narrow windows the panel is a drawer, which the first click closes. So the
  // second click may hit any element.
  if (event.detail > 0) onSecondClick(start, isWindowUpTo('drawers') ? undefined : event.currentTarget);
};

/**
 * Looks for the id anywhere in the path, so it works for each item type without knowing its route.
 * The id must not be empty, because every path includes the empty string.
 */
const useIsOpen = ({ id }: Item) => useLocation().pathname.includes(id);

type CardProps = {
  title: string;
  subtitle: string;
  isCurrent: boolean;
  /** The page of this item is open. */
  isHighlighted: boolean;
  isDownloaded?: boolean;
  /**
   * Takes the event, because the handler needs its `detail` and `currentTarget`.
   */
  onClick: (event: MouseEvent) => void;
};

type CoverProps = { image: string; defaultImage: string };

/**
 * Both classes can apply at once, when the current item's page is also open.
 */
const stateOf = ({ isCurrent, isHighlighted }: Pick<CardProps, 'isCurrent' | 'isHighlighted'>) =>
  `${isCurrent ? 'is-current' : ''} ${isHighlighted ? 'is-open' : ''}`;

const coverClass = ({ isCurrent }: Pick<CardProps, 'isCurrent'>) =>
  `library-item-cover ${isCurrent ? 'live-cover' : ''}`;

type ListCardProps = CardProps & CoverProps & { isPlaying: boolean; onPlay?: () => void };

function LibraryListCard({ title, subtitle, isDownloaded, isPlaying, onPlay, ...card }: ListCardProps) {
  const { t } = useTranslation('playlist');
  const play = (event: MouseEvent) => {
    // Without this, the click would bubble to the row, which would open the item's page as well.
    event.stopPropagation();
    onPlay?.();
  };
  // The row handles the click, and the open button has no handler of its own: pressing it by
  // keyboard fires a click that bubbles up to here. The row can't be a button itself, since HTML
  // forbids the play button inside another button.
  return (
    <div role="presentation" className={`library-item ${stateOf(card)}`} onClick={card.onClick}>
      <span className={coverClass(card)}>
        <LazyImage src={card.image} defaultSrc={card.defaultImage} alt="" />
        {onPlay && (
          <button
            type="button"
            className="library-item-play"
            aria-label={`${isPlaying ? t('Pause') : t('Play')} ${title}`}
            onClick={play}
          >
            {isPlaying ? <PauseIcon size={20} /> : <PlayIcon size={20} />}
          </button>
        )}
      </span>
      <button type="button" className="library-item-open" aria-current={isPlaying}>
        <Texts title={title} subtitle={subtitle} isDownloaded={isDownloaded} iconSize={14} />
      </button>
    </div>
  );
}

/**
 * The cover has an empty `alt`, so `aria-label` gives the button its name, and the tooltip shows
 * the texts that the collapsed row has no room for.
 */
function LibraryCollapsedCard({
  title,
  subtitle,
  image,
  defaultImage,
  onClick,
  ...state
}: CardProps & CoverProps) {
  const text = (
    <>
      {title}
      <small className="library-item-hint">{subtitle}</small>
    </>
  );
  return (
    <Tooltip title={text} placement="right">
      <button
        type="button"
        className={`library-item is-collapsed ${stateOf(state)}`}
        aria-label={`${title}, ${subtitle}`}
        onClick={onClick}
      >
        <span className={coverClass(state)}>
          <LazyImage src={image} defaultSrc={defaultImage} alt="" />
        </span>
      </button>
    </Tooltip>
  );
}

/**
 * The whole row can be one button here, because it contains no play button.
 */
const LibraryCompactCard = ({ title, subtitle, isDownloaded, onClick, ...state }: CardProps) => (
  <button type="button" className={`library-item is-compact ${stateOf(state)}`} onClick={onClick}>
    <Texts title={title} subtitle={subtitle} isDownloaded={isDownloaded} iconSize={12} />
    {state.isCurrent && <PlayingBars />}
  </button>
);

type TextsProps = Pick<CardProps, 'title' | 'subtitle' | 'isDownloaded'> & { iconSize: number };

/**
 * The panel's tests read a row through the two `title` attributes in here, name first, so a
 * further one would change what they see.
 */
function Texts({ title, subtitle, isDownloaded, iconSize }: TextsProps) {
  const { t } = useTranslation('home');
  return (
    <span className="library-item-texts">
      <span className="library-item-title">
        <span title={title}>{title}</span>
        {isDownloaded && (
          <Tooltip title={t('DOWNLOADED')}>
            <span role="img" aria-label={t('DOWNLOADED')}>
              <DownloadIcon size={iconSize} />
            </span>
          </Tooltip>
        )}
      </span>
      <span className="library-item-subtitle" title={subtitle}>
        {subtitle}
      </span>
    </span>
  );
}
