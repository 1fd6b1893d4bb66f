/*
 * Renders the home page row of at most 12 pre-made stations for the user's business type. It
 * depends on two loads in order: the list of business types, which yields the name of the type,
 * and then the stations, which are requested by that name. Title, link and retry therefore all
 * depend on whether the name is known yet.
 */
import { useTranslation } from 'react-i18next';
import { fetchBusinessTypes } from '../../core/enums/enumsOperations';
import { fetchStationsMadeForYou } from '../../core/home/homeOperations';
import { pathTo, ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { MediaItemList } from '../../media/MediaItemList';
import { FailedRow, useCreatorDescription } from '../../library/rows/LibraryRow';
import { selectOwnBusinessType, selectStationsForYouStatus } from './homeStatus';

const MAX_ITEMS = 12;

/** Pre-made stations for the user's business type. */
export function StationsMadeForYou() {
  const { t } = useTranslation(['home', 'businessType']);
  const mayHandle = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  const businessType = useAppSelector(state => selectOwnBusinessType(state)?.name);
  const stations = useAppSelector(({ home }) => home.stationsForYou);
  const status = useAppSelector(selectStationsForYouStatus);
  const getDescription = useCreatorDescription();
  const dispatch = useAppDispatch();
  if (!mayHandle || status === 'empty') return null;

  const titles = {
    // The name is unknown until the list of business types is loaded.
    title: businessType ? t(businessType, { ns: 'businessType' }) : t('you'),
    titleEyebrow: t('Stations made for', { name: '' }).trim(),
  };
  // The status covers both loads: while no business type is found it reports a failure of that
  // list, and afterwards a failure of the stations. So the name tells which of the two to repeat.
  if (status === 'failed') {
    const retry = () => {
      if (businessType) void dispatch(fetchStationsMadeForYou({ businessType, force: true }));
      // `useHomeLoads` loads the stations as soon as the business type is known.
      else void dispatch(fetchBusinessTypes());
    };
    return <FailedRow {...titles} onRetry={retry} />;
  }
  return (
    <MediaItemList
      {...titles}
      horizontalScroll
      className="has-captions"
      moreUrl={businessType && pathTo(ROUTES.BUSINESS_TYPE, businessType)}
      items={stations.slice(0, MAX_ITEMS)}
      displaySkeletons={status === 'waiting'}
      getDescription={getDescription}
    />
  );
}
