import { Fragment, useEffect, useRef, useState, type ComponentType } from 'react';
import type { HomeSection } from '../../core/home/homeTypes';
import { useAppSelector } from '../../core/hooks';
import { useIsOffline } from '../../core/network';
import type { RootState } from '../../core/rootState';
import type { ListStatus } from '../../core/runningLoads';
import { Skeleton } from '../../kit/base/Skeleton';
import { MediaItemList } from '../../kit/media/MediaItemList';
import { selectLibraryStatus } from '../../library/rows/libraryStatus';
import { SharedPlaylistsRow } from '../../library/rows/SharedPlaylistsRow';
import { YourPlaylists } from '../../library/rows/YourPlaylists';
import { YourSchedules } from '../../library/rows/YourSchedules';
import { YourStations } from '../../library/rows/YourStations';
import { selectSeasonalStatus } from '../seasonalRow';
import { SeasonalPlaylists } from '../SeasonalPlaylists';
import { SeasonalStations } from '../SeasonalStations';
import { DeferredSection } from './DeferredSection';
import { DownloadedContent } from './DownloadedContent';
import { useDownloads } from './downloads';
import { HomeHeader } from './HomeHeader';
import {
  selectLatestPlaylistsStatus,
  selectRecentlyPlayedStatus,
  selectStationsForYouStatus,
} from './homeStatus';
import { LatestPlaylistsRow } from './LatestPlaylistsRow';
import { MoreLikeSection } from './MoreLikeSection';
import { RecentlyPlayed } from './RecentlyPlayed';
import { StationsMadeForYou } from './StationsMadeForYou';
import type { HomePageProps } from './HomePage';
import './HomeSections.css';

type Row = {
  name: string;
  Content: ComponentType;
  shownFor: HomeSection[];
  selectStatus: (state: RootState) => ListStatus;
  /** Shows by itself that it waits. */
  hasSkeleton?: boolean;
  /** Names stand on the covers, not below. */
  hasCaptions?: boolean;
};

const BRAND = ['admin'] as const;
const OWN = ['user', 'premade'] as const;

const mayHandle = (state: RootState, kind: 'stations' | 'playlists') =>
  kind === 'stations' ? state.auth.canHandlePreMadeStations : state.auth.canHandlePreMadePlaylists;
const seasonal = (kind: 'stations' | 'playlists') => (state: RootState) =>
  mayHandle(state, kind) ? selectSeasonalStatus(state, kind) : 'empty';

const ROWS: Row[] = [
  {
    name: 'recently played',
    Content: RecentlyPlayed,
    shownFor: ['ALL'],
    selectStatus: selectRecentlyPlayedStatus,
    hasSkeleton: true,
  },
  {
    name: 'brand stations',
    Content: () => <YourStations groups={BRAND} />,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: state =>
      state.auth.user?.brandName?.trim() ? selectLibraryStatus(state, 'myStations') : 'empty',
  },
  {
    name: 'shared playlists',
    Content: SharedPlaylistsRow,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: state => selectLibraryStatus(state, 'mySharedPlaylists'),
  },
  {
    name: 'seasonal stations',
    Content: SeasonalStations,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: seasonal('stations'),
    hasCaptions: true,
  },
  {
    name: 'seasonal playlists',
    Content: SeasonalPlaylists,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: seasonal('playlists'),
  },
  {
    name: 'own stations',
    Content: () => <YourStations groups={OWN} />,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: state => selectLibraryStatus(state, 'myStations'),
    hasSkeleton: true,
  },
  {
    name: 'stations made for you',
    Content: StationsMadeForYou,
    shownFor: ['ALL', 'STATIONS'],
    selectStatus: selectStationsForYouStatus,
    hasSkeleton: true,
  },
  {
    name: 'latest playlists',
    Content: LatestPlaylistsRow,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: selectLatestPlaylistsStatus,
    hasSkeleton: true,
  },
  {
    name: 'own playlists',
    Content: YourPlaylists,
    shownFor: ['ALL', 'PLAYLISTS'],
    selectStatus: state => selectLibraryStatus(state, 'myPlaylists'),
    hasSkeleton: true,
  },
];

/** Rows that stand below the first screen, and are not drawn before somebody scrolls there. */
const LATE_ROWS: Pick<Row, 'name' | 'Content' | 'shownFor'>[] = [
  { name: 'more like', Content: MoreLikeSection, shownFor: ['ALL', 'STATIONS', 'PLAYLISTS'] },
  { name: 'schedules', Content: YourSchedules, shownFor: ['ALL', 'SCHEDULES'] },
];

export function HomeSections({ container }: HomePageProps) {
  const section = useAppSelector(({ home }) => home.section);
  const { isOffline } = useIsOffline();
  const downloads = useDownloads();
  const page = useRef<HTMLDivElement>(null);

  useEffect(() => {
    container?.current?.scrollTo({ top: 0 });
  }, [container, section]);

  const hasDownloads = Boolean(downloads && downloads.stations.length + downloads.playlists.length > 0);
  const isOfflineContent = isOffline || section === 'DOWNLOADED';
  return (
    <div ref={page} className="home-page">
      <HomeHeader container={container} sectionContainer={page} hasDownloads={hasDownloads} />
      <div className="home-sections">
        {isOfflineContent ? downloads && <DownloadedContent downloads={downloads} /> : <Rows />}
      </div>
    </div>
  );
}

/** How long the rows below wait for one above that may turn out to be empty. */
const PATIENCE_MS = 1000;

/** Rows appear from the top down, so that none is pushed away by one that comes later above it. */
function Rows() {
  const section = useAppSelector(({ home }) => home.section);
  const rows = ROWS.filter(({ shownFor }) => shownFor.includes(section));
  const waiting = useAppSelector(state =>
    rows
      .filter(({ selectStatus }) => selectStatus(state) === 'waiting')
      .map(({ name }) => name)
      .join(),
  ).split(',');
  const firstWaiting = rows.findIndex(({ name }) => waiting.includes(name));
  const [shownCount, setShownCount] = useState(0);
  // What is shown stays, also while it is loaded anew.
  if (firstWaiting < 0 && shownCount < ROWS.length) setShownCount(ROWS.length);
  if (firstWaiting > shownCount) setShownCount(firstWaiting);
  useEffect(() => {
    const timer = setTimeout(() => setShownCount(ROWS.length), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      {rows.slice(0, shownCount).map(({ name, Content, hasSkeleton, hasCaptions }) => (
        <Fragment key={name}>
          <Content />
          {!hasSkeleton && waiting.includes(name) && <RowSkeleton hasCaptions={hasCaptions} />}
        </Fragment>
      ))}
      {shownCount < rows.length ? <RowSkeletons key={shownCount} /> : <LateRows section={section} />}
    </>
  );
}

const LateRows = ({ section }: { section: HomeSection }) =>
  LATE_ROWS.filter(({ shownFor }) => shownFor.includes(section)).map(({ name, Content }) => (
    <DeferredSection key={`${name} ${section}`} fullWidth minHeight={220}>
      <Content />
    </DeferredSection>
  ));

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

const NOTHING: never[] = [];

/** As many as a high window shows. */
const RowSkeletons = () => (
  <>
    <RowSkeleton />
    <RowSkeleton />
    <RowSkeleton />
    <RowSkeleton />
  </>
);
