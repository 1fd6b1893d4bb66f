/*
 * Builds sample worlds with makeWorld and checks the records in them. A fixed clock and a seed
 * that is 1 unless a test passes another make the results repeatable. The demo tests share one
 * world, which is built once while the tests are collected, so they may only read it. The last
 * test builds the large world and counts its records per owner and location.
 */
import { describe, expect, it } from 'vitest';
import { localTime } from './localTime';
import { slotAt, tracksOfStation } from './music';
import type { World, WorldOptions } from './world';
import { makeWorld } from './worlds';

/**
 * A Wednesday, 11:38 in Berlin. makeWorld gets this instant as its clock, so ids and dates can be
 * compared with it.
 */
const now = Date.parse('2025-06-11T09:38:00Z');
const make = (world: WorldOptions['world'], seed = 1) => makeWorld({ world, seed, now });
/**
 * Takes the keys of Map fields only. Fields that are lists, such as plays and events, add nothing.
 */
const idsOf = (world: World) =>
  Object.values(world).flatMap(records => (records instanceof Map ? [...records.keys()] : []));

/**
 * JSON.stringify writes a Map as {}, which would hide any difference in its records. As a list of
 * pairs, the order of insertion counts too.
 */
const asText = (world: World) =>
  JSON.stringify(world, (_, value: unknown) => (value instanceof Map ? [...value] : value));

it.each(['demo', 'empty', 'large'] as const)('creates equal data for the same seed: "%s"', kind => {
  // Compared as text, because comparing all records of the large world takes many times as long.
  const [first, again, other] = [make(kind), make(kind), make(kind, 2)].map(asText);
  // Compared outside of expect, so that a failure reports true or false and not the difference
  // between two whole worlds.
  expect(first === again).toBe(true);
  expect(first === other).toBe(false);
});

describe('the demo world', () => {
  const world = make('demo');

  it('has ids of 24 digits, which are all lower than new ones', () => {
    const outside = new Set(world.outsideTitles.keys());
    // Seconds since 1970 as 8 hexadecimal digits, here 68494e78. An id passes only if its own
    // first 8 digits are lower: with the same 8 digits it would be the longer text, and so the
    // higher one.
    const latest = Math.floor(now / 1000).toString(16);
    for (const id of idsOf(world)) {
      expect(id).toMatch(outside.has(id) ? /^[A-Za-z0-9]{22}$/ : /^[0-9a-f]{24}$/);
      if (!outside.has(id)) expect(id < latest).toBe(true);
    }
  });

  it('has tracks for all genres and moods, and stations for all business types', () => {
    const tracks = [...world.tracks.values()];
    // makeWorld passes 0 as the number of tracks for this world, and still 300 are expected.
    expect(tracks).toHaveLength(300);
    expect(world.premadeStations.size).toBe(90);
    expect(world.premadePlaylists.size).toBe(90);
    // Only a track's first genre counts here.
    for (const { name } of world.genres)
      expect(
        tracks.some(({ genres }) => genres[0] === name),
        name,
      ).toBe(true);
    // The upper end of a range is excluded, so a track on the border of two adjoining ranges
    // counts for one mood. A mood without a range would match no track and fail.
    for (const { name, bpmRange } of world.moods.slice(0, 6)) {
      const [low = 0, high = 0] = bpmRange;
      expect(tracks.filter(({ bpm }) => bpm >= low && bpm < high).length, name).toBeGreaterThan(5);
    }
    for (const { name } of world.businessTypes) {
      expect(
        [...world.premadeStations.values()].some(({ businessType }) => businessType === name),
        name,
      ).toBe(true);
    }
  });

  it('has at least 12 tracks for every station and playlist', () => {
    for (const station of [...world.stations.values(), ...world.premadeStations.values()]) {
      expect(tracksOfStation(world, station).length, station.name).toBeGreaterThanOrEqual(12);
    }
    for (const playlist of [...world.playlists.values(), ...world.premadePlaylists.values()]) {
      expect(playlist.tracks.length, playlist.name).toBeGreaterThanOrEqual(12);
      expect(new Set(playlist.tracks).size).toBe(playlist.tracks.length);
      expect(playlist.tracks.every(id => world.tracks.has(id))).toBe(true);
    }
  });

  it('only refers to records that exist', () => {
    // Premade stations and playlists are not in this set, so a zone that names one fails.
    const items = new Set([...world.stations.keys(), ...world.playlists.keys(), ...world.schedules.keys()]);
    for (const zone of world.zones.values()) {
      const named = [...zone.authorizedStations, ...zone.authorizedPlaylists, ...zone.authorizedSchedules];
      if (zone.mediaToPlay) named.push(zone.mediaToPlay.id);
      expect(
        named.filter(id => !items.has(id)),
        zone.name,
      ).toEqual([]);
      // The link has to hold in both directions: the user of the zone's location lists the zone as
      // well.
      expect(world.users.get(zone.locationId ?? '')?.zones).toContain(zone.id);
      expect(zone.hasStreamingDevice).toBe(world.devices.has(zone.streamingDevice ?? ''));
    }
    const subTypes = world.subBusinessTypes.map(({ key }) => key);
    for (const { subBusinessType } of [
      ...world.premadeStations.values(),
      ...world.premadePlaylists.values(),
    ]) {
      if (subBusinessType) expect(subTypes).toContain(subBusinessType);
    }
  });

  it('has one slot at every time of the week', () => {
    const week = [...world.schedules.values()].find(({ name }) => name === 'Shop Week');
    const slots = [...world.timeslots.values()].filter(({ scheduleId }) => scheduleId === week?.id);
    // Makes 672 steps of 15 minutes. They start at 11:38, so the times lie 8, 23, 38 and 53
    // minutes past the hour.
    for (let minute = 0; minute < 7 * 24 * 60; minute += 15) {
      const time = localTime(now + minute * 60_000, 'Europe/Berlin');
      // Each slot is tried alone, so a gap gives 0 and an overlap gives 2.
      expect(
        slots.filter(slot => slotAt([slot], time)),
        `${time.day} ${time.time}`,
      ).toHaveLength(1);
    }
  });

  it('lists plays and events in the order of time', () => {
    for (const dates of [world.plays.map(play => play.playedAt), world.events.map(event => event.date)]) {
      expect(dates.every((date, at) => date >= (dates[at - 1] ?? ''))).toBe(true);
      // An empty list fails here, because Date.parse('') is NaN.
      expect(Date.parse(dates.at(-1) ?? '')).toBeLessThan(now);
    }
  });
});

it('the large world has 200 locations, 5000 tracks and 1000 library items', () => {
  const world = make('large');
  const cafe = [...world.accounts.values()].find(({ seed }) => seed === 'location')?.id;
  const brand = [...world.accounts.values()].find(({ seed }) => seed === 'brand-admin')?.id;
  // The brand's default location comes on top of the 200.
  const places = [...world.locations.values()].filter(
    ({ brandId, is_default }) => brandId === brand && !is_default,
  );
  expect(places).toHaveLength(200);
  for (const { id } of places) {
    expect([...world.zones.values()].filter(({ locationId }) => locationId === id)).toHaveLength(3);
  }
  expect(world.tracks.size).toBe(5000);
  expect([...world.playlists.values()].some(({ tracks }) => tracks.length === 5000)).toBe(true);
  const library = [world.stations, world.playlists, world.schedules].flatMap(items => [...items.values()]);
  for (const owner of [cafe, brand])
    expect(library.filter(({ ownerId }) => ownerId === owner)).toHaveLength(1000);
});
