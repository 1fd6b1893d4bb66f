/*
 * Draws a row of the latest stations for the user's own business type. The type's name comes from
 * the store, goes into the query, and the answer is filtered by `useNewPremades` before it is
 * drawn. Until the name is known, the row shows skeletons and follows the loading of the business
 * types instead of its own request.
 */
import { useTranslation } from 'react-i18next';
import { pathTo, ROUTES } from '../../core/pages/routes';
import { useLoad } from '../../core/requests/useLoad';
import { stationsApi } from '../../core/stations/stationsApi';
import type { PremadeStation } from '../../core/stations/stationTypes';
import { listStatus } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { FailedRow } from '../../library/rows/LibraryRow';
import { useSubBusinessTypes } from '../businessTypes';
import { selectOwnBusinessType } from '../home/homeStatus';
import { PREMADES_PER_ROW, selectMayHandle } from '../premades';
import { useNewPremades } from './useNewPremades';

/**
 * One shared array keeps its identity between renders, so the memo in `useNewPremades` isn't
 * recomputed while there is no answer.
 */
const NO_STATIONS: PremadeStation[] = [];

export function LatestStationsForBusinessType() {
  const { t } = useTranslation(['home', 'businessType']);
  const mayHandle = useAppSelector(state => selectMayHandle(state, 'stations'));
  // Tells whether the user has a type at all, which is known before its name can be looked up.
  // Without it, a user with no type would see skeletons while the types load.
  const hasBusinessType = useAppSelector(({ auth }) => Boolean(auth.user?.business_type));
  const areTypesLoading = useAppSelector(({ enums }) => listStatus(enums, 'businessTypes') === 'waiting');
  const businessType = useAppSelector(state => selectOwnBusinessType(state)?.name);
  // Loads the names of the sub-business types, which the cards show.
  useSubBusinessTypes(mayHandle ? businessType : undefined);
  const query = { businessType, limit: PREMADES_PER_ROW, page: 1 };
  const load = useLoad(mayHandle && businessType ? query : null, stationsApi.fetchPreMadeStations);
  const items = useNewPremades(load.status === 'answered' ? load.answer : NO_STATIONS);

  // If the types have loaded but the user's isn't among them, this becomes false with no items,
  // and the row disappears instead of waiting forever.
  const isWaiting = businessType ? load.status === 'waiting' : areTypesLoading;
  if (!mayHandle || !hasBusinessType) return null;
  const titleEyebrow = t('Latest stations');
  const title = businessType && t(businessType, { ns: 'businessType' });
  if (load.status === 'failed') {
    return <FailedRow titleEyebrow={titleEyebrow} title={title ?? ''} onRetry={load.retry} />;
  }
  if (!isWaiting && items.length === 0) return null;
  return (
    <ExpandableItemList
      titleEyebrow={titleEyebrow}
      title={title ?? <Skeleton width={140} height={16} />}
      horizontalScroll
      className="has-captions"
      moreUrl={businessType && pathTo(ROUTES.BUSINESS_TYPE, businessType)}
      items={items}
      displaySkeletons={isWaiting}
    />
  );
}
