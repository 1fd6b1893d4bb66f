/*
 * Builds a world of sample records from its kind, a seed and a time. One Seeds object passes
 * through all steps, which add to its world and draw from its dice, so changing the order of the
 * steps can change the result. Catalogue and people come first, because later steps need tracks
 * and owners. The large world takes the same steps as the demo world, with more tracks, and is
 * then filled up to fixed totals.
 */
import { addCatalogue, coverAddress, coverLook, pickTracks } from './catalogue';
import { makeTitle } from './data/words';
import { addBrandLife } from './seeds/brand';
import { addCafeLife } from './seeds/cafe';
import { addCustomers } from './seeds/customers';
import { DRAWINGS } from './pictures';
import type { User } from './records';
import { addBrandLocation, addPeople } from './seeds/people';
import { addPlaylist, addSchedule, addStation, addZone, allowAll, media, playingFromPage } from './seeds/add';
import { startSeeds, type Seeds } from './seeds/start';
import type { World, WorldOptions } from './world';

/**
 * Locations, zones and library items are totals to reach, so what the demo steps have created
 * counts towards them. `libraryItems` applies to each owner, for stations, playlists and schedules
 * together.
 */
const LARGE = { tracks: 5000, locations: 200, zonesEach: 3, libraryItems: 1000 };

/** The same options always result in the same world. */
export function makeWorld(options: WorldOptions): World {
  const seeds = startSeeds(options);
  const isLarge = options.world === 'large';
  addCatalogue(seeds, isLarge ? LARGE.tracks : 0);
  const people = addPeople(seeds);
  if (options.world !== 'empty') {
    addCafeLife(seeds, people.cafe);
    addBrandLife(seeds, people);
    addCustomers(seeds, people);
  }
  if (isLarge) {
    addManyLocations(seeds, people.brand);
    fillLibrary(seeds, people.cafe);
    allowAll(seeds, people.cafe);
    fillLibrary(seeds, people.brand);
    openForBusiness(seeds, people.brand);
  }
  // Plays and events were added zone by zone, but the lists have to be in the order of time.
  seeds.world.plays.sort((a, b) => a.playedAt.localeCompare(b.playedAt));
  // Dates in ISO form sort correctly as text. Entries with equal dates keep the order in which
  // they were added.
  seeds.world.events.sort((a, b) => a.date.localeCompare(b.date));
  return seeds.world;
}

/**
 * 10 quarters and 20 squares give exactly 200 different names. If LARGE.locations grows, these
 * lists have to grow too, or names will contain "undefined".
 */
const QUARTERS = 'North South East West Upper Lower Old New Little Great'.split(' ');
const SQUARES =
  'Arcade Bridge Canal Court Cross Dock Field Fountain Gardens Gate Green Heath Hill Market Mill Park Quay Row Tower Wharf'.split(
    ' ',
  );

/** Fills the brand up to 200 locations with three zones each. */
function addManyLocations(seeds: Seeds, brand: User) {
  const { world } = seeds;
  const station = [...world.stations.values()].find(({ ownerId }) => ownerId === brand.id);
  // Evaluated again at each call, because locations are added in between.
  const own = () =>
    [...world.locations.values()].filter(({ brandId, is_default }) => brandId === brand.id && !is_default);
  for (const location of own()) {
    const account = world.users.get(location.id);
    const zones = [...world.zones.values()].filter(({ locationId }) => locationId === location.id).length;
    // Numbers go on from the zones that exist: a location with one zone gets Room 2 and Room 3.
    for (let more = zones; account && more < LARGE.zonesEach; more++)
      addZone(seeds, brand, account, { name: `Room ${more + 1}` });
  }
  // Starts at the present count, which skips the first names. For example, 37 takes quarter 7 and
  // square 3, which gives "New Court" and the mailbox "new.court".
  for (let number = own().length; number < LARGE.locations; number++) {
    const place = `${QUARTERS[number % QUARTERS.length]} ${SQUARES[Math.floor(number / QUARTERS.length)]}`;
    const mailbox = place.toLowerCase().replace(' ', '.');
    const account = addBrandLocation(seeds, brand, `Velmira ${place}`, mailbox, ['Team', place]);
    for (const name of ['Shop floor', 'Terrace', 'Bar'].slice(0, LARGE.zonesEach)) {
      addZone(seeds, brand, account, { name, ...(station && { mediaToPlay: media('station', station) }) });
    }
  }
  // At this point the brand's library isn't filled yet, so the many items of fillLibrary are not
  // among those allowed here.
  allowAll(seeds, brand);
}

/** Lets most of the brand's zones play. Only the brand admin's own zone may play the whole library. */
function openForBusiness(seeds: Seeds, brand: User) {
  allowAll(seeds, brand, ({ locationId }) => locationId === brand.id);
  // Most zones have started a track a few minutes ago, and so count as playing.
  const { dice, world } = seeds;
  const tracks = [...world.tracks.values()];
  for (const zone of world.zones.values()) {
    // Zones that already play something keep it.
    if (zone.ownerId !== brand.id || zone.playing) continue;
    zone.playing = playingFromPage(seeds, dice.pick(tracks), 'web', dice.pick([1, 2, 3, 200]));
  }
}

function fillLibrary(seeds: Seeds, owner: User) {
  const { world, dice } = seeds;
  // Added before the count, so it is one of the 1000 items.
  addPlaylist(seeds, owner, {
    name: 'The Whole Catalogue',
    description: 'Every track there is',
    tracks: [...world.tracks.keys()],
    drawing: 'grid',
  });
  const count = () =>
    [world.stations, world.playlists, world.schedules]
      .flatMap(items => [...items.values()])
      .filter(({ ownerId }) => ownerId === owner.id).length;
  // The count is only taken once. After that, each pass adds one item.
  for (let number = count(); number < LARGE.libraryItems; number++) {
    // Drawn for schedules too, which don't use it. Drawing it only where needed would shift the
    // random choices that follow.
    const genres = dice.sample(world.genres, 2).map(({ name }) => name);
    const drawing = dice.pick(DRAWINGS);
    const look = {
      ...coverLook(coverAddress(drawing, number)),
      drawing,
      name: makeTitle(dice),
      description: '',
    };
    // Of 20 numbers in a row, one makes a schedule, ten make stations and nine make playlists: 40
    // is a schedule, 41 a station, 42 a playlist.
    if (number % 20 === 0) {
      const [station] = world.stations.values();
      addSchedule(seeds, owner, look, station ? [['mo tu we th fr sa su 08:00-20:00', station]] : []);
    } else if (number % 2) {
      addStation(seeds, owner, { ...look, genres, bpmRange: [60, 140] });
    } else {
      addPlaylist(seeds, owner, { ...look, tracks: pickTracks(seeds, genres, [30, 160], 25) });
    }
  }
}
