import type { Served } from '../tracks/trackTypes';
import type { PremadeStation, Station, TargetGroup } from './stationTypes';
import { targetAgeGroups } from './targetGroup';

const readTargetGroup = (served: Served<TargetGroup> = {}): TargetGroup => ({
  ageGroup: targetAgeGroups(served),
  ageRange: { start: served.ageRange?.start ?? 0, end: served.ageRange?.end ?? 100 },
  gender: served.gender ?? 'manWoman',
  styles: served.styles ?? [],
});

type ServedBase = Served<
  Pick<
    Station,
    | '_id'
    | 'id'
    | 'name'
    | 'description'
    | 'coverImage'
    | 'hasCustomCover'
    | 'bpmRange'
    | 'genres'
    | 'languages'
    | 'instrumentalOnly'
    | 'preMadeOriginId'
    | 'createdBy'
  >
> & { targetGroup?: Served<TargetGroup> | null };

function readBase(served: ServedBase) {
  const id = served._id || served.id || '';
  return {
    _id: id,
    id,
    name: served.name ?? '',
    description: served.description ?? '',
    coverImage: served.coverImage ?? '',
    hasCustomCover: served.hasCustomCover ?? false,
    targetGroup: readTargetGroup(served.targetGroup ?? {}),
    bpmRange: served.bpmRange ?? ([0, 0] satisfies [number, number]),
    genres: served.genres ?? [],
    languages: served.languages ?? [],
    instrumentalOnly: served.instrumentalOnly ?? false,
    preMadeOriginId: served.preMadeOriginId ?? '',
    createdBy: served.createdBy ?? '',
  };
}

export type ServedStation = ServedBase & Served<Pick<Station, 'userCreated'>>;

export const normalizeStation = (served: ServedStation): Station => ({
  ...served,
  ...readBase(served),
  type: 'STATION',
  userCreated: served.userCreated ?? false,
});

export type ServedPremadeStation = ServedBase &
  Served<Pick<PremadeStation, 'area' | 'timing' | 'businessType' | 'seasons' | 'isSeasonal'>>;

export function normalizePremadeStation(served: ServedPremadeStation): PremadeStation {
  const seasons = served.seasons ?? [];
  return {
    ...served,
    ...readBase(served),
    type: 'PREMADE-STATION',
    area: served.area ?? '',
    timing: served.timing ?? '',
    businessType: served.businessType ?? '',
    seasons,
    isSeasonal: served.isSeasonal ?? seasons.length > 0,
  };
}
