/*
 * Builds the home page from a table of rows, or shows the downloads if the desktop application is
 * offline or their chip is selected. Each row has a selector for its status: empty rows are
 * dropped, and a waiting row holds back those below it for up to a second. Rows that are ready
 * render one at a time, with placeholders for the rest. Once all have rendered, the late rows
 * follow below them.
 */
import { useTranslation } from 'react-i18next';
import { Fragment, memo, useEffect, useState, type ReactElement } from 'react';
import { useLocation } from 'react-router';
import type { HomeSection } from '../../core/home/homeTypes';
import { ROUTES } from '../../core/pages/routes';
import { useIsDesktopOffline } from '../../core/service/network';
import type { ListStatus } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { MediaItemList } from '../../media/MediaItemList';
import { selectLibraryStatus } from '../../library/rows/libraryStatus';
import { SharedPlaylistsRow } from '../../library/rows/SharedPlaylistsRow';
import { YourPlaylists } from '../../library/rows/YourPlaylists';
import { YourSchedules } from '../../library/rows/YourSchedules';
import { YourStations } from '../../library/rows/YourStations';
import { ChipPage } from '../ChipPage';
import { CuratedPlaylistsRow } from '../CuratedPlaylistsRow';
import { DeferredSection } from '../DeferredSection';
import { selectMayHandle, type PremadeKind } from '../premades';
import { selectSeasonalStatus } from '../seasonalRow';
import { SeasonalPlaylists } from '../SeasonalPlaylists';
import { SeasonalStations } from '../SeasonalStations';
import { DownloadedContent } from './DownloadedContent';
import { useDownloads } from './downloads';
import { HomeHeader } from './HomeHeader';
import {
  selectHomeSection,
  selectLatestPlaylistsStatus,
  selectRecentlyPlayedStatus,
  selectStationsForYouStatus,
} from './homeStatus';
import { MoreLikeSection } from './MoreLikeSection';
import { RecentlyPlayed } from './RecentlyPlayed';
import { StationsMadeForYou } from './StationsMadeForYou';
import './HomeSections.css';

/**
 * Reads the playlists itself and takes no props, so that its element can be created once, in the
 * table below.
 */
function LatestPlaylists() {
  const { t } = useTranslation('home');
  const items = useAppSelector(({ browse }) => browse.curatedPlaylists);
  return <CuratedPlaylistsRow title={t('Latest playlists')} items={items} />;
}

/**
 * Two statuses matter here: "empty" removes the row, and "waiting" holds back the rows below it.
 */
type Row = {
  name: string;
  /** Created only once, so that the row doesn't re-render together with the page. */
  content: ReactElement;
  shownFor: HomeSection[];
  selectStatus: (state: RootState) => ListStatus;
  /** The row renders its own skeleton. */
  hasSkeleton?: boolean;
  /** The cards show names on their covers, not below them. */
  hasCaptions?: boolean;
};

/**
 * The stations take up two rows of the same component. These groups tell it which part of the
 * stations each row shows.
 */
const BRAND = ['admin'] as const;
const OWN = ['user', 'premade'] as const;

/**
 * Without the right to this kind the row counts as empty, so it neither appears nor delays the
 * others.
 */
const seasonal = (kind: PremadeKind) => (state: RootState) =>
  selectMayHandle(state, kind) ? selectSeasonalStatus(state, kind) : 'empty';

/**
 * The order here is the order on the page. Each `name` serves as a React key and has to be unique.
 */
const ROWS: Row[] = [
  {
    name: 'recently played',
    content: <RecentlyPlayed />,
    shownFor: ['ALL'],
    selectStatus: selectRecentlyPlayedStatus,
    hasSkeleton: true,
  },
  {
    name: 'brand stations',
    content: <YourStations groups={BRAND} />,
    shownFor: ['ALL', 'STATIONS'],
    // Users without a brand name, or with a blank one, have no such row. Otherwise it would share
    // the status of "own stations" and could hold back other rows for nothing.
    selectStatus: state =>
      state.auth.user?.brandName?.trim() ? selectLibraryStatus(state, 'myStations') : 'empty',
  },
  {
    name: 'shared playlists',
    content: <SharedPlaylistsRow />,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: state => selectLibraryStatus(state, 'mySharedPlaylists'),
  },
  {
    name: 'seasonal stations',
    content: <SeasonalStations />,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: seasonal('stations'),
    hasCaptions: true,
  },
  {
    name: 'seasonal playlists',
    content: <SeasonalPlaylists />,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: seasonal('playlists'),
  },
  {
    name: 'own stations',
    content: <YourStations groups={OWN} />,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: state => selectLibraryStatus(state, 'myStations'),
    hasSkeleton: true,
  },
  {
    name: 'stations made for you',
    content: <StationsMadeForYou />,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: selectStationsForYouStatus,
    hasSkeleton: true,
  },
  {
    name: 'latest playlists',
    content: <LatestPlaylists />,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: selectLatestPlaylistsStatus,
    hasSkeleton: true,
  },
  {
    name: 'own playlists',
    content: <YourPlaylists />,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: state => selectLibraryStatus(state, 'myPlaylists'),
    hasSkeleton: true,
  },
];

/** Rows below the first screen, which only render when the user scrolls to them. */
const LATE_ROWS: Pick<Row, 'name' | 'content' | 'shownFor'>[] = [
  { name: 'more like', content: <MoreLikeSection />, shownFor: ['ALL', 'STATIONS', 'PLAYLISTS'] },
  { name: 'schedules', content: <YourSchedules />, shownFor: ['ALL', 'SCHEDULES'] },
];

export function HomeSections({ container }: PageProps) {
  const { t } = useTranslation('navbar');
  const isBrandLibrary = useLocation().pathname === ROUTES.BRAND_LIBRARY;
  const section = useAppSelector(selectHomeSection);
  const isDesktopOffline = useIsDesktopOffline();
  const downloads = useDownloads();

  // Another chip shows other rows, so the old scroll position would point to an arbitrary place
  // among them.
  useEffect(() => {
    container?.current?.scrollTo({ top: 0 });
  }, [container, section]);

  // After a failed read the chip disappears, even if the lists still hold earlier downloads.
  const hasDownloads =
    downloads !== null && !downloads.hasFailed && downloads.stations.length + downloads.playlists.length > 0;
  // The `key` mounts `Rows` anew for each section, so that its counts and its time limit start
  // again.
  return (
    <ChipPage
      title={t(isBrandLibrary ? 'Brand library' : 'Home')}
      container={container}
      header={<HomeHeader hasDownloads={hasDownloads} />}
      className="home-sections"
    >
      {isDesktopOffline || section === 'DOWNLOADED' ? (
        downloads && <DownloadedContent downloads={downloads} />
      ) : (
        <Rows key={section} section={section} />
      )}
    </ChipPage>
  );
}

/** How long rows wait for one above them that is still loading. */
const MAX_DELAY_MS = 1000;

/** About the height of a row with its title, in pixels. */
const ROW_HEIGHT = 300;

/** Rows appear from top to bottom, so that none is pushed down by one that loads later. */
function Rows({ section }: { section: HomeSection }) {
  // The selector runs after every change of the store. Joined to a string, equal statuses compare
  // as equal; a new array would re-render the page each time.
  const statuses = useAppSelector(state =>
    ROWS.map(row => (row.shownFor.includes(section) ? row.selectStatus(state) : 'empty')).join(),
  ).split(',');
  // The statuses are matched by their index in `ROWS`, so they have to be attached before the
  // filter shifts the positions.
  const rows = ROWS.map((row, at) => ({ ...row, status: statuses[at] })).filter(
    ({ status }) => status !== 'empty',
  );
  const firstWaiting = rows.findIndex(({ status }) => status === 'waiting');
  // If the third of five rows is the first one waiting, its index 2 is also the number of rows
  // that may appear. If none waits, there is no limit.
  const readyNow = firstWaiting < 0 ? Infinity : firstWaiting;
  // This number never decreases, so that rows stay visible while they are reloaded.
  const [readyCount, setReadyCount] = useState(readyNow);
  // Setting state while rendering makes React render again at once, before the outdated count is
  // shown. The condition ends the repetition, as both numbers are then equal.
  if (readyNow > readyCount) setReadyCount(readyNow);
  // Runs once per mount and isn't restarted by responses, so several slow rows together can't
  // delay the page for longer than one would.
  useEffect(() => {
    const timer = setTimeout(() => setReadyCount(Infinity), MAX_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  // The first row renders alone, so that the page opens at once. The others follow one by one, each in a task of its
  // own.
  const [renderedCount, setRenderedCount] = useState(1);
  // With six rows, all ready, and two rendered, four are missing, and a gap of 4 * 300 = 1200
  // pixels keeps their place. The result is at least 0, because more may have been rendered than
  // rows now remain.
  const missingCount = Math.max(Math.min(readyCount, rows.length) - renderedCount, 0);
  useEffect(() => {
    if (missingCount === 0) return undefined;
    // Each new count runs the effect again and so starts the timer for the next row, until none is
    // missing.
    const timer = setTimeout(() => setRenderedCount(renderedCount + 1));
    return () => clearTimeout(timer);
  }, [missingCount, renderedCount]);

  // The late rows wait for all others. Mounted earlier, they would stand close to the top, within
  // view, and render too soon.
  return (
    <>
      {rows
        .slice(0, Math.min(readyCount, renderedCount))
        .map(({ name, content, status, hasSkeleton, hasCaptions }) => (
          <Fragment key={name}>
            {content}
            {status === 'waiting' && !hasSkeleton && <RowSkeleton hasCaptions={hasCaptions} />}
          </Fragment>
        ))}
      {missingCount > 0 && <div style={{ height: missingCount * ROW_HEIGHT }} />}
      {readyCount < rows.length && <RowSkeletons />}
      {missingCount === 0 && readyCount >= rows.length && <LateRows section={section} />}
    </>
  );
}

const LateRows = ({ section }: { section: HomeSection }) =>
  LATE_ROWS.filter(({ shownFor }) => shownFor.includes(section)).map(({ name, content }) => (
    <DeferredSection key={name} fullWidth minHeight={220}>
      {content}
    </DeferredSection>
  ));

/**
 * `inert` keeps the placeholders out of the tab order and hides them from screen readers.
 */
const RowSkeleton = ({ hasCaptions = false }) => (
  <div className="home-row-skeleton" inert>
    <Skeleton width={180} height={16} />
    <MediaItemList
      horizontalScroll
      displaySkeletons
      items={NOTHING}
      className={hasCaptions ? 'has-captions' : undefined}
    />
  </div>
);

/**
 * One shared array, so that the list gets the same `items` in every render.
 */
const NOTHING: never[] = [];

/** Enough skeletons for a tall window. Memoized, because `Rows` re-renders after every response. */
const RowSkeletons = memo(() => (
  <>
    <RowSkeleton />
    <RowSkeleton />
    <RowSkeleton />
    <RowSkeleton />
  </>
));
