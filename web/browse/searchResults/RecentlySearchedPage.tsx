/*
 * Lists the items kept in the search history, which live in the store. Single entries can be
 * removed and a link clears them all; both dispatch to the history slice, and the page follows
 * because it reads its items from there.
 */
import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { searchHistoryActions } from '../../core/search/searchHistorySlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { getItemDescription } from '../../media/mediaItem';
import { MediaItemList } from '../../media/MediaItemList';
import { ChipPage } from '../ChipPage';

/** What the user opened from search results. */
export function RecentlySearchedPage() {
  const { t } = useTranslation('search');
  const items = useAppSelector(({ searchHistory }) => searchHistory.items);
  const dispatch = useAppDispatch();
  // The link exists only while there are items. Its click handler clears the history first and the
  // navigation follows, so the user lands on the search page instead of staying on an emptied
  // list.
  return (
    <ChipPage title={t('Recent Searches')} header={null}>
      <MediaItemList
        multipleRows
        disableHideTitle
        title={t('Recent Searches')}
        items={items}
        getDescription={getItemDescription}
        onItemDelete={({ id }) => dispatch(searchHistoryActions.removeItem({ id }))}
        emptyState={<EmptyState icon={<SearchIcon size={48} />} title={t('No recent searches')} />}
        extra={
          items.length > 0 && (
            <Link
              className="showMore"
              to={ROUTES.SEARCH}
              onClick={() => dispatch(searchHistoryActions.clearItems())}
            >
              {t('Clear recent searches')}
            </Link>
          )
        }
      />
    </ChipPage>
  );
}
