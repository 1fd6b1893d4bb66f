import type { GenreState } from '../../core/genre/genreTypes';
import type { PremadeKind, Premades } from '../premades';

/** A section with pre-made items for one business type, or for all of them. */
export type BusinessGroup = {
  kind: PremadeKind;
  /** Name of the business type; null for all of them. */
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
  /** The user's business type, if the service lists it. */
  ownType: string | undefined;
};

/** On mood pages, the items for the user's business type are requested only after the page has loaded. */
const isOwnPending = (genre: GenreState, kind: PremadeKind, { type, ownType = '' }: Page) =>
  type === 'mood' && ownType !== '' && genre.businessTypeAvailability?.[ownType]?.[kind] !== false;

/**
 * The sections with stations or playlists. Those without items are still loading. If there is nothing for the selected
 * business types, the section for all business types stays.
 */
export function listBusinessGroups(genre: GenreState, kind: PremadeKind, page: Page): BusinessGroup[] {
  const { loaded, chosen } = readRows(genre, kind);
  const isChosen = genre.selectedBusinessTypeIds.length > 0;
  // `loaded` may contain an old name of the user's business type. `ownType` is the current one.
  const ofBusiness = isChosen
    ? genre.selectedBusinessTypeIds.flatMap((id): BusinessGroup[] => {
        const items = chosen.find(row => row.id === id)?.items ?? [];
        const isLoading =
          genre.filteringBusinessTypeIds.includes(id) &&
          genre.businessTypeAvailability?.[id]?.[kind] !== false;
        return items.length > 0 || isLoading ? [{ kind, id, items }] : [];
      })
    : isOwnPending(genre, kind, page)
      ? []
      : loaded.map(({ id, items }) => ({ kind, id: page.ownType ?? id, items }));
  if (ofBusiness.length > 0) return ofBusiness;
  const own = genre[kind].slice(0, OWN_COUNT[kind]);
  const isLoading = genre.loading || (!isChosen && isOwnPending(genre, kind, page));
  return own.length > 0 || isLoading ? [{ kind, id: null, items: own }] : [];
}

/** Sections of the business type that was selected last come first, and stations come before playlists. */
export function sortByChoice(
  groups: readonly BusinessGroup[],
  chosenIds: readonly string[],
  ownType = '',
): BusinessGroup[] {
  const placeOf = ({ id }: BusinessGroup) => {
    const place = chosenIds.indexOf(id ?? ownType);
    return place < 0 ? chosenIds.length : place;
  };
  return groups.toSorted((a, b) => placeOf(a) - placeOf(b));
}
