/*
 * Renders an item as a row, in a list or a compact form. `getMediaItemDisplay` turns any type of
 * item into the texts, image, path and media type that the row and its cover button work with. The
 * whole row reacts to a click, so the controls inside it that do something else must stop the
 * event from bubbling up. Opening a page and playing are separate paths: the first goes through
 * the router or the sign-in prompt, the second through the store.
 */
import { memo, type MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { pressPlay } from '../playback/start/pressPlay';
import { ItemContextMenu } from '../kit/menus/itemMenus';
import { PauseIcon, PlayIcon } from '../kit/icons/playerIcons';
import { LazyImage } from '../kit/pictures/LazyImage';
import { hiddenChips } from '../kit/chips/hiddenChips';
import { TagChip } from '../kit/chips/TagChip';
import { GENRE_CHIP_COLOR } from './chipColors';
import { selectIsCurrent } from './currentItem';
import { ItemDeleteButton } from './ItemDeleteButton';
import { useOpenForMembers } from './MediaCard';
import { getGenreNames, type MediaItem } from './mediaItem';
import type { CardOptions } from './MediaItemCard';
import { getMediaItemDisplay, type MediaItemDisplay } from './mediaItemDisplay';
import type { ItemHandlers } from './MediaListItem';
import { useOpenGenre } from './useOpenGenre';
import './MediaRow.css';

type MediaRowProps = ItemHandlers &
  Pick<CardOptions, 'zoneId' | 'getDescription' | 'hideContextMenu'> & {
    item: MediaItem;
    /** Only greyed out: a click still works. */
    isDisabled?: boolean;
  };

/**
 * The two exported rows are memoized wrappers of the same component. Callers pick one by its
 * identity, so switching between them remounts the rows.
 */
export const MediaListRow = memo(function MediaListRow(props: MediaRowProps) {
  return <MediaRow {...props} />;
});

export const MediaCompactRow = memo(function MediaCompactRow(props: MediaRowProps) {
  return <MediaRow {...props} isCompact />;
});

/**
 * The open button in the row has no handler: it makes the row reachable by keyboard, and its click
 * bubbles to the row. Whatever `itemExtra` renders is inside the row too, so its clicks also open
 * the item unless it stops them. The delete button does that itself.
 */
function MediaRow({
  item,
  zoneId,
  onItemClick,
  onItemDelete,
  itemExtra,
  getDescription,
  isDisabled,
  hideContextMenu,
  isCompact,
}: MediaRowProps & { isCompact?: boolean }) {
  const { t } = useTranslation('playlist');
  const display = getMediaItemDisplay(item, t, getDescription?.(item));
  const isCurrent = useAppSelector(state => selectIsCurrent(state, item.id));
  const openPage = useOpenPage(item, display);
  // A handler from the list replaces navigation completely, including the sign-in check in
  // `useOpenPage`.
  const click = (event: MouseEvent) => (onItemClick ? onItemClick(item, event) : openPage());
  const name = isCompact ? 'selectable-compact-row' : 'selectable-list-row';
  return (
    <ItemContextMenu item={item} zoneId={zoneId} hideContextMenu={hideContextMenu}>
      <div
        role="presentation"
        className={`${name} ${isDisabled ? `${name}--disabled` : ''} ${isCurrent ? 'is-current' : ''}`}
        onClick={click}
      >
        <button type="button" className="media-row-open" aria-label={display.title} />
        {!isCompact && <PlayableCover item={item} display={display} isCurrent={isCurrent} />}
        <div className="media-row-texts">
          <h4 className="media-row-title" title={display.title}>
            {display.title}
          </h4>
          {isCompact && display.subtitle && <span className="media-row-dot">●</span>}
          <p className="media-row-subtitle" title={display.subtitle}>
            {display.subtitle}
          </p>
        </div>
        <div className="media-row-end">
          <GenreChips names={getGenreNames(item)} size={isCompact ? 'tiny' : 'small'} />
          {itemExtra?.(item)}
          {onItemDelete && <ItemDeleteButton onClick={() => onItemDelete(item)} />}
        </div>
      </div>
    </ItemContextMenu>
  );
}

/**
 * Returns the default action of a click. An item without a path does nothing.
 */
function useOpenPage({ type }: MediaItem, { path, image }: MediaItemDisplay) {
  const navigate = useNavigate();
  const openForMembers = useOpenForMembers();
  return () => {
    if (!path) return;
    // Stations and schedules ask guests to sign in, with the item's image in the dialog. The other
    // types open for everyone.
    if (type === 'STATION' || type === 'SCHEDULE') openForMembers(path, image);
    else void navigate(path);
  };
}

type PlayableCoverProps = { item: MediaItem; display: MediaItemDisplay; isCurrent: boolean };

/**
 * The cover with a play button on it. Only the list form has it, so compact rows can't start
 * playback.
 */
function PlayableCover({ item, display, isCurrent }: PlayableCoverProps) {
  const { t } = useTranslation('playlist');
  const { title, image, defaultImage, mediaType } = display;
  // False for rows that aren't current, so they don't change when the player pauses or resumes.
  const isPlaying = useAppSelector(({ player }) => isCurrent && player.playing);
  const dispatch = useAppDispatch();
  // A track is played as a list of just itself: unlike a card in a grid, it doesn't queue the
  // tracks after it. Other items are passed by type and id, or as undefined if the display has no
  // media type.
  const context =
    item.type === 'TRACK'
      ? { songs: [item] }
      : { mediaToPlay: mediaType ? { type: mediaType, id: item.id } : undefined };
  const play = (event: MouseEvent) => {
    // Without this the click would reach the row and open the page as well.
    event.stopPropagation();
    void dispatch(pressPlay({ context, isCurrent, image, mediaName: title }));
  };
  return (
    <span className={`media-row-cover ${isCurrent ? 'live-cover' : ''}`}>
      <LazyImage src={image} defaultSrc={defaultImage} alt="" />
      <button
        type="button"
        className="media-row-play"
        aria-label={`${isPlaying ? t('Pause') : t('Play')} ${title}`}
        onClick={play}
      >
        {isPlaying ? <PauseIcon size={20} /> : <PlayIcon size={20} />}
      </button>
    </span>
  );
}

/**
 * Shows the first three genres as chips and folds the others into one more: of 5 names, 3 get
 * their own chip and the last one stands for 2.
 */
function GenreChips({ names, size }: { names: string[]; size: 'tiny' | 'small' }) {
  const { t } = useTranslation('genres');
  const openGenre = useOpenGenre();
  const rest = names.slice(3);
  return (
    <>
      {names.slice(0, 3).map(name => {
        // May be undefined for a genre that can't be opened. Its chip then gets no handler, and a
        // click on it falls through to the row.
        const open = openGenre(name);
        const press = (event: MouseEvent) => {
          event.stopPropagation();
          open?.();
        };
        return (
          <TagChip key={name} size={size} text={t(name)} color={GENRE_CHIP_COLOR} onClick={open && press} />
        );
      })}
      {rest.length > 0 && (
        <TagChip size={size} color={GENRE_CHIP_COLOR} {...hiddenChips(rest.map(name => t(name)))} />
      )}
    </>
  );
}
