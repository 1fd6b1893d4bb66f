import { selectIsBrandAdmin } from '../auth/authSelectors';
import type { RootState } from '../store/rootState';
import type { Zone } from '../zones/zoneTypes';
import { getBrowserTimezone, lookupTimezoneFromAddress } from './timezones';

const selectChosenTimezone = ({ auth }: RootState) =>
  auth.user?.timezone?.trim() ? auth.user.timezone : null;

/** The time zone from the account's settings or from an address; null if both are missing. */
function selectAccountTimezone(state: RootState): string | null {
  const { locations } = state.locations;
  const isBrandAdmin = selectIsBrandAdmin(state);
  const location = locations.find(({ is_default }) => !isBrandAdmin || !is_default);
  return (
    selectChosenTimezone(state) ??
    lookupTimezoneFromAddress(state.auth.user?.company_address) ??
    lookupTimezoneFromAddress(location?.company_address)
  );
}

/**
 * The time zone for new slots. Without a setting or an address, new slots get that of the existing ones. The browser's
 * time zone comes last, because the user may be travelling.
 */
export const resolveAccountTimezone = (state: RootState): string =>
  selectAccountTimezone(state) ?? state.schedule.timeslots[0]?.timeSlot.timezone ?? getBrowserTimezone();

/** A zone plays its schedule in the time zone of its own location. */
export const resolveZoneTimezone = (state: RootState, zone: Pick<Zone, 'locationId'> | null): string =>
  state.locations.clocks[zone?.locationId ?? ''] ??
  lookupTimezoneFromAddress(state.auth.user?.company_address) ??
  selectChosenTimezone(state) ??
  getBrowserTimezone();

export const selectSlotsInOtherTimezone = (state: RootState) => {
  const timezone = selectAccountTimezone(state);
  return state.schedule.timeslots.filter(({ timeSlot }) => timezone && timeSlot.timezone !== timezone);
};

export function selectNeedsTimeslotTimezoneSync(state: RootState): boolean {
  const { loading, schedule } = state.schedule;
  return !loading && Boolean(schedule?.id) && selectSlotsInOtherTimezone(state).length > 0;
}
