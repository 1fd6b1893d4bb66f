/*
 * Fills a seeded brand with locations, music, zones, devices, history, invitations and billing,
 * all written straight into the shared `seeds.world`. The order follows the references: locations
 * come first because playlists are shared with their ids, then the stations and playlists that the
 * schedule and zones point to, then devices, plays and events for those zones. The users and the
 * first zones of `brand` and `oldTown` must exist beforehand, as addPeople makes them. Billing
 * comes last and reads the due date that was stored on Riverside at the start.
 */
import { pickTracks } from '../catalogue';
import { findTrack } from './cafe';
import { completeStep } from '../guide';
import type { User } from '../records';
import { addBrandLocation, address, type People } from './people';
import {
  addBilling,
  addDevice,
  addEvents,
  addPlaylist,
  addPlays,
  addReadyStation,
  addSchedule,
  addZone,
  allowAll,
  makeSubscription,
  media,
  playingFromPage,
} from './add';
import { minutesAgo, type Seeds } from './start';

/** Anna's brand: four cafés that share its music. One of them is late with its payment. */
export function addBrandLife(seeds: Seeds, { brand, oldTown }: People) {
  const { world } = seeds;
  const harbour = addBrandLocation(seeds, brand, 'Velmira Harbour', 'harbour', ['Lucie', 'Brandt'], {
    description: 'Hotel lobby and bar by the water',
    company_address: address('Fischmarkt 21', '22767', 53.5452, 9.9478),
  });
  const west = addBrandLocation(seeds, brand, 'Velmira Station West', 'west', ['Tariq', 'Osei'], {
    description: 'Coffee for commuters, opens at six',
    company_address: address('Westbahnhof 2', '22765', 53.5527, 9.9352),
  });
  // The 12 * 24 * 60 = 17,280 minutes put the due date twelve days before the start of the world.
  // addBrandBilling reads it back from this user as `due_since`, so the user and the subscription
  // show the same date.
  const riverside = addBrandLocation(seeds, brand, 'Riverside', 'riverside', ['Elin', 'Sandberg'], {
    description: 'Reading café',
    company_address: address('Uferweg 40', '22301', 53.5859, 10.0097),
    subscriptionDueSince: minutesAgo(seeds, 12 * 24 * 60),
  });

  const counter = addReadyStation(seeds, brand, 'Second Pour');
  const lobbyStation = addReadyStation(seeds, brand, 'Lobby at Dusk');
  const aperitivo = addReadyStation(seeds, brand, 'Aperitivo Hour');
  // Riverside is left out on purpose of this list: the only playlist shared with it is Reading
  // Hours, below.
  const sharedWith = [oldTown.id, harbour.id, west.id];
  const house = addPlaylist(seeds, brand, {
    name: 'House Favourites',
    description: 'What every Velmira café plays once a day',
    tracks: pickTracks(seeds, ['soul', 'jazz-pop', 'indie-groove', 'disco'], [70, 126], 52),
    visibility: 'shared',
    sharedWith,
    drawing: 'ribbon',
  });
  const sunday = addPlaylist(seeds, brand, {
    name: 'Reading Hours',
    description: 'Softer than turning pages',
    tracks: pickTracks(seeds, ['classical', 'jazz-piano', 'chillout'], [28, 100], 40),
    shuffle: true,
    visibility: 'shared',
    sharedWith: [riverside.id],
    drawing: 'mist',
  });
  addPlaylist(seeds, brand, {
    name: 'Opening Night, Draft',
    description: 'For the fifth café, still a secret',
    tracks: pickTracks(seeds, ['disco', 'dance'], [104, 130], 22),
    drawing: 'neon',
  });
  // The four slots fill each day without gap or overlap: 6 + 6 + 5 + 7 hours make 24. The last one
  // ends at an earlier clock time than it starts, so it runs past midnight into the next morning.
  // Whoever moves one boundary has to move its neighbour, too.
  const week = addSchedule(
    seeds,
    brand,
    { name: 'Group Week', description: 'The same hours in every café' },
    [
      ['mo tu we th fr sa su 06:00-12:00', counter],
      ['mo tu we th fr sa su 12:00-18:00', house],
      ['mo tu we th fr sa su 18:00-23:00', aperitivo],
      ['mo tu we th fr sa su 23:00-06:00', lobbyStation],
    ],
  );
  addPlaylist(seeds, oldTown, {
    name: 'Old Town Regulars',
    description: 'Asked for at the counter',
    tracks: pickTracks(seeds, ['oldies', 'soul'], [70, 140], 24),
    drawing: 'arches',
  });

  const playing = (title: string, source: string, minutes: number) =>
    playingFromPage(seeds, findTrack(seeds, title), source, minutes);
  // The list is taken before the addZone calls below, so `find` sees the zones that addPeople made
  // and not the new Terrace. It compares `locationId` because `brand` is the first user passed for
  // both zones, and only the location tells them apart.
  const zones = [...world.zones.values()];
  const tasting = zones.find(zone => zone.locationId === brand.id);
  const shopFloor = zones.find(zone => zone.locationId === oldTown.id);
  // Without both zones, everything below is skipped, including invitations and billing, while the
  // locations, stations, playlists and schedule from above stay in the world.
  if (!tasting || !shopFloor) return;
  tasting.mediaToPlay = media('playlist', house);
  // This changes the zone object that `world.zones` holds, so nothing has to be stored again.
  // findTrack throws if the title is not among the world's tracks, which stops the seeding instead
  // of leaving a zone with no song.
  Object.assign(shopFloor, {
    mediaToPlay: media('station', counter),
    playing: playing('Paper Ferries', 'desktop', 2),
  });
  const terrace = addZone(seeds, brand, oldTown, {
    name: 'Terrace',
    mediaToPlay: media('playlist', house),
    playing: playing('Low Sun', 'mobile', 1),
  });
  const lobby = addZone(seeds, brand, harbour, {
    name: 'Lobby',
    mediaToPlay: media('station', lobbyStation),
  });
  const bar = addZone(seeds, brand, harbour, {
    name: 'Bar',
    mediaToPlay: media('station', aperitivo),
    playing: playing('Copper & Salt', 'desktop', 42),
    isZoneNewlyInactive: true,
  });
  const commuters = addZone(seeds, brand, west, { name: 'Counter', mediaToPlay: media('schedule', week) });
  const reading = addZone(seeds, brand, riverside, {
    name: 'Reading room',
    mediaToPlay: media('playlist', sunday),
  });
  // An inactive zone without media. Riverside's billing below has `subscribedZones: 1`, which
  // matches its active Reading room alone.
  addZone(seeds, brand, riverside, { name: 'Winter garden', active: false });
  addDevice(seeds, brand, { name: 'Lobby player', serialNumber: 'DZ-51120', brand: 'dudezid' }, lobby);
  addDevice(seeds, brand, { name: 'Counter player', serialNumber: 'DV-20771', brand: 'devodozu' }, commuters);
  addDevice(
    seeds,
    brand,
    { name: 'Reading room player', serialNumber: 'DZ-49003', brand: 'dudezid', reachable: false },
    reading,
  );
  // No zone is passed, so this device is one that has not been assigned to any.
  addDevice(seeds, brand, { name: 'Player in the box', serialNumber: 'DZ-51144', brand: 'dudezid' });
  allowAll(seeds, brand);

  addPlays(seeds, shopFloor, oldTown, house.tracks, 14, 'desktop');
  addPlays(seeds, terrace, oldTown, house.tracks, 6, 'mobile');
  addPlays(seeds, lobby, harbour, sunday.tracks, 12, 'dudezid');
  // The last entry names the station that `mediaToPlay` was set to above, so the history ends in
  // the zone's present state. The same holds for the bar; change the two together.
  addEvents(seeds, shopFloor, [
    [19, 'playlist', house],
    [8, 'schedule', week],
    [2, 'station', counter],
  ]);
  addEvents(seeds, bar, [
    [15, 'station', lobbyStation],
    [5, 'station', aperitivo],
  ]);

  for (const [inviteeEmail, sentDaysAgo] of [
    ['quayside@velmira.example', 2],
    ['garden@velmira.example', 16],
  ] as const) {
    // Only the id is used. The `createdAt` of newRecord counts up from a fixed date and has no
    // relation to the start of the world, from which these days are counted.
    const { _id } = seeds.newRecord();
    const createdAt = minutesAgo(seeds, sentDaysAgo * 24 * 60);
    // An invitation lasts seven days. Sent 2 days ago, it gets (2 - 7) * 1,440 = -7,200 minutes,
    // which is five days ahead and still open; sent 16 days ago, it gets 12,960 minutes, so it
    // expired nine days ago.
    const expiresAt = minutesAgo(seeds, (sentDaysAgo - 7) * 24 * 60);
    world.invitations.set(_id, { _id, brandId: brand.id, inviteeEmail, createdAt, expiresAt });
  }
  const alert = seeds.newRecord();
  world.alerts.set(alert.id, {
    id: alert.id,
    type: 'stop-playing-zones',
    channels: ['email'],
    daysOfWeek: [1, 2, 3, 4, 5],
    slackHooks: [],
    ownerId: brand.id,
  });
  for (const step of ['setup_complete', 'play_music', 'create_playlist', 'invite_colleague'] as const) {
    completeStep(world, brand.id, step);
  }
  addBrandBilling(seeds, brand, riverside);
}

/**
 * Builds one overdue subscription for Riverside and passes the same object to both billing calls,
 * as Riverside's own and as a location subscription of the brand, so that id, price and dues agree
 * on both sides.
 */
function addBrandBilling(seeds: Seeds, brand: User, riverside: User) {
  const yearly = { planId: 'summit-eur-1-year', billing_period_unit: 'year' } as const;
  // One open invoice over the full yearly price, so `total_dues` has to equal the `unitPrice` of
  // `ofRiverside`. A null due date becomes undefined here.
  const due = {
    due_invoices_count: 1,
    total_dues: 29900,
    due_since: riverside.subscriptionDueSince ?? undefined,
  };
  // Each change takes its id from newRecord when it is called. The calls below go from newest to
  // oldest, so the ids rise while the dates fall: sort by `createdAt`, not by id.
  const seatChange = (days: number, action: 'add' | 'remove', quantity: number) => {
    const { id } = seeds.newRecord();
    return {
      id,
      createdAt: minutesAgo(seeds, days * 24 * 60),
      action,
      user: { email: brand.email },
      quantity,
    };
  };
  // Riverside pays for itself, and its payment is overdue.
  const ofRiverside = makeSubscription(seeds, { ...yearly, ...due, unitPrice: 29900 });
  const account = seeds.world.accounts.get(riverside.id);
  if (account) account.subscriptionLevel = 'location';
  addBilling(seeds, riverside, {
    subscriptions: { brandAdminSubscriptions: [ofRiverside], locationSubscriptions: [], subscribedZones: 1 },
  });
  // The six subscribed zones are the Tasting room, two in Old Town, two at the Harbour and one at
  // Station West; Riverside's zone is counted in its own billing. A new zone outside Riverside
  // needs a higher number here.
  addBilling(seeds, brand, {
    subscriptions: {
      brandAdminSubscriptions: [
        makeSubscription(seeds, {
          ...yearly,
          unitPrice: 29900,
          coupons: [
            { name: 'Fifth café', status: 'active', discountType: 'percentage', discountPercentage: 10 },
          ],
        }),
      ],
      locationSubscriptions: [
        {
          email: riverside.email,
          subscriptions: [ofRiverside],
        },
      ],
      subscribedZones: 6,
    },
    seatChanges: [seatChange(6, 'remove', 6), seatChange(31, 'add', 7), seatChange(88, 'add', 6)],
  });
}
