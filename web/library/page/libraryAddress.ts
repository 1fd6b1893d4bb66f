import type { LibraryFilter, LibraryOrderBy, YourLibraryState } from '../../core/library/libraryTypes';
import type { OrderDirection, ViewMode } from '../../core/listTypes';
import { withValues } from '../../core/pages/useQueryChange';

/** The state of the page that is in the URL. */
export type LibraryPageState = Pick<
  YourLibraryState,
  'pageSearch' | 'pageFilter' | 'pageView' | 'pageOrderBy' | 'pageOrderDirection'
>;

type Choice<T> = readonly [word: string, value: T];
/** The first choice is the default, which is left out of the URL. */
type Choices<T> = readonly [Choice<T>, ...Choice<T>[]];

const TABS: Choices<LibraryFilter> = [
  ['all', 'ALL'],
  ['stations', 'STATIONS'],
  ['playlists', 'PLAYLISTS'],
  ['schedules', 'SCHEDULES'],
  ['tracks', 'TRACKS'],
];
const VIEWS: Choices<ViewMode> = [
  ['grid', 'GRID'],
  ['list', 'LIST'],
  ['compact', 'COMPACT'],
];
const ORDERS: Choices<LibraryOrderBy> = [
  ['id', 'id'],
  ['name', 'name'],
  ['type', 'type'],
  ['createdBy', 'createdBy'],
  ['enabledZones', 'enabledZones'],
];
const DIRECTIONS: Choices<OrderDirection> = [
  ['asc', 'asc'],
  ['desc', 'desc'],
];

const findValue = <T>(choices: Choices<T>, word: string | null) =>
  (choices.find(([each]) => each === word) ?? choices[0])[1];

const findWord = <T>([, ...others]: Choices<T>, value: T) =>
  others.find(([, each]) => each === value)?.[0] ?? '';

/** Invalid parameters count as the default. */
export const readAddress = (query: URLSearchParams): LibraryPageState => ({
  pageSearch: query.get('search') ?? '',
  pageFilter: findValue(TABS, query.get('tab')),
  pageView: findValue(VIEWS, query.get('view')),
  pageOrderBy: findValue(ORDERS, query.get('sort')),
  pageOrderDirection: findValue(DIRECTIONS, query.get('dir')),
});

/** Writes the page's state to the URL parameters, and keeps parameters that it doesn't know. */
export const writeAddress = (query: URLSearchParams, page: LibraryPageState) =>
  withValues(query, {
    search: page.pageSearch,
    tab: findWord(TABS, page.pageFilter),
    view: findWord(VIEWS, page.pageView),
    sort: findWord(ORDERS, page.pageOrderBy),
    dir: findWord(DIRECTIONS, page.pageOrderDirection),
  });
