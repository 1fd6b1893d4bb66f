// What is known about the search field of the open menu. Only one menu is open at a time, so one set of
// marks serves all. Those of a click last until the end of its task: the menu tells of the click first and
// asks to be closed right after.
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

/** To be called with the key of every click in a menu. */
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

/** While somebody types, a submenu may open but none may close. */
export function resolveMenuOpenKeys(previous: string[], requested: string[]): string[] {
  const isSearching = !wasEntryClicked && (isFieldFocused || wasFieldClicked);
  return isSearching && previous.some(key => !requested.includes(key)) ? previous : requested;
}
