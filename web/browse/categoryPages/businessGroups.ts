import type { GenreState } from '../../core/genre/genreTypes';
import type { PremadeKind, Premades } from '../premades';

/** A section of a page: what was made for one kind of business, or whatever there is for the page. */
export type BusinessGroup = {
  kind: PremadeKind;
  /** Name of the business type; null for the page's own. */
  id: string | null;
  items: readonly Premades[PremadeKind][];
};

const OWN_COUNT = { stations: 12, playlists: 10 };

type Rows = readonly { id: string; items: readonly Premades[PremadeKind][] }[];

function readRows(genre: GenreState, kind: PremadeKind): { loaded: Rows; chosen: Rows } {
  if (kind === 'stations') {
    const read = (rows: GenreState['businessTypeStations']): Rows =>
      rows.map(({ id, stations }) => ({ id, items: stations }));
    return { loaded: read(genre.businessTypeStations), chosen: read(genre.filteredBusinessTypeStations) };
  }
  const read = (rows: GenreState['businessTypePlaylists']): Rows =>
    rows.map(({ id, playlists }) => ({ id, items: playlists }));
  return { loaded: read(genre.businessTypePlaylists), chosen: read(genre.filteredBusinessTypePlaylists) };
}

type Page = {
  type: 'genre' | 'mood';
  /** The user's kind of business, if it is a known one. */
  ownType: string | undefined;
};

/** The user's own kind of business keeps its place while nobody knows yet what there is for it. */
function isOwnAwaited(genre: GenreState, kind: PremadeKind, { type, ownType = '' }: Page): boolean {
  const isThere = genre.businessTypeAvailability?.[ownType]?.[kind];
  if (!ownType || isThere === false) return false;
  return genre.loading || (type === 'mood' && (genre.businessTypeAvailability === null || isThere === true));
}

/** The sections of one kind. Those without items are still loading. */
export function listBusinessGroups(genre: GenreState, kind: PremadeKind, page: Page): BusinessGroup[] {
  const { loaded, chosen } = readRows(genre, kind);
  if (genre.selectedBusinessTypeIds.length > 0) {
    return genre.selectedBusinessTypeIds.flatMap((id): BusinessGroup[] => {
      const items = chosen.find(row => row.id === id)?.items ?? [];
      const isComing =
        genre.filteringBusinessTypeIds.includes(id) && genre.businessTypeAvailability?.[id]?.[kind] !== false;
      return items.length > 0 || isComing ? [{ kind, id, items }] : [];
    });
  }
  // The service may have asked under a former name of the type.
  if (loaded.length > 0) return loaded.map(({ id, items }) => ({ kind, id: page.ownType ?? id, items }));
  if (isOwnAwaited(genre, kind, page)) return [{ kind, id: page.ownType ?? null, items: [] }];
  const own = genre[kind].slice(0, OWN_COUNT[kind]);
  return own.length > 0 || genre.loading ? [{ kind, id: null, items: own }] : [];
}

/** The sections of the kind of business that was chosen last come first, stations before playlists. */
export function sortByChoice(
  groups: readonly BusinessGroup[],
  chosenIds: readonly string[],
): BusinessGroup[] {
  const placeOf = ({ id }: BusinessGroup) => {
    const place = chosenIds.indexOf(id ?? '');
    return place < 0 ? chosenIds.length : place;
  };
  return groups.toSorted((a, b) => placeOf(a) - placeOf(b));
}
