/*
 * Shows how many locations, zones and media there are, in total or for one selected location. One
 * selector derives all the numbers from the store, and each card pairs a number with a translated
 * title and a page to open. The selection narrows the numbers only: the paths that the cards open
 * don't carry it.
 */
import { useTranslation } from 'react-i18next';
import { shallowEqual } from 'react-redux';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { locationsPath, ROUTES } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import { HeartIcon } from '../../kit/icons/actionIcons';
import { PinIcon, StopSignIcon } from '../../kit/icons/consoleIcons';
import { ClockIcon, PlaylistIcon, StationIcon } from '../../kit/icons/mediaIcons';
import { ClusterIcon } from '../../kit/icons/packageIcons';
import { ConsoleCard } from '../../kit/pageParts/ConsoleCard';
import { selectConsoleCounts, type SelectedLocation } from './consoleCounts';

/**
 * Shared by the two tinted cards, so that their backgrounds keep the same range.
 */
const FADE: [number, number] = [0, 140];

/** Counts of locations, zones and media. A click on a card opens the page that lists them. */
export function ConsoleOverview({ selectedLocation }: { selectedLocation: SelectedLocation }) {
  const { t } = useTranslation(['dashboard', 'home']);
  const { nouns } = useLabelPreferences();
  const words = useAppSelector(selectUser)?.labelPreferences;
  // The selector builds a new object whenever one of its inputs changes. `shallowEqual` compares
  // the counts one by one, so a store update that leaves them all equal causes no render here.
  const counts = useAppSelector(state => selectConsoleCounts(state, selectedLocation), shallowEqual);
  const navigate = useNavigate();
  // Returns a click handler and doesn't navigate by itself, so it can be called during render.
  const open = (path: string) => () => void navigate(path);
  const openLocations = open(locationsPath(words));
  const text = (key: string) => t(key, nouns);
  // The tab goes into the query: `openLibrary('stations')` opens the library path with
  // `?tab=stations`.
  const openLibrary = (tab: string) => open(`${ROUTES.MY_LIBRARY}?tab=${tab}`);
  // A value can be "-" instead of a number if its list is empty and hasn't been loaded. Liked and
  // banned songs are overall totals, which a selected location doesn't change.
  return (
    <div className="console-overview">
      <ConsoleCard
        title={text('activeLocationsTitle')}
        tooltip={text('activeLocationsTooltip')}
        value={counts.locations}
        icon={<PinIcon size={18} />}
        onClick={openLocations}
      />
      <ConsoleCard
        title={text('connectedZonesTitle')}
        tooltip={text('connectedZonesTooltip')}
        value={counts.streaming}
        totalValue={counts.zones}
        icon={<ClusterIcon size={18} />}
        onClick={openLocations}
      />
      <ConsoleCard
        title={text('zonesWithIssuesTitle')}
        tooltip={text('zonesWithIssuesTooltip')}
        value={counts.withIssues}
        icon={<ClusterIcon size={18} />}
        onClick={openLocations}
      />
      <ConsoleCard
        title={text('likedSongsTitle')}
        value={counts.liked}
        icon={<HeartIcon size={18} active style={{ color: '#14B8A6' }} />}
        backgroundColor="rgba(20, 184, 166, 0.14)"
        backgroundRange={FADE}
        onClick={open(ROUTES.COLLECTION_TRACKS)}
      />
      <ConsoleCard
        title={text('STATIONS')}
        value={counts.stations}
        icon={<StationIcon size={18} />}
        onClick={openLibrary('stations')}
      />
      <ConsoleCard
        title={text('PLAYLISTS')}
        value={counts.playlists}
        icon={<PlaylistIcon size={18} />}
        onClick={openLibrary('playlists')}
      />
      <ConsoleCard
        title={text('SCHEDULES')}
        value={counts.schedules}
        icon={<ClockIcon size={18} />}
        onClick={openLibrary('schedules')}
      />
      <ConsoleCard
        title={text('bannedSongsTitle')}
        value={counts.banned}
        icon={<StopSignIcon size={18} style={{ color: '#FF6347' }} />}
        backgroundColor="rgba(255, 99, 71, 0.14)"
        backgroundRange={FADE}
        onClick={open(ROUTES.COLLECTION_BANNED)}
      />
    </div>
  );
}
