import { requirePermission } from '../../../core/auth/permissions';
import { fetchMyPlaylists, fetchMyStations } from '../../../core/library/libraryOperations';
import { findHeldItem } from '../../../core/library/libraryRules';
import { selectAllMyPlaylists } from '../../../core/library/librarySelectors';
import { logError } from '../../../core/log';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { playlistsApi } from '../../../core/playlists/playlistsApi';
import { resolveAccountTimezone } from '../../../core/schedules/scheduleSelectors';
import { stationsApi } from '../../../core/stations/stationsApi';
import type { AppThunk } from '../../../core/storeTypes';
import { showGeneralError } from '../../../core/toasts';
import { buildPendingSlot } from '../calendar/referenceWeek';
import { checkIsFree } from '../calendar/slotChanges';
import type { SidebarMediaItem } from './sidebarItems';

export const DROPPED_MS = 2 * 60 * 60 * 1000;

type PlannedItem = Pick<SidebarMediaItem, 'id' | 'type' | 'preMadeId'>;

/** Copies under way: two quick drops of one item make one copy. */
const copies = new Map<string, Promise<string | undefined>>();

/** The id under which the library holds the item; a pre-made one is copied into it first. */
const resolveScheduledMediaId =
  ({ id, type, preMadeId }: PlannedItem): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    if (!preMadeId) return id;
    const isStation = type === 'station';
    const copy = isStation
      ? findHeldItem(getState().yourLibrary.myStations, preMadeId)
      : findHeldItem(selectAllMyPlaylists(getState()), preMadeId);
    if (copy) return copy.id;
    const add = async () => {
      try {
        const added = await (isStation
          ? stationsApi.addStationToLibrary(preMadeId)
          : playlistsApi.addPlaylistToLibrary(preMadeId));
        if (!added.id) return undefined;
        await (isStation ? dispatch(fetchMyStations()) : dispatch(fetchMyPlaylists()));
        return added.id;
      } catch (error) {
        logError('Failed to add media to library before scheduling', error);
        showGeneralError();
        return undefined;
      }
    };
    const key = `${type}:${preMadeId}`;
    const adding = copies.get(key) ?? add().finally(() => copies.delete(key));
    copies.set(key, adding);
    return adding;
  };

/** Opens the slot editor with the item, and with its hours when there is a `start`. */
export const planItem =
  (item: PlannedItem, start?: Date): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!requirePermission('schedule:edit')) return;
    const scheduleId = getState().schedule.schedule?.id;
    const mediaId = await dispatch(resolveScheduledMediaId(item));
    if (!mediaId || getState().schedule.schedule?.id !== scheduleId) return;
    const range = start && { start, end: new Date(start.getTime() + DROPPED_MS) };
    const place = range && buildPendingSlot(range, resolveAccountTimezone(getState()));
    if (place && !dispatch(checkIsFree(place))) return;
    const music =
      item.type === 'station' ? { station: mediaId, playlist: null } : { station: null, playlist: mediaId };
    dispatch(editScheduleModalActions.setTimeslot({ timeslot: { ...music, ...place } }));
  };
