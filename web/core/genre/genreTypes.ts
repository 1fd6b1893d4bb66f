import type { PremadePlaylist } from '../playlists/playlistTypes';
import type { PremadeStation } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';

/** Pre-made items of one business type; `id` is the type's name. */
export type BusinessStations = { id: string; stations: PremadeStation[] };
export type BusinessPlaylists = { id: string; playlists: PremadePlaylist[] };

/** Pre-made items of one sub-business type, which has this `key`. */
type SubBusinessStations = { key: string; stations: PremadeStation[] };
type SubBusinessPlaylists = { key: string; playlists: PremadePlaylist[] };

/** Whether there are pre-made stations and playlists for a business type. */
export type Availability = { stations: boolean; playlists: boolean };
export type AvailabilityByName = Record<string, Availability>;

/** The main content of a page. Parts that a page doesn't have are empty. */
export type GenreContent = Pick<
  GenreState,
  'tracks' | 'stations' | 'playlists' | 'businessTypeStations' | 'businessTypePlaylists' | 'missing'
>;

export type GenreState = {
  openPage: string | null; // for example "genre:jazz"; responses for other pages are ignored
  tracks: Track[];
  view: 'GRID' | 'LIST' | 'COMPACT';
  stations: PremadeStation[];
  playlists: PremadePlaylist[];
  loading: boolean;
  missing: 'tracks' | 'premades' | null; // the part of the page that did not load
  businessTypeStations: BusinessStations[];
  businessTypePlaylists: BusinessPlaylists[];
  filteredBusinessTypeStations: BusinessStations[];
  filteredBusinessTypePlaylists: BusinessPlaylists[];
  selectedBusinessTypeIds: string[]; // the latest selection first
  filteringBusinessTypeIds: string[]; // selected, rows still loading
  filteredSubBusinessTypeStations: SubBusinessStations[];
  filteredSubBusinessTypePlaylists: SubBusinessPlaylists[];
  selectedSubBusinessTypeIds: string[];
  filteringSubBusinessTypeIds: string[];
  businessTypeAvailability: AvailabilityByName | null; // null: not known yet
  subBusinessTypeAvailability: AvailabilityByName | null;
  loads: Loads<string>;
};
