/*
 * Splits the user's playlists into up to three rows: created by the user, made for the user, and
 * saved from pre-made ones. The status of the list is checked first and may replace the rows with
 * skeletons or a single error. After that, the search filters the playlists, their order is
 * reversed, and each one lands in exactly one row.
 */
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { fetchMyPlaylists } from '../../core/library/libraryOperations';
import { selectIsSharedWithMe, selectMyPlaylists } from '../../core/library/librarySelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { FailedRow, LibraryRow, useCreatorDescription, useLibrarySearch, WaitingRow } from './LibraryRow';
import type { LibraryRowProps } from './LibraryRow';
import { useLibraryStatus } from './libraryStatus';
import { isCreatedByUser } from './stationGroups';

/** Playlists that the user has created, that curators or the brand have made for the user, and saved pre-made ones. */
export function YourPlaylists({ isLibrary = false }: LibraryRowProps) {
  const { t } = useTranslation('home');
  const user = useAppSelector(selectUser);
  const playlists = useAppSelector(selectMyPlaylists);
  const status = useLibraryStatus('myPlaylists', playlists);
  // A single shared playlist is enough to name the brand as origin of the whole row. The
  // unfiltered list is used, so a search doesn't change the eyebrow.
  const isFromBrand = useAppSelector(state => playlists.some(each => selectIsSharedWithMe(state, each)));
  const search = useLibrarySearch(isLibrary);
  const getDescription = useCreatorDescription();
  const dispatch = useAppDispatch();

  // These titles are shared by the skeletons and the final rows, so they don't change when loading
  // ends.
  const saved = { title: t('Playlists you saved') };
  const madeForUser = {
    title: t('Playlists made for you'),
    titleEyebrow: t(isFromBrand ? 'by your brand' : 'Curated by Orvalia'),
  };
  if (status === 'waiting') {
    return (
      <>
        <WaitingRow {...saved} />
        <WaitingRow {...madeForUser} />
      </>
    );
  }
  if (status === 'failed') {
    // One error stands for all three rows, as they come from the same request.
    return <FailedRow title={t('Your playlists')} onRetry={() => dispatch(fetchMyPlaylists())} />;
  }
  const found = search(playlists).toReversed();
  // The pre-made origin is checked before the creator. A playlist with both the user as creator
  // and a `preMadeOriginId` belongs to the saved row only.
  const fresh = found.filter(({ preMadeOriginId }) => !preMadeOriginId);
  const rows = [
    { title: t('Your playlists'), items: fresh.filter(({ createdBy }) => isCreatedByUser(createdBy, user)) },
    { ...madeForUser, items: fresh.filter(({ createdBy }) => !isCreatedByUser(createdBy, user)) },
    { ...saved, items: found.filter(({ preMadeOriginId }) => preMadeOriginId) },
  ];
  // The title is the key, so the titles of the three rows have to differ. Rows without items are
  // left out.
  return rows.map(
    row => row.items.length > 0 && <LibraryRow key={row.title} getDescription={getDescription} {...row} />,
  );
}
