import { fetchSubBusinessTypes } from '../enums/enumsOperations';
import { findOwn } from '../findOwn';
import { logError } from '../log';
import { sendAll } from '../requests/settleAll';
import { stationsApi } from '../stations/stationsApi';
import type { PremadeStation } from '../stations/stationTypes';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { BusinessTypeGroup, SubBusinessTypeGroup } from './premadeTypes';

const ROW_LENGTH = 12;
const SUB_ROW_LENGTH = 40;

type Query = Parameters<typeof stationsApi.fetchPreMadeStations>[0];

/** Rows that are empty or can't be loaded are left out. */
async function loadRow<Row>(name: string, query: Query, build: (stations: PremadeStation[]) => Row) {
  try {
    const stations = await stationsApi.fetchPreMadeStations({ ...query, page: 1 });
    return stations.length > 0 ? [build(stations)] : [];
  } catch (error) {
    logError(`Error fetching stations for ${name}:`, error);
    return [];
  }
}

export const fetchStationsGroupedByBusinessType = createAppAsyncThunk(
  'premadeStations/fetchStationsGroupedByBusinessType',
  async (_: void, { getState }): Promise<Record<string, BusinessTypeGroup>> => {
    const rows = await sendAll(getState().enums.businessTypes, ({ name: businessType }) =>
      loadRow(businessType, { businessType, limit: ROW_LENGTH }, stations => ({
        businessType,
        stations,
        loading: false,
        expanded: false,
      })),
    );
    return Object.fromEntries(rows.flat().map(row => [row.businessType, row]));
  },
  {
    condition(_, { getState }) {
      const { groups, loading } = getState().premadeStations;
      return !loading && Object.keys(groups).length === 0;
    },
  },
);

type SubRows = Pick<BusinessTypeGroup, 'subBusinessTypes' | 'subBusinessTypeGroups'>;

/** Expands the row of a business type. The rows of its sub-business types are only requested the first time. */
export const expandBusinessTypeGroup = createAppAsyncThunk(
  'premadeStations/expandBusinessTypeGroup',
  async (businessType: string, { getState, dispatch }): Promise<SubRows> => {
    const group = getState().premadeStations.groups[businessType];
    if (!group) throw new Error('Group not found');
    if (Object.keys(group.subBusinessTypeGroups ?? {}).length > 0) return {};

    let subBusinessTypes = findOwn(getState().enums.subBusinessTypesByBusinessType, businessType);
    if (!subBusinessTypes) {
      const answer = await dispatch(fetchSubBusinessTypes(businessType));
      subBusinessTypes = fetchSubBusinessTypes.fulfilled.match(answer) ? answer.payload.subBusinessTypes : [];
    }
    const rows = subBusinessTypes.map(({ key }) =>
      loadRow(
        `sub-business type ${key}`,
        { businessType, subBusinessType: key, limit: SUB_ROW_LENGTH },
        (stations): SubBusinessTypeGroup => ({ subBusinessType: key, stations, loading: false }),
      ),
    );
    const groups = (await Promise.all(rows)).flat().map(row => [row.subBusinessType, row]);
    return { subBusinessTypes, subBusinessTypeGroups: Object.fromEntries(groups) };
  },
);
