// State of the search field in the open menu. It is global, because only one menu is open at a time. A click sets
// `wasFieldClicked` or `wasEntryClicked` for a moment, because Ant Design asks to close the menu right after it.
let isFieldFocused = false;
let wasFieldClicked = false;
let wasEntryClicked = false;

export const SEARCH_KEY_PREFIX = 'menu-search-';

export function markMenuSearchFocused(): void {
  isFieldFocused = true;
}

export function clearMenuSearchFocus(): void {
  isFieldFocused = false;
}

export const wasMenuSearchClicked = () => wasFieldClicked;

/** Call this with the `key` of each menu entry that is clicked. */
export function recordMenuClick(key: string): void {
  const isField = key.startsWith(SEARCH_KEY_PREFIX);
  wasFieldClicked = isField;
  if (!isField) {
    isFieldFocused = false;
    wasEntryClicked = true;
  }
  queueMicrotask(() => {
    wasFieldClicked = false;
    wasEntryClicked = false;
  });
}

/** While the user types in the search field, submenus may open, but none may close. */
export function resolveMenuOpenKeys(previous: string[], requested: string[]): string[] {
  const isSearching = !wasEntryClicked && (isFieldFocused || wasFieldClicked);
  return isSearching && previous.some(key => !requested.includes(key)) ? previous : requested;
}
