import { useTranslation } from 'react-i18next';
import { shallowEqual } from 'react-redux';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { locationsPath, ROUTES } from '../../core/routes';
import { HeartIcon } from '../../kit/base/icons/actionIcons';
import { PinIcon, StopSignIcon } from '../../kit/base/icons/consoleIcons';
import { ClockIcon, PlaylistIcon, StationIcon } from '../../kit/base/icons/mediaIcons';
import { ClusterIcon } from '../../kit/base/icons/packageIcons';
import { ConsoleCard } from '../../kit/base/pageParts/ConsoleCard';
import { capitalize } from '../../kit/base/screen/text';
import { selectConsoleCounts, type SelectedLocation } from './consoleCounts';

const FADE: [number, number] = [0, 140];

/** Each number leads to what it counts. */
export function ConsoleOverview({ selectedLocation }: { selectedLocation: SelectedLocation }) {
  const { t } = useTranslation(['dashboard', 'home']);
  const {
    locationLabelPlural: locations,
    zoneLabelPlural: zones,
    zoneLabelSingular: zone,
  } = useLabelPreferences();
  const words = useAppSelector(selectUser)?.labelPreferences;
  const counts = useAppSelector(state => selectConsoleCounts(state, selectedLocation), shallowEqual);
  const navigate = useNavigate();
  const open = (path: string) => () => void navigate(path);
  const openLocations = open(locationsPath(words));
  const title = (key: string) => capitalize(t(key, { locations, zones, zone }));
  const tooltip = (key: string) => t(key, { locations, zones, zone });
  const openLibrary = (tab: string) => open(`${ROUTES.MY_LIBRARY}?tab=${tab}`);
  return (
    <div className="console-overview">
      <ConsoleCard
        title={title('activeLocationsTitle')}
        tooltip={tooltip('activeLocationsTooltip')}
        value={counts.locations}
        icon={<PinIcon size={18} />}
        onClick={openLocations}
      />
      <ConsoleCard
        title={title('connectedZonesTitle')}
        tooltip={tooltip('connectedZonesTooltip')}
        value={counts.streaming}
        totalValue={counts.zones}
        icon={<ClusterIcon size={18} />}
        onClick={openLocations}
      />
      <ConsoleCard
        title={title('zonesWithIssuesTitle')}
        tooltip={tooltip('zonesWithIssuesTooltip')}
        value={counts.withIssues}
        icon={<ClusterIcon size={18} />}
        onClick={openLocations}
      />
      <ConsoleCard
        title={title('likedSongsTitle')}
        value={counts.liked}
        icon={<HeartIcon size={18} active style={{ color: '#14B8A6' }} />}
        backgroundColor="rgba(20, 184, 166, 0.14)"
        backgroundRange={FADE}
        onClick={open(ROUTES.COLLECTION_TRACKS)}
      />
      <ConsoleCard
        title={title('STATIONS')}
        value={counts.stations}
        icon={<StationIcon size={18} />}
        onClick={openLibrary('stations')}
      />
      <ConsoleCard
        title={title('PLAYLISTS')}
        value={counts.playlists}
        icon={<PlaylistIcon size={18} />}
        onClick={openLibrary('playlists')}
      />
      <ConsoleCard
        title={title('SCHEDULES')}
        value={counts.schedules}
        icon={<ClockIcon size={18} />}
        onClick={openLibrary('schedules')}
      />
      <ConsoleCard
        title={title('bannedSongsTitle')}
        value={counts.banned}
        icon={<StopSignIcon size={18} style={{ color: '#FF6347' }} />}
        backgroundColor="rgba(255, 99, 71, 0.14)"
        backgroundRange={FADE}
        onClick={open(ROUTES.COLLECTION_BANNED)}
      />
    </div>
  );
}
