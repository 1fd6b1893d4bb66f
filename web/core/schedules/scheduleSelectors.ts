import { selectIsBrandAdmin } from '../auth/authSelectors';
import type { CompanyAddress } from '../locations/addressTypes';
import type { RootState } from '../store/rootState';
import type { Zone } from '../zones/zoneTypes';
import { getBrowserTimezone, lookupTimezoneFromAddress } from './timezones';

const findTimezone = (addresses: (CompanyAddress | undefined)[]) => {
  for (const address of addresses) {
    const found = lookupTimezoneFromAddress(address);
    if (found) return found;
  }
  return null;
};

const selectChosenTimezone = ({ auth }: RootState) =>
  auth.user?.timezone?.trim() ? auth.user.timezone : null;

/** The clock that the account's schedules are written in. */
export function resolveAccountTimezone(state: RootState): string {
  const { locations } = state.locations;
  const isBrandAdmin = selectIsBrandAdmin(state);
  const location = locations.find(({ is_default }) => !isBrandAdmin || !is_default);
  return (
    selectChosenTimezone(state) ??
    findTimezone([state.auth.user?.company_address, location?.company_address]) ??
    getBrowserTimezone()
  );
}

/** A zone plays by the clock of its own place, wherever the account is at home. */
export const resolveZoneTimezone = (state: RootState, zone: Pick<Zone, 'locationId'> | null): string =>
  state.locations.clocks[zone?.locationId ?? ''] ??
  lookupTimezoneFromAddress(state.auth.user?.company_address) ??
  selectChosenTimezone(state) ??
  getBrowserTimezone();

export const selectSlotsInOtherTimezone = (state: RootState) => {
  const timezone = resolveAccountTimezone(state);
  // Outside data: a slot may lack its hours.
  return state.schedule.timeslots.filter(
    ({ id, timeSlot }) => id && timeSlot && timeSlot.timezone !== timezone,
  );
};

const haveLocationsArrived = ({ locations: { locations, loads } }: RootState) =>
  locations.length > 0 || loads.locations?.result === 'answered';

export function selectNeedsTimeslotTimezoneSync(state: RootState): boolean {
  const { loading, schedule } = state.schedule;
  if (loading || !schedule?.id) return false;
  // Without either the answer may be this computer's clock, and a traveller would shift the shop's plan.
  if (!selectChosenTimezone(state) && !haveLocationsArrived(state)) return false;
  return selectSlotsInOtherTimezone(state).length > 0;
}
