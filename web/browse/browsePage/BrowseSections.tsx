/*
 * Puts together the rows of the browse sections that mix several kinds of content. The overview of
 * all sections keeps one piece of state, the items displayed at the top, and uses it to leave
 * these out of the rows further down. Both compositions pass the library ids to the seasonal rows
 * as exclusions, so music found there isn't offered again. The rows take care of their own loading
 * and of hiding themselves.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/store/hooks';
import { BusinessTypesRow, GenresRow, MoodsRow } from '../categories/CategoryRows';
import { CuratedPlaylistsRow } from '../CuratedPlaylistsRow';
import { DeferredSection } from '../DeferredSection';
import type { PremadeKind } from '../premades';
import { SeasonalPlaylists } from '../SeasonalPlaylists';
import { SeasonalStations } from '../SeasonalStations';
import { LatestPremades } from './LatestPremades';
import { LatestStationsForBusinessType } from './LatestStationsForBusinessType';
import { RecommendedPremades } from './RecommendedPremades';
import { StationsByBusinessType } from './StationsByBusinessType';
import { TopCategoriesList, type RecommendedItem } from './TopCategoriesList';
import { useLibraryIdsAtOpening, useNewPremades } from './useNewPremades';

/**
 * Typed as a list of items, so that the state below gets this type rather than that of an empty
 * array.
 */
const NOTHING: readonly RecommendedItem[] = [];

/** Some items of each section. Genres and business types at the top are not repeated below. */
export function BrowseAllSections() {
  const libraryIds = useLibraryIdsAtOpening();
  // `TopCategoriesList` reports what it displays through the setter. React keeps the setter the
  // same between renders, so passing it directly doesn't give the list a new callback each time.
  const [top, setTop] = useState(NOTHING);
  // If the top shows the genres 1 and 2 and the business type 7, `idsOf('genres')` gives 1 and 2,
  // and `idsOf('business')` gives 7.
  const idsOf = (wanted: RecommendedItem['category']) =>
    top.filter(({ category }) => category === wanted).map(({ id }) => id);
  return (
    <>
      <TopCategoriesList onDisplayedChange={setTop} />
      <LatestStationsForBusinessType />
      <SeasonalStations excludeStationIds={libraryIds} />
      <SeasonalPlaylists excludePlaylistIds={libraryIds} />
      <GenresRow excludeIds={idsOf('genres')} />
      <MoodsRow />
      <BusinessTypesRow excludeIds={idsOf('business')} />
      <RecentPlaylists />
      {/* Only rendered when the user scrolls here, because it sends a request for each business type. */}
      <DeferredSection fullWidth>
        <StationsByBusinessType />
      </DeferredSection>
    </>
  );
}

function RecentPlaylists() {
  const { t } = useTranslation('home');
  // The store's playlists pass through `useNewPremades` before the row gets them. If none is left
  // after a successful load, the row hides itself.
  const items = useNewPremades(useAppSelector(({ browse }) => browse.curatedPlaylists));
  const title = t('Explore recently designed playlists by Orvalia curators');
  return <CuratedPlaylistsRow title={title} items={items} />;
}

/**
 * The `key` makes React build the recommendations anew when the kind changes, so no state of the
 * playlists carries over to the stations. The latest items have no key and receive the new kind as
 * a changed prop.
 */
export function BrowsePremadeSections({ kind }: { kind: PremadeKind }) {
  const libraryIds = useLibraryIdsAtOpening();
  return (
    <>
      {kind === 'stations' ? (
        <SeasonalStations excludeStationIds={libraryIds} />
      ) : (
        <SeasonalPlaylists excludePlaylistIds={libraryIds} />
      )}
      <RecommendedPremades key={kind} kind={kind} />
      <LatestPremades kind={kind} />
    </>
  );
}
