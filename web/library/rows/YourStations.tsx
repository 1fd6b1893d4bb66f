/*
 * Shows the user's stations in rows for the brand, the user and saved pre-made ones. Stations are
 * grouped first, and the search then filters each group. The caller can ask for some of the rows,
 * and the brand's row also needs a known brand name. Skeletons and the error follow the same
 * selection, so a row that isn't wanted doesn't appear in any state.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { fetchMyStations } from '../../core/library/libraryOperations';
import { selectMyStations } from '../../core/library/librarySelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { FailedRow, LibraryRow, useCreatorDescription, useLibrarySearch, WaitingRow } from './LibraryRow';
import type { LibraryRowProps } from './LibraryRow';
import { useLibraryStatus } from './libraryStatus';
import { groupLibraryStations } from './stationGroups';

/** Stations of the brand, the user's own, and those saved from pre-made ones. */
type StationGroup = 'admin' | 'user' | 'premade';

/**
 * Declared outside the component, so that the default is the same array on each render.
 */
const ALL_GROUPS: StationGroup[] = ['admin', 'user', 'premade'];

export function YourStations({
  isLibrary = false,
  groups = ALL_GROUPS,
}: LibraryRowProps & { groups?: readonly StationGroup[] }) {
  const { t } = useTranslation('home');
  const user = useAppSelector(selectUser);
  const stations = useAppSelector(selectMyStations);
  const status = useLibraryStatus('myStations', stations);
  const search = useLibrarySearch(isLibrary);
  const getDescription = useCreatorDescription();
  const dispatch = useAppDispatch();

  // Grouping depends only on stations and user, so typing in the search doesn't repeat it.
  const grouped = useMemo(() => groupLibraryStations(stations, user), [stations, user]);
  const brandName = user?.brandName?.trim();
  const brand = search(grouped.brand);
  const own = search(grouped.own);
  // Without a brand name, the brand's stations must not get lost, so they follow the user's own:
  // Own and Brand share the row "Your stations". With a name, each has a row of its own.
  const rows = [
    {
      group: 'admin',
      title: t('Stations by {{brandName}}', { brandName }),
      items: brandName ? brand : [],
      isWanted: Boolean(brandName),
    },
    { group: 'user', title: t('Your stations'), items: brandName ? own : [...own, ...brand], isWanted: true },
    { group: 'premade', title: t('Stations you saved'), items: search(grouped.saved), isWanted: true },
  ] as const;
  // `groups` selects rows but doesn't order them. The order is that of `rows`.
  const wanted = rows.filter(({ group, isWanted }) => isWanted && groups.includes(group));

  // On the home page, the row with the brand's stations shows neither skeleton nor error: `HomeSections` renders its
  // skeleton, and the row "Your stations" shows the error.
  const hasOwnRows = wanted.some(({ group }) => group !== 'admin');
  if (status === 'waiting') {
    return hasOwnRows && wanted.map(({ group, title }) => <WaitingRow key={group} title={title} />);
  }
  if (status === 'failed') {
    // The row "Your stations" carries the error for all groups, since one request loads them all.
    return hasOwnRows && <FailedRow title={t('Your stations')} onRetry={() => dispatch(fetchMyStations())} />;
  }
  return wanted.map(
    ({ group, title, items }) =>
      items.length > 0 && (
        <LibraryRow key={group} title={title} items={items} getDescription={getDescription} />
      ),
  );
}
