import { useEffect, useRef, type FocusEvent, type KeyboardEvent } from 'react';
import { Input, type InputRef, type MenuProps } from 'antd';
import { matches } from '../../core/comparable';
import { stopEvent } from '../screen/stopEvent';
import { clearMenuSearchFocus, markMenuSearchFocused, SEARCH_KEY_PREFIX } from './menuSearch';
import './searchableMenu.css';

export type MenuItems = NonNullable<MenuProps['items']>;
export type MenuItem = MenuItems[number];

type SearchableMenuOptions<T extends { name: string }> = {
  items: readonly T[];
  /** With more items the menu has a search field. */
  mostWithoutSearch?: number;
  /** Unique among the searchable submenus of a menu. */
  searchKey: string;
  searchQuery: string;
  onSearchChange: (text: string) => void;
  searchPlaceholder: string;
  noResultsLabel: string;
  /** An entry above the items, such as "New playlist". */
  leadingItem?: MenuItem;
  mapItem: (item: T) => MenuItem;
  dividerKey: string;
};

export function buildSearchableMenuItems<T extends { name: string }>({
  items,
  mostWithoutSearch = 2,
  searchKey,
  searchQuery,
  onSearchChange,
  searchPlaceholder,
  noResultsLabel,
  leadingItem,
  mapItem,
  dividerKey,
}: SearchableMenuOptions<T>): MenuItems {
  const isSearchable = items.length > mostWithoutSearch;
  const query = isSearchable ? searchQuery.trim() : '';
  const found = items.filter(({ name }) => matches(query, name));

  const entries: MenuItems = [];
  const addDivider = (key: string) => entries.push({ type: 'divider', key });
  if (isSearchable) {
    entries.push({
      key: SEARCH_KEY_PREFIX + searchKey,
      className: 'actions-menu-search',
      label: <SearchField text={searchQuery} placeholder={searchPlaceholder} onChange={onSearchChange} />,
    });
    if (leadingItem) addDivider(`${dividerKey}-after-search`);
  }
  if (leadingItem) entries.push(leadingItem);
  if (found.length > 0) {
    if (entries.length > 0) addDivider(dividerKey);
    entries.push(...found.map(mapItem));
  } else if (query) {
    if (leadingItem) addDivider(dividerKey);
    entries.push({ key: `menu-no-results-${searchKey}`, label: noResultsLabel, disabled: true });
  }
  return entries;
}

type SearchFieldProps = { text: string; placeholder: string; onChange: (text: string) => void };

/** Stops clicks and all keys except Escape. Otherwise the menu around the field would handle them. */
function SearchField({ text, placeholder, onChange }: SearchFieldProps) {
  const input = useRef<InputRef>(null);
  const field = useRef<HTMLDivElement>(null);
  const findEntry = () => field.current?.closest('li');

  useEffect(() => {
    // The menu's arrow keys focus the entry around the field: pass the focus on to the field.
    const entry = findEntry();
    const enter = () => input.current?.focus();
    entry?.addEventListener('focus', enter);
    return () => entry?.removeEventListener('focus', enter);
  }, []);

  const press = (event: KeyboardEvent) => {
    const next = findEntry()?.parentElement?.querySelector<HTMLElement>(
      '.actions-menu-search ~ [role="menuitem"]',
    );
    const leadsOn = event.key === 'ArrowDown' || (event.key === 'Tab' && !event.shiftKey);
    if (leadsOn && next) {
      event.preventDefault();
      next.focus();
    }
    if (event.key === 'Escape') clearMenuSearchFocus();
    else event.stopPropagation();
  };
  const noteBlur = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) clearMenuSearchFocus();
  };
  return (
    <div
      ref={field}
      role="presentation"
      className="actions-menu-search__field"
      onClick={stopEvent}
      onMouseDown={stopEvent}
      onPointerDown={stopEvent}
      onKeyDown={press}
      onFocus={markMenuSearchFocused}
      onBlur={noteBlur}
    >
      <Input
        ref={input}
        value={text}
        placeholder={placeholder}
        aria-label={placeholder}
        onChange={event => onChange(event.target.value)}
      />
    </div>
  );
}
