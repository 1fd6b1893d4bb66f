/*
 * Draws the chips that choose the filter and the search field, under a heading meant for screen
 * readers. It holds no state of its own: both controls read from the `yourLibrary` state and
 * dispatch to it, and the page's content follows from there.
 */
import { useTranslation } from 'react-i18next';
import {
  selectMyPlaylistsCount,
  selectMySchedulesCount,
  selectMyStationsCount,
} from '../../core/library/librarySelectors';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { Chip } from '../../kit/chips/Chip';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import { SearchField } from '../SearchField';

export function LibraryPageHeader() {
  const { t } = useTranslation(['home', 'navbar']);
  const dispatch = useAppDispatch();
  const filter = useAppSelector(({ yourLibrary }) => yourLibrary.pageFilter);
  const search = useAppSelector(({ yourLibrary }) => yourLibrary.pageSearch);
  // Kinds of which the user has no items get no chip, except the chosen one. A tab opened from the
  // URL thus keeps its chip while the counts are still 0. The selectors are hooks, so they are all
  // called here and not inside the filter below.
  const offered = {
    ALL: true,
    STATIONS: useAppSelector(selectMyStationsCount) > 0,
    PLAYLISTS: useAppSelector(selectMyPlaylistsCount) > 0,
    SCHEDULES: useAppSelector(selectMySchedulesCount) > 0,
    TRACKS: true,
  };
  return (
    <div className="library-page-header">
      <h1 style={VISUALLY_HIDDEN_STYLE}>{t('Your Library', { ns: 'navbar' })}</h1>
      <div className="library-page-chips">
        {(['ALL', 'STATIONS', 'PLAYLISTS', 'SCHEDULES', 'TRACKS'] as const)
          .filter(value => offered[value] || value === filter)
          .map(value => (
            <Chip
              key={value}
              text={t(value)}
              active={value === filter}
              ariaPressed={value === filter}
              onClick={() => dispatch(yourLibraryActions.setPageFilter({ filter: value }))}
            />
          ))}
      </div>
      <div className="library-page-search">
        <SearchField
          value={search}
          onChange={text => dispatch(yourLibraryActions.setPageSearch({ search: text }))}
        />
      </div>
    </div>
  );
}
