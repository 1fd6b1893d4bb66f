/*
 * Shows the page of the business type named in the address. It looks the type up in the loaded
 * list, handles a missing one, and passes `CategoryPage` the callbacks that load and refresh the
 * tracks. Below that come the filter for sub-types, the stations and the seasonal lists.
 */
import { useTranslation } from 'react-i18next';
import { Navigate, useParams } from 'react-router';
import { businessPage, fetchBusinessTracks, refreshBusinessTracks } from '../../core/genre/genreOperations';
import { ROUTES } from '../../core/pages/routes';
import { useDocumentTitle } from '../../core/pages/useDocumentTitle';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { useBusinessTypes } from '../businessTypes';
import { ListLoadError } from '../ListLoadError';
import { SeasonalPlaylists } from '../SeasonalPlaylists';
import { SeasonalStations } from '../SeasonalStations';
import { BusinessTypeStationsSection } from './BusinessTypeStationsSection';
import { CategoryPage } from './CategoryPage';
import { SubBusinessTypeFilter } from './SubBusinessTypeFilter';

export function BusinessTypePage({ container }: PageProps) {
  const { t } = useTranslation('businessType');
  const { businessId = '' } = useParams();
  const { businessTypes } = useBusinessTypes();
  // Only the name is lower-cased here, so the id in the address has to be lower-case: 'hotel'
  // finds 'Hotel'.
  const businessType = businessTypes.find(({ name }) => name.toLowerCase() === businessId);
  const dispatch = useAppDispatch();
  useDocumentTitle(businessType && t(businessType.name), '');

  // An empty list means that the types haven't arrived, so the id can't be judged yet. Only a
  // filled list without a match leads to the error page, and `replace` keeps the bad address out
  // of the history.
  if (!businessType) {
    const areTypesKnown = businessTypes.length > 0;
    return areTypesKnown ? (
      <Navigate replace to={ROUTES.NOT_FOUND} />
    ) : (
      <ListLoadError list="businessTypes" />
    );
  }
  const { name, image } = businessType;
  // Requests use the untranslated `name`, and only texts on display go through `t`. The `key`
  // remounts the content when the type changes, so no state carries over from one type to the
  // next.
  return (
    <CategoryPage
      container={container}
      name={t(name)}
      image={image}
      page={businessPage(name)}
      onLoad={() => dispatch(fetchBusinessTracks(name))}
      onRefresh={() => void dispatch(refreshBusinessTracks(name))}
    >
      <BusinessTypeContent key={name} name={t(name)} businessTypeId={name} />
    </CategoryPage>
  );
}

function BusinessTypeContent({ name, businessTypeId }: { name: string; businessTypeId: string }) {
  // This permission only governs the stations section; the seasonal lists are rendered either way.
  const mayHandleStations = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  return (
    <>
      <SubBusinessTypeFilter businessTypeId={businessTypeId} />
      {mayHandleStations && <BusinessTypeStationsSection name={name} businessTypeId={businessTypeId} />}
      <SeasonalStations businessTypeId={businessTypeId} horizontalScroll={false} />
      <SeasonalPlaylists businessTypeId={businessTypeId} horizontalScroll={false} />
    </>
  );
}
