import { describe, expect, it, vi } from 'vitest';
import { fetchLocations } from '../locations/locationsOperations';
import { locationsActions } from '../locations/locationsSlice';
import { persistedSlices } from '../store/persistedSlices';
import { createTestStore, refuse } from '../store/testStore';
import { setZones } from '../zones/zonesActions';
import type { Zone } from '../zones/zoneTypes';
import { dateLib } from './dateLib';
import { findPlannedMedia } from './plannedMedia';
import {
  deleteSlot,
  fetchSchedule,
  refreshTimeslots,
  syncTimeslotTimezones,
  updateSlot,
} from './scheduleOperations';
import { schedulesApi } from './schedulesApi';
import {
  resolveAccountTimezone,
  resolveZoneTimezone,
  selectNeedsTimeslotTimezoneSync,
} from './scheduleSelectors';
import { readSlots } from './scheduleRecords';
import type { TimeSlot } from './scheduleTypes';
import { changeInterfaceLanguage, startTexts } from '../../texts/language';
import { findSlotAt } from './slotClock';
import { listTimezones, lookupTimezoneFromAddress, loadTimezoneMap } from './timezones';
import { findZoneTimezone } from './zoneClock';

startTexts();

const slot = (id: string, start = '09:00:00', timezone = 'Europe/Paris'): TimeSlot => ({
  id,
  station: 's1',
  playlist: null,
  days: ['monday'],
  timeSlot: { timezone, start: { hour: start }, end: { hour: '12:00:00' } },
});
const at = (start: string) => ({ days: slot('').days, timeSlot: slot('', start).timeSlot });
const later = () => new Promise(resolve => setTimeout(resolve, 5));

function openSchedule(answers: Parameters<typeof createTestStore>[0], slots = [slot('a'), slot('b')]) {
  const served = { slots };
  const made = createTestStore({
    ...answers,
    state: {
      auth: { user: { id: 'u1', email: 'u@x.test', role: 'location', timezone: 'Europe/Paris' } },
      locations: { loading: false },
    },
    answers: {
      'GET /calendars/:id': ({ path }: { path: string }) => ({ _id: path.split('/').at(-1), name: 'Week' }),
      'GET /timeslots/calendar/:id': () => served.slots,
      ...answers?.answers,
    },
  });
  const starts = () => made.store.getState().schedule.timeslots.map(({ timeSlot }) => timeSlot.start.hour);
  return { ...made, served, starts };
}

describe('edits of time slots', () => {
  it('are shown at once, and undone if the service refuses them', async () => {
    const { store, starts } = openSchedule({
      answers: { 'PATCH /calendars/:id/timeslots/:slot': refuse(409, { message: 'Overlap' }) },
    });
    await store.dispatch(fetchSchedule('w1'));
    const edit = store.dispatch(updateSlot({ id: 'a', data: at('10:00:00') }));
    expect(starts()).toEqual(['10:00:00', '09:00:00']);
    expect(await edit).toMatchObject({ type: 'schedule/updateSlot/rejected', payload: 'Overlap' });
    await later();
    expect(starts()).toEqual(['09:00:00', '09:00:00']);
  });

  it('are kept if a reload after an earlier failure is still pending', async () => {
    let release = () => {};
    let isHeld = false;
    const { store, starts } = openSchedule({
      answers: {
        'PATCH /calendars/:id/timeslots/a': refuse(409),
        'PATCH /calendars/:id/timeslots/b': {},
        'GET /timeslots/calendar/:id': async () => {
          if (isHeld) await new Promise<void>(resolve => (release = resolve));
          return [slot('a'), slot('b')];
        },
      },
    });
    await store.dispatch(fetchSchedule('w1'));
    isHeld = true;
    await store.dispatch(updateSlot({ id: 'a', data: at('10:00:00') }));
    const edit = store.dispatch(updateSlot({ id: 'b', data: at('11:00:00') }));
    await later();
    release();
    await edit;
    expect(starts()).toEqual(['09:00:00', '11:00:00']);
  });

  it('bring a slot back if it could not be deleted', async () => {
    const { store } = openSchedule({ answers: { 'DELETE /calendars/:id/timeslots/:slot': refuse(409) } });
    await store.dispatch(fetchSchedule('w1'));
    const removal = store.dispatch(deleteSlot({ id: 'a' }));
    expect(store.getState().schedule.timeslots).toHaveLength(1);
    await removal;
    await later();
    expect(store.getState().schedule.timeslots).toHaveLength(2);
  });
});

it('copying a schedule also works without a response body, and does not change any zone', async () => {
  const { store, sentTo } = openSchedule({
    answers: { 'POST /calendars/w1/duplicate': new Response(null, { status: 204 }) },
  });
  const zone = {
    _id: 'z',
    id: 'z',
    name: 'Bar',
    active: true,
    isStreaming: false,
    authorizedSchedules: ['w1'],
  };
  store.dispatch(setZones([zone]));
  await schedulesApi.duplicateSchedule('w1', { addPermissions: true });
  expect(sentTo('POST /calendars/w1/duplicate')).toHaveLength(1);
  expect(store.getState().zones.zones).toMatchObject([zone]);
});

describe('the open schedule', () => {
  it('is the one that was requested last, and never shows the former one', async () => {
    let release = () => {};
    const { store } = openSchedule({
      answers: {
        'GET /calendars/slow': () => new Promise(resolve => (release = () => resolve({ _id: 'slow' }))),
        'GET /calendars/gone': refuse(404),
      },
    });
    const slow = store.dispatch(fetchSchedule('slow'));
    await store.dispatch(fetchSchedule('w2'));
    release();
    await slow;
    expect(store.getState().schedule.schedule?.id).toBe('w2');
    await store.dispatch(fetchSchedule('gone'));
    expect(store.getState().schedule).toMatchObject({ schedule: null, timeslots: [], loading: false });
  });

  it('keeps its slots if edits of the former schedule end while it is loading', async () => {
    const { store } = openSchedule({
      answers: {
        'PATCH /calendars/:id/timeslots/:slot': {},
        'DELETE /calendars/:id/timeslots/:slot': {},
        'GET /calendars/w2': () => new Promise(() => {}),
        'GET /timeslots/calendar/w2': [slot('c')],
      },
    });
    await Promise.all([store.dispatch(fetchSchedule('w1')), store.dispatch(refreshTimeslots('w2'))]);
    const edits = [
      store.dispatch(updateSlot({ id: 'a', data: at('10:00:00') })),
      store.dispatch(deleteSlot({ id: 'b' })),
    ];
    void store.dispatch(fetchSchedule('w2'));
    await Promise.all(edits);
    // The player needs these slots: without them the music would stop.
    expect(store.getState().schedule.slotsById.w2).toHaveLength(1);
  });

  it('gets the time zone of the account, with the same hours', async () => {
    const { store, sentTo } = openSchedule({ answers: { 'PATCH /calendars/:id/timeslots/:slot': {} } }, [
      slot('a', '09:00:00', 'UTC'),
      slot('b', '10:00:00', 'UTC'),
      slot('c'),
    ]);
    await store.dispatch(fetchSchedule('w1'));
    expect(selectNeedsTimeslotTimezoneSync(store.getState())).toBe(true);
    await store.dispatch(syncTimeslotTimezones());
    await store.dispatch(syncTimeslotTimezones());
    expect(sentTo('PATCH /calendars/w1/timeslots/:slot').map(({ body }) => body)).toEqual([
      at('09:00:00'),
      at('10:00:00'),
    ]);
  });

  it('keeps its time zone on a computer that is travelling', () => {
    const { store } = createTestStore({
      state: {
        schedule: {
          loading: false,
          schedule: {
            _id: 'w',
            id: 'w',
            type: 'SCHEDULE',
            name: '',
            description: '',
            timeSlots: [],
            __v: 0,
            createdBy: '',
          },
          timeslots: [slot('a', '09:00:00', 'Antarctica/Troll')],
        },
        locations: { loading: false, locations: [], loads: { locations: { result: 'answered' } } },
      },
    });
    expect(selectNeedsTimeslotTimezoneSync(store.getState())).toBe(false);
    expect(resolveAccountTimezone(store.getState())).toBe('Antarctica/Troll');
  });
});

describe('time zones', () => {
  it.each([
    { country: 'Deutschland', timezone: 'Europe/Berlin' },
    { country: ' Re\u0301union', timezone: 'Indian/Reunion' }, // the accent is a separate character
    { country: 'Sweden', timezone: 'Europe/Stockholm' },
    { country: 'Czech Republic', timezone: 'Europe/Prague' },
    { country: 'Česko', timezone: 'Europe/Prague' },
    { country: 'fr', timezone: 'Europe/Paris' },
    { country: 'us', timezone: null }, // several time zones
    { country: 'Atlantis', timezone: null },
    { country: '', timezone: null },
  ])('$country is in $timezone', ({ country, timezone }) => {
    expect(lookupTimezoneFromAddress({ country })).toBe(timezone);
  });

  it('uses coordinates rather than the country, if the map of time zones is loaded', async () => {
    await loadTimezoneMap();
    expect(lookupTimezoneFromAddress({ lat: '40.7', lng: '-74', country: 'DE' })).toBe('America/New_York');
    expect(lookupTimezoneFromAddress({ lat: 99, lng: -74, country: 'DE' })).toBe('Europe/Berlin');
    expect(lookupTimezoneFromAddress({ lat: '', lng: -74, country: 'DE' })).toBe('Europe/Berlin');
  });

  it("prefers the selected time zone for the account, and the location's for a zone", () => {
    const place = (id: string, country: string, is_default = false) => ({
      _id: id,
      id,
      location_name: id,
      email: id,
      is_default,
      permissions: [],
      zones: [],
      zonesUsed: 0,
      company_address: { country },
    });
    const locations = {
      locations: [place('l0', 'Italy', true), place('l1', 'Japan')],
      clocks: { l1: 'Asia/Tokyo' },
    };
    const user = { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } as const;
    const chosen = createTestStore({
      state: { auth: { user: { ...user, timezone: 'Europe/Paris' } }, locations },
    });
    expect(resolveAccountTimezone(chosen.store.getState())).toBe('Europe/Paris');
    expect(resolveZoneTimezone(chosen.store.getState(), { locationId: 'l1' })).toBe('Asia/Tokyo');
    const { store } = createTestStore({ state: { auth: { user }, locations } });
    expect(resolveAccountTimezone(store.getState())).toBe('Asia/Tokyo');
  });

  it('finds the time zone of a zone before its location is loaded, and after the filters were reset', async () => {
    const zone = { id: 'z', locationId: 'l1' } as Zone;
    const { store, sentTo } = createTestStore({
      answers: { 'GET /locations': [{ _id: 'l1', id: 'l1', company_address: { country: 'Japan' } }] },
    });
    expect(await findZoneTimezone(zone)).toBe('Asia/Tokyo');
    store.dispatch(locationsActions.clear());
    expect(await findZoneTimezone(zone)).toBe('Asia/Tokyo');
    expect(sentTo('GET /locations')).toHaveLength(1);
  });

  it('knows after an offline restart what a schedule plays now', async () => {
    vi.useFakeTimers({ now: new Date('2026-03-30T23:30:00Z') }); // Tuesday, 8:30 in Japan
    const zones = { currentZone: { id: 'z', locationId: 'l1' } as Zone };
    const { store } = createTestStore({
      answers: {
        'GET /locations': [{ _id: 'l1', id: 'l1', company_address: { country: 'Japan' } }],
        'GET /timeslots/calendar/w1': [{ ...slot('a', '08:00:00'), days: ['tuesday'] }],
      },
      state: { zones },
    });
    await Promise.all([store.dispatch(fetchLocations()), store.dispatch(refreshTimeslots('w1'))]);
    const { locations, schedule } = persistedSlices;
    const left = store.getState();
    const restarted = createTestStore({
      state: {
        zones,
        locations: locations.restore(locations.write(left.locations) ?? {}),
        schedule: schedule.restore(schedule.write(left.schedule) ?? {}),
      },
    });
    expect(findPlannedMedia(restarted.store.getState(), 'w1')).toEqual({ type: 'station', id: 's1' });
    vi.useRealTimers();
  });

  it('lists time zones in browsers without `supportedValuesOf`', () => {
    vi.spyOn(Intl, 'supportedValuesOf').mockReturnValue([]);
    expect(listTimezones()).toContain('Europe/Madrid');
    vi.restoreAllMocks();
  });
});

it.each(['en', 'de', 'sv'])('starts weeks on Monday in %s', async language => {
  await changeInterfaceLanguage(language);
  expect(dateLib.locale()).toContain(language);
  const sunday = dateLib('2026-05-24');
  expect(sunday.startOf('week').date()).toBe(18);
  expect(sunday.locale('en').startOf('week').date()).toBe(18);
});

describe('the current slot', () => {
  const hours = (_id: string, start: string, end: string, days = ['Sunday']) => ({
    _id,
    days,
    timeSlot: { timezone: 'UTC', start: { hour: start }, end: { hour: end } },
  });
  const plan = readSlots([
    { id: 'without hours', days: ['sunday'] },
    hours('without a day', '00:00:00', '23:00:00', ['someday']),
    hours('noon', '12:00:00', '18:00:00'),
    hours('night', '22:00:00', '03:00:00'),
    hours('early', '01:00:00', '02:00:00', ['monday']),
  ]);

  // In Berlin, daylight saving time started on Sunday, 29 March 2026, at 2:00.
  it.each([
    { now: '2026-03-29T09:59:59Z', timezone: 'Europe/Berlin', slot: undefined },
    { now: '2026-03-29T10:00:00Z', timezone: 'Europe/Berlin', slot: 'noon' },
    { now: '2026-03-29T16:00:00Z', timezone: 'Europe/Berlin', slot: undefined },
    { now: '2026-03-29T16:00:00Z', timezone: 'Europe/London', slot: 'noon' },
    { now: '2026-03-28T22:30:00Z', timezone: 'Europe/Berlin', slot: undefined }, // still Saturday
    { now: '2026-03-29T22:30:00Z', timezone: 'Europe/Berlin', slot: 'night' }, // already Monday
    { now: '2026-03-29T23:30:00Z', timezone: 'Europe/Berlin', slot: 'early' }, // today's slot has priority
    { now: '2026-03-30T00:00:00Z', timezone: 'Europe/Berlin', slot: 'night' },
    { now: '2026-03-30T01:00:00Z', timezone: 'Europe/Berlin', slot: undefined },
  ])('is $slot in $timezone at $now', ({ now, timezone, slot }) => {
    expect(findSlotAt(plan, new Date(now), timezone)?.id).toBe(slot);
  });
});
