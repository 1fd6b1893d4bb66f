/*
 * Lists the music that can be scheduled, below the view selector and a search field. `useSections`
 * joins the user's library from the store with the pre-made and recently played music that
 * `loadSidebar` fetches, and `buildSidebarSections` turns both into filtered lists. Typing in the
 * search field filters what is already there, because the search text isn't part of the question
 * for `loadSidebar`. Skeletons are shown while that load is waiting, and empty sections are left
 * out.
 */
import { memo, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../../core/auth/authSelectors';
import { selectMyPlaylists, selectMyStations } from '../../../core/library/librarySelectors';
import { useLoad } from '../../../core/requests/useLoad';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { Skeleton } from '../../../kit/waiting/Skeleton';
import { SearchField } from '../../../library/SearchField';
import { ScheduleViewSelector } from '../calendar/ScheduleViewSelector';
import { loadSidebar, type SidebarQuestion } from './loadSidebar';
import { SidebarSection, type SidebarDrag } from './SidebarSection';
import { buildSidebarSections, SIDEBAR_SECTIONS } from './sidebarItems';
import './ScheduleFullscreenSidebar.css';

/**
 * A section that is added to `SIDEBAR_SECTIONS` needs an entry here too, or it has no key for its
 * title.
 */
const TITLES = {
  recent: 'Recently played',
  stations: 'yourStations',
  playlists: 'yourPlaylists',
  premadeStations: 'Stations for you',
  premadePlaylists: 'latestPlaylistsByOrvalia',
};

/** The music that the user can add to the schedule. */
export const ScheduleFullscreenSidebar = memo(function ScheduleFullscreenSidebar(drag: SidebarDrag) {
  const { t } = useTranslation(['scheduleView', 'home', 'search']);
  const [search, setSearch] = useState('');
  const { sections, isLoading } = useSections(search);
  // Filters the list of names and not the keys of `sections`, so that the order on screen is that
  // of `SIDEBAR_SECTIONS`.
  const filled = SIDEBAR_SECTIONS.filter(name => sections[name].length > 0);
  return (
    <aside className="schedule-sidebar">
      <div className="schedule-sidebar-tools">
        <ScheduleViewSelector variant="input" />
        <hr />
        <SearchField value={search} onChange={setSearch} />
      </div>
      <div className="schedule-sidebar-list">
        {isLoading ? (
          <SidebarSkeleton />
        ) : (
          filled.map(name => (
            <SidebarSection key={name} title={t(TITLES[name])} items={sections[name]} {...drag} />
          ))
        )}
        {!isLoading && filled.length === 0 && (
          <p className="schedule-sidebar-empty">{t('No results', { ns: 'search' })}</p>
        )}
      </div>
    </aside>
  );
});

function useSections(search: string) {
  const { t } = useTranslation('order');
  const dispatch = useAppDispatch();
  // Without a chosen zone, the first one counts. If there are no zones, this is undefined and
  // `loadSidebar` asks for no events.
  const zone = useAppSelector(({ zones }) => zones.currentZone ?? zones.zones[0]);
  const business = useAppSelector(({ auth }) => auth.user?.business_type);
  const withStations = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  const withPlaylists = useAppSelector(({ auth }) => auth.canHandlePreMadePlaylists);
  const question: SidebarQuestion = { business, withStations, withPlaylists, zoneId: zone?.id };
  const load = useLoad(question, asked => dispatch(loadSidebar(asked)));
  // Undefined while waiting and after a failed load. The sections then use empty lists in its
  // place, so that the user's own music can still be listed.
  const answer = load.status === 'answered' ? load.answer : undefined;

  const stations = useAppSelector(selectMyStations);
  const playlists = useAppSelector(selectMyPlaylists);
  // The recent section looks up played music in these lists. The user's own sections are built
  // from the two selectors above, and the shared playlists serve both.
  const { myStations, myPlaylists, mySharedPlaylists, mySchedules } = useAppSelector(
    state => state.yourLibrary,
  );
  const dismissed = useAppSelector(({ home }) => home.dismissedRecentlyPlayed);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Building filters and sorts whole lists, so it is repeated just when an input changes. A value
  // that is added to the source must be added to the dependencies too, or the sections would keep
  // showing old data.
  const sections = useMemo(
    () =>
      buildSidebarSections(
        {
          stations,
          playlists,
          shared: mySharedPlaylists,
          premadeStations: answer?.premadeStations ?? [],
          premadePlaylists: answer?.premadePlaylists ?? [],
          recent: {
            events: answer?.events ?? [],
            dismissed,
            library: {
              stations: myStations,
              playlists: myPlaylists,
              sharedPlaylists: mySharedPlaylists,
              schedules: mySchedules,
            },
            zone,
            isBrandAdmin,
          },
          countTracks: count => t('TRACKS', { count }),
        },
        search,
      ),
    [
      stations,
      playlists,
      answer,
      dismissed,
      myStations,
      myPlaylists,
      mySharedPlaylists,
      mySchedules,
      zone,
      isBrandAdmin,
      search,
      t,
    ],
  );
  // A failed load doesn't count as loading. Otherwise the skeletons would stay and hide the
  // library's music.
  return { sections, isLoading: load.status === 'waiting' };
}

/**
 * The number of placeholder rows in each of four placeholder sections. Five rows are as many as
 * `SidebarSection` shows before it is expanded.
 */
const ROWS = [5, 5, 5, 4];

const SidebarSkeleton = () =>
  ROWS.map((rows, at) => (
    // oxlint-disable-next-line react/no-array-index-key -- skeletons never move
    <div key={at} className="schedule-sidebar-section" aria-busy>
      <Skeleton width={120} height={14} />
      {Array.from({ length: rows }, (_, row) => (
        <div key={row} className="schedule-sidebar-item">
          <Skeleton width={40} height={40} radius={5} />
          <Skeleton width={150} height={14} />
        </div>
      ))}
    </div>
  ));
