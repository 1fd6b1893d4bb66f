import type { ViewMode } from '../listTypes';
import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';

export type AgeBand = '18-24' | '25-34' | '35-49' | '50-64' | '65-80';

export type TargetGender = 'man' | 'woman' | 'manWoman';

export type TasteStyle = 'mainstream' | 'trendy' | 'alternative';

export type TargetGroup = {
  ageGroup: AgeBand[];
  /** Years. */
  ageRange: { start: number; end: number };
  gender: TargetGender;
  styles: TasteStyle[];
};

type StationBase = {
  _id: string;
  id: string;
  name: string;
  description: string;
  coverImage: string;
  /** Of a copy on this computer. */
  localCoverImage?: string;
  coverColor?: string;
  hasCustomCover: boolean;
  targetGroup: TargetGroup;
  /** Lowest and highest tempo. */
  bpmRange: [number, number];
  genres: string[];
  languages: string[];
  instrumentalOnly: boolean;
  /** The pre-made station that this one was copied from. */
  preMadeOriginId: string;
  /** The playlist played together with it. */
  playlist?: string | null;
  createdBy: string;
  createdAt?: string;
  updatedAt?: string;
};

export type Station = StationBase & {
  /** Also of a pre-made one whose page is open: the library says what is the user's own. */
  type: 'STATION';
  userCreated: boolean;
  /** Whom its pre-made station was made for. */
  businessType?: string;
  subBusinessType?: string;
};

export type PremadeStation = StationBase & {
  type: 'PREMADE-STATION';
  area: string;
  timing: string;
  businessType: string;
  subBusinessType?: string;
  seasons: string[];
  isSeasonal: boolean;
};

/** What a station is made from. */
export type StationFields = {
  name: string;
  description: string;
  coverImage: string;
  genres: string[];
  languages: string[];
  bpmRange: [number, number];
  instrumentalOnly: boolean;
  playlist: string | null;
  targetGroup: Partial<TargetGroup>;
};

export type StationState = {
  /** The one that the station page shows. */
  station: Station | null;
  /** A sample of what it plays. */
  tracks: Track[];
  order: string;
  view: ViewMode;
  availableTrackCount: number | null;
  loading: boolean;
  loadingTracks: boolean;
  loadingTrackCount: boolean;
  /** The station and the count that were asked for last. */
  requestedId: string | null;
  countedId: string | null;
  loads: Loads<'station' | 'record' | 'tracks' | 'trackCount'>;
};
