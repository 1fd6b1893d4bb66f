/*
 * Lists the found or recent items as options for a field that keeps the focus. The active row is
 * state in here; arrow keys change it through the ref, and the pointer does so by moving over a
 * row. Its id is reported upwards, so the field can name it as its active descendant. Rows are
 * counted from 0 including the search row, if there is one, whereas items are counted without it,
 * so `firstItem` converts between the two.
 */
import { useEffect, useImperativeHandle, useState, type ReactNode, type Ref } from 'react';
import { useTranslation } from 'react-i18next';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import type { FoundItem } from '../catalogue';
import { FoundItemMenu } from '../foundItems';
import { useOpenSearchItem } from '../searchItems';
import { quote } from '../../texts/formats';
import { ActiveRowButtons, SearchDropdownRow, TouchedRowButton } from './SearchDropdownRow';

/** Lets the search field, which keeps the focus, control the list. */
export type HitKeys = {
  /**
   * The step is 1 for down and -1 for up, and the list wraps round at both ends.
   */
  move: (step: number) => void;
  /** Returns whether there was an active row. */
  selectActive: () => boolean;
};

type SearchHitsProps = {
  ref: Ref<HitKeys>;
  label: string;
  items: readonly FoundItem[];
  /** If set, the first row searches for this text. */
  query?: string;
  onActiveChange: (id: string | undefined) => void;
  onSubmit: () => void;
  onClose: () => void;
  onRemove?: (item: FoundItem) => void;
};

/**
 * Also used by the field for `aria-controls`, so a page can hold one such list at a time.
 */
export const HITS_ID = 'search-hits';

const toId = (row: number) => `search-hit-${row}`;

/**
 * Can't be mistaken for the key of an item, since those contain a space.
 */
const QUERY_ROW = 'query';
/**
 * The type is part of the key because a genre and a mood, for example, may share an id.
 */
const toKey = ({ type, id }: FoundItem) => `${type} ${id}`;

export function SearchHits({
  ref,
  label,
  items,
  query = '',
  onActiveChange,
  onSubmit,
  onClose,
  onRemove,
}: SearchHitsProps) {
  const { t } = useTranslation('search');
  const open = useOpenSearchItem();

  // The active row stays active while results are added around it, but not when the text changes.
  const rows = [...(query ? [QUERY_ROW] : []), ...items.map(toKey)];
  // Remembers the key of the row instead of its index. If results push a row from index 2 to 4,
  // its key is still found there. A key that is gone, or the empty one, gives -1: no active row.
  const [marked, setMarked] = useState({ query, key: '' });
  const activeRow = marked.query === query ? rows.indexOf(marked.key) : -1;
  // Moving the pointer within a row calls this again and again, so an unchanged row sets no state.
  const activate = (row: number) => row !== activeRow && setMarked({ query, key: rows[row] ?? '' });
  const activeId = activeRow < 0 ? undefined : toId(activeRow);
  // The cleanup clears the id when the list disappears, so the field doesn't refer to a row that
  // no longer exists.
  useEffect(() => {
    onActiveChange(activeId);
    return () => onActiveChange(undefined);
  }, [activeId, onActiveChange]);

  const isTouched = matchMedia('(hover: none)').matches;
  const firstItem = query ? 1 : 0;
  // Undefined when no row or the search row is active, as the index is then negative: with a
  // query, row 0 gives items[-1].
  const activeItem = items[activeRow - firstItem];
  const select = (item: FoundItem) => {
    onClose();
    open(item);
  };
  // Has no dependencies, so the handle is renewed in each render and sees the current rows.
  useImperativeHandle(ref, () => ({
    move(step) {
      // Up without an active row starts from 0, so ten rows give (0 - 1 + 10) % 10 = 9, the last
      // one. Down starts from -1 and gives 0. Adding the length keeps the remainder from being
      // negative. The list must have a row, which holds because recent items are drawn just when
      // there are some.
      const from = activeRow < 0 && step < 0 ? 0 : activeRow;
      const next = (from + step + rows.length) % rows.length;
      activate(next);
      document.getElementById(toId(next))?.scrollIntoView({ block: 'nearest' });
    },
    selectActive() {
      if (activeItem) select(activeItem);
      else if (activeRow === 0) onSubmit();
      return activeRow >= 0;
    },
  }));

  const state = (row: number) => ({ row, isActive: row === activeRow, onActivate: activate });
  return (
    <div className={`search-hits ${query ? 'has-query' : ''}`}>
      <div id={HITS_ID} role="listbox" aria-label={label}>
        {query && (
          <Hit {...state(0)} className="search-hit-query" onChoose={onSubmit}>
            <SearchIcon size={18} />
            <span>
              {t('Search for')} <b>{quote(query)}</b>
            </span>
          </Hit>
        )}
        {items.map((item, at) => (
          <FoundItemMenu key={toKey(item)} item={item}>
            <Hit {...state(at + firstItem)} onChoose={() => select(item)}>
              <SearchDropdownRow item={item} />
            </Hit>
          </FoundItemMenu>
        ))}
      </div>
      {items.map((item, place) => {
        // Touch screens have no hovering, so there the remove buttons of all rows are visible;
        // elsewhere the buttons follow the active row.
        const Buttons = isTouched ? TouchedRowButton : ActiveRowButtons;
        const isShown = isTouched ? onRemove : item === activeItem;
        const remove = onRemove && (() => onRemove(item));
        return isShown && <Buttons key={toKey(item)} item={item} place={place} onRemove={remove} />;
      })}
    </div>
  );
}

type HitProps = {
  row: number;
  isActive: boolean;
  onActivate: (row: number) => void;
  onChoose: () => void;
  className?: string;
  children: ReactNode;
};

/**
 * The negative tab index keeps the rows out of the Tab order, since the arrow keys in the field
 * move through them.
 */
const Hit = ({ row, isActive, onActivate, onChoose, className = '', children }: HitProps) => (
  // oxlint-disable-next-line jsx-a11y/click-events-have-key-events -- the input handles the keys
  <div
    id={toId(row)}
    role="option"
    tabIndex={-1}
    aria-selected={isActive}
    className={`search-hit ${className}`}
    // Not `onMouseEnter`: that also fires when the list opens below a resting pointer.
    onMouseMove={() => onActivate(row)}
    onClick={onChoose}
  >
    {children}
  </div>
);
