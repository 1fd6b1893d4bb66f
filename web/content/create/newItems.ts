import i18next from 'i18next';
import type { CreateKind } from '../../../src/bridgeTypes';
import { selectHasPermission } from '../../core/auth/permissions';
import { logError } from '../../core/log';
import { pathTo, ROUTES } from '../../core/pages/routes';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import { stationsApi } from '../../core/stations/stationsApi';
import type { StationFields } from '../../core/stations/stationTypes';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { sendScheduleCreatedReviewInvite } from '../../core/users/reviewInvites';

/** The initial settings of a new station, except its name and genres. */
const NEW_STATION_DEFAULTS = {
  addPermissions: true,
  description: '',
  bpmRange: [65, 105],
  targetGroup: { gender: 'manWoman', ageGroup: ['18-24', '25-34'], styles: ['mainstream', 'trendy'] },
  languages: ['english', 'latino'],
} satisfies Partial<StationFields> & { addPermissions: boolean };

const DEFAULT_GENRES = ['dance', 'hit', 'pop', 'chillout', 'lounge', 'jazz-beats'];

const chooseGenres = (state: RootState): string[] =>
  state.auth.user?.genres?.length
    ? state.auth.user.genres
    : DEFAULT_GENRES.filter(genre => selectHasPermission(state, `genre:${genre}`));

const createStation = (): AppThunk<Promise<string>> => async (_, getState) => {
  const station = await stationsApi.createStation({
    ...NEW_STATION_DEFAULTS,
    name: i18next.t('My Station', { ns: 'navbar' }),
    genres: chooseGenres(getState()),
  });
  showSuccessToast(i18next.t('Station created', { ns: 'navbar' }));
  return pathTo(ROUTES.EDIT_STATION, station.id);
};

const createPlaylist = (): AppThunk<Promise<string>> => async () => {
  const { id } = await playlistsApi.createPlaylist('My Playlist');
  showSuccessToast(i18next.t('Playlist created', { ns: 'navbar' }));
  return pathTo(ROUTES.PLAYLIST, id);
};

const createSchedule = (): AppThunk<Promise<string>> => async (_, getState) => {
  const { id } = await schedulesApi.createSchedule(i18next.t('My Schedule', { ns: 'navbar' }));
  showSuccessToast(i18next.t('Schedule created', { ns: 'navbar' }));
  void sendScheduleCreatedReviewInvite(getState().auth.user);
  return pathTo(ROUTES.SCHEDULE, id);
};

const CREATORS = { station: createStation, playlist: createPlaylist, schedule: createSchedule };

/**
 * Creates a station, playlist or schedule with default settings, and shows a success message. Resolves to the path of
 * its page; for a station, to that of its editor. The caller checks the permission and handles errors.
 */
export const makeNewItem = (kind: CreateKind) => CREATORS[kind]();

/** Like `makeNewItem()`, but shows an error message and resolves to null if it fails. */
export const createNewItem =
  (kind: CreateKind): AppThunk<Promise<string | null>> =>
  async dispatch => {
    try {
      return await dispatch(makeNewItem(kind));
    } catch (error) {
      logError(`Error creating a ${kind}:`, error);
      showErrorToast(i18next.t(`Failed to create ${kind}`, { ns: 'creation' }));
      return null;
    }
  };
