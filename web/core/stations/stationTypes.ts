import type { ViewMode } from '../listTypes';
import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';

export type AgeBand = '18-24' | '25-34' | '35-49' | '50-64' | '65-80';

export type TargetGender = 'man' | 'woman' | 'manWoman';

export type TasteStyle = 'mainstream' | 'trendy' | 'alternative';

export type TargetGroup = {
  ageGroup: AgeBand[];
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
  /** URL of a downloaded image. */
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
  /** Id of a playlist that the service takes into account when it chooses the station's tracks. */
  playlist?: string | null;
  createdBy: string;
  createdAt?: string;
  updatedAt?: string;
};

export type Station = StationBase & {
  /** Pre-made stations also get this type while the station page shows them. */
  type: 'STATION';
  /** True if the signed-in user created the station, false for the brand's stations. */
  userCreated: boolean;
  /** Taken from the pre-made station that this station was copied from. */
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

/** The fields that users can edit. */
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
  /** The station that the station page shows. */
  station: Station | null;
  /** A sample of the tracks that the station plays. */
  tracks: Track[];
  order: string;
  view: ViewMode;
  availableTrackCount: number | null;
  loading: boolean;
  loadingTracks: boolean;
  loadingTrackCount: boolean;
  /** The station that was requested last. `countedId`: the station whose track count was requested last. */
  requestedId: string | null;
  countedId: string | null;
  loads: Loads<'station' | 'record' | 'tracks' | 'trackCount'>;
};
