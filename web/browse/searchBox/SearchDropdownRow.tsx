/*
 * Draws what belongs to one row of the dropdown: its picture and texts, and separately the buttons
 * that lie over it. SearchHits puts the texts inside the option and the buttons after the list,
 * and the two meet through the place number handed to the styles. With a mouse or the keyboard the
 * active row gets its buttons; on touch screens each row that can be removed has one.
 */
import { memo, type CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import { isExternalTrack } from '../../core/tracks/trackRules';
import { IconButton } from '../../kit/buttons/IconButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { ItemContextMenu, ItemMenuButton } from '../../kit/menus/itemMenus';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { selectIsCurrent } from '../../media/currentItem';
import { PlayButton } from '../../playback/playButton/PlayButton';
import { isCatalogCategory, type FoundItem } from '../catalogue';
import { LicensingTag, useCanPlay } from '../foundItems';
import { getSearchItemPlayContext, KIND_TEXTS, searchItemCover, searchItemTitle } from '../searchItems';

/**
 * Memoized because the list renders again whenever another row becomes active, while the items
 * mostly stay the same.
 */
export const SearchDropdownRow = memo(function SearchDropdownRow({ item }: { item: FoundItem }) {
  const { t } = useTranslation(['search', 'playlist', 'meta']);
  const kind = t(KIND_TEXTS[item.type]);
  // False for other kinds and empty for a track without an artist. In both cases the subtitle is
  // the kind alone, without a dangling dot.
  const artist = item.type === 'TRACK' && item.artistName;
  const title = searchItemTitle(item);
  const subtitle = artist ? `${kind} • ${artist}` : kind;
  return (
    <>
      <LazyImage
        src={searchItemCover(item)}
        defaultSrc={DEFAULT_COVER_IMAGE}
        alt=""
        wrapperClassName="search-hit-cover"
      />
      <div className="search-hit-texts">
        <span className="search-hit-title" title={title}>
          {title}
        </span>
        <span className="search-hit-subtitle">
          {item.type === 'TRACK' && isExternalTrack(item) && <LicensingTag track={item} />}
          <span title={subtitle}>{subtitle}</span>
        </span>
      </div>
    </>
  );
});

/**
 * `place` counts the items from 0 and leaves out the search row above them. SearchHits marks the
 * list with the class `has-query` when that row is there.
 */
type RowButtonsProps = { item: FoundItem; place: number; onRemove?: () => void };

/** The buttons are placed over the row: an element with `role="option"` may not contain any. */
const placeRow = (place: number): CSSProperties & Record<'--place', number> => ({ '--place': place });

export function ActiveRowButtons({ item, place, onRemove }: RowButtonsProps) {
  const { t } = useTranslation(['search', 'controls']);
  const isCurrent = useAppSelector(state => selectIsCurrent(state, item.id));
  const canPlay = useCanPlay(item);
  const context = getSearchItemPlayContext(item);
  // Genres, moods and other categories have no buttons. This comes after the hooks, which must run
  // in the same order in each render, also when the active item changes its kind.
  if (isCatalogCategory(item)) return null;
  return (
    <ItemContextMenu item={item}>
      <div className="search-hit-buttons" style={placeRow(place)}>
        {context && canPlay && (
          <PlayButton
            size={14}
            context={context}
            isCurrent={isCurrent}
            image={searchItemCover(item)}
            mediaName={searchItemTitle(item)}
          />
        )}
        <ItemMenuButton item={item} className="icon-button" size={20} />
        {onRemove && <IconButton label={t('Clear')} icon={<CloseIcon size={12} />} onClick={onRemove} />}
      </div>
    </ItemContextMenu>
  );
}

/** On touch screens rows only have a button to remove them: a long press opens the menu. */
export function TouchedRowButton({ item, place, onRemove }: RowButtonsProps) {
  // Several of these buttons can be visible at once, so each label includes the title of its item.
  // SearchHits draws them just when it has an `onRemove`.
  const { t } = useTranslation('controls');
  return (
    <div className="search-hit-buttons" style={placeRow(place)}>
      <IconButton
        label={`${t('Clear')} ${searchItemTitle(item)}`}
        icon={<CloseIcon size={12} />}
        onClick={onRemove}
      />
    </div>
  );
}
