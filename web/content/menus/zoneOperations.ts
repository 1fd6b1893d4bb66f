/*
 * Allows an item in zones, disables it there or makes it their default source. The three
 * operations have the same shape: given the item and then a zone id, they return a thunk whose
 * promise rejects if the change fails. `changeZones` accepts any of them, runs it for a list of
 * zones and sums up the outcomes in one message.
 */
import { logError } from '../../core/log';
import { followProgress } from '../../core/requests/progress';
import { settleAll } from '../../core/requests/settleAll';
import type { AppThunk } from '../../core/store/storeTypes';
import { showDeviceCommandError, showGeneralError, showSuccessToast } from '../../core/toasts';
import {
  addAuthorizedPlaylist,
  addAuthorizedSchedule,
  addAuthorizedStation,
  removeAuthorizedPlaylist,
  removeAuthorizedSchedule,
  removeAuthorizedStation,
} from '../../core/zones/authorizationOperations';
import { changeZone, startMediaChoice } from '../../core/zones/changeZone';
import { buildAuthorizationPatch } from '../../core/zones/zoneRules';
import { selectZone } from '../../core/zones/zonesSelectors';
import type { AuthorizedMediaType } from '../../core/zones/zoneTypes';
import { changeZoneContext } from '../../playback/start/zoneContext';

export type AuthorizedMedia = { type: AuthorizedMediaType; id: string };

/**
 * A rejected promise is the one sign of failure that `changeZones` looks at, so a new operation
 * must not swallow its errors.
 */
type ZoneChange = (zoneId: string) => AppThunk<Promise<unknown>>;

/**
 * `unwrap` matters here: the promise of a dispatched async thunk resolves even if the thunk
 * failed, and `unwrap` turns that into a rejection.
 */
export const allowOn =
  ({ type, id }: AuthorizedMedia): ZoneChange =>
  zoneId =>
  dispatch => {
    switch (type) {
      case 'playlist':
        return dispatch(addAuthorizedPlaylist({ zoneId, playlistId: id })).unwrap();
      case 'station':
        return dispatch(addAuthorizedStation({ zoneId, stationId: id })).unwrap();
      case 'schedule':
        return dispatch(addAuthorizedSchedule({ zoneId, scheduleId: id })).unwrap();
    }
  };

export const disableOn =
  ({ type, id }: AuthorizedMedia): ZoneChange =>
  zoneId =>
  dispatch => {
    switch (type) {
      case 'playlist':
        return dispatch(removeAuthorizedPlaylist({ zoneId, playlistId: id })).unwrap();
      case 'station':
        return dispatch(removeAuthorizedStation({ zoneId, stationId: id })).unwrap();
      case 'schedule':
        return dispatch(removeAuthorizedSchedule({ zoneId, scheduleId: id })).unwrap();
    }
  };

/**
 * Makes an item the default source of a zone. First allows the item there, because the service might refuse it
 * otherwise.
 */
export const makeDefaultOn =
  (media: AuthorizedMedia): ZoneChange =>
  zoneId => {
    // Outside the thunk, so that the choice counts from the click. With many zones, the thunk may run minutes later.
    const isLatest = startMediaChoice(zoneId);
    // The zone is looked up when the thunk runs. If it has disappeared since the click, the error
    // counts as a refusal for this zone.
    return async (dispatch, getState) => {
      const zone = selectZone(getState(), zoneId);
      if (!zone) throw new Error('This zone is not there any more');
      await dispatch(changeZone(zoneId, held => buildAuthorizationPatch(held, media.type, media.id)));
      // A newer choice for this zone has been made in the meantime. The item stays allowed, but
      // playback is left to that choice.
      if (!isLatest()) return;
      const { commandFailed } = await dispatch(changeZoneContext(zone, media));
      // Reported here and not thrown, so `changeZones` still counts the zone as changed.
      if (commandFailed) showDeviceCommandError();
    };
  };

/** Changes all these zones, and then shows one message for the whole result. */
export const changeZones =
  (
    media: AuthorizedMedia,
    zoneIds: readonly string[],
    change: (media: AuthorizedMedia) => ZoneChange,
    success?: string,
  ): AppThunk<Promise<void>> =>
  async dispatch => {
    // `map` creates the thunks for all zones before the first is dispatched. `makeDefaultOn`
    // relies on this to register its choices at the click.
    const outcomes = await followProgress(`zones of ${media.id}`, zoneIds.length, onZoneSettled =>
      settleAll(zoneIds.map(change(media)), zoneChange => dispatch(zoneChange), onZoneSettled),
    );
    // One failure decides the message: if 1 of 5 zones refuses, the general error appears,
    // although the other 4 have changed. The log gets the first reason.
    const refusal = outcomes.find(outcome => outcome.status === 'rejected');
    if (refusal) {
      logError('Failed to change a zone:', refusal.reason);
      showGeneralError();
    } else if (success) {
      showSuccessToast(success, media.type);
    }
  };
