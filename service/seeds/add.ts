/*
 * Puts users, zones, media, schedules, plays and billing into the maps and lists of a seeded
 * world. The `add` functions for single records take new ids from the seeds, lay the caller's
 * fields over defaults and, for the most part, return the stored object itself, so later calls can
 * change it in place. Records refer to each other by id, which sets the order: users come first,
 * then zones and media, then schedules. `allowAll` belongs after these, because it copies the ids
 * that exist when it runs.
 */
import { coverAddress, coverLook, EVERY_LANGUAGE, EVERYONE } from '../catalogue';
import { fullName } from '../people';
import { ALL_PERMISSIONS } from '../permissions';
import type {
  Id,
  MediaContext,
  Station,
  Subscription,
  Track,
  TrackMetadata,
  User,
  ZonePlaying,
} from '../records';
import { minutesAgo, type Seeds } from './start';
import type {
  Account,
  Billing,
  StoredDevice,
  StoredLocation,
  StoredPlaylist,
  StoredSchedule,
  StoredStation,
  StoredZone,
} from '../world';

/**
 * The picked fields are the ones without a sensible default; the rest of a user may be given to
 * replace a default.
 */
type NewUser = Pick<User, 'email' | 'first_name' | 'last_name' | 'role'> & Partial<User>;

/**
 * Writes two records under one id. `findPerson` needs both and finds nobody if either is missing.
 */
export function addUser({ world, newRecord }: Seeds, user: NewUser, account: Partial<Account> = {}): User {
  const { _id, id } = newRecord();
  // The order of the spreads matters: `user` replaces the defaults above it, and the new ids below
  // replace whatever ids it carries. `permissions` is copied, so changing one user's list leaves
  // the shared constant alone.
  const me: User = {
    isBrandAdmin: user.role === 'brand-admin',
    permissions: [...ALL_PERMISSIONS],
    zones: [],
    language: 'en',
    timezone: 'Europe/Berlin',
    crossFadeDuration: 0,
    love: [],
    productTours: { web: true, 'admin-dashboard': true },
    subscriptionState: 'SUBSCRIBED',
    ...user,
    _id,
    id,
  };
  world.users.set(id, me);
  world.accounts.set(id, {
    password: 'orvalia',
    isSuperAdmin: false,
    subscriptionLevel: 'brand-admin',
    banned: [],
    reviewInvites: [],
    ...account,
    id,
  });
  return me;
}

/** Adds a location of a brand. `account` is the location's user: for the default location, the brand admin. */
export function addLocation({ world }: Seeds, brand: User, account: User, description = ''): StoredLocation {
  // A location has the id of its user, so either record leads to the other. `is_default` compares
  // the objects themselves: pass the very object that `addUser` returned as both arguments, since
  // a copy with equal fields would give false.
  const location: StoredLocation = {
    _id: account.id,
    id: account.id,
    brandId: brand.id,
    location_name: account.company_name ?? '',
    description,
    email: account.email,
    is_default: account === brand,
    permissions: [...account.permissions],
    company_address: account.company_address,
  };
  world.locations.set(account.id, location);
  return location;
}

/**
 * `owner` is the brand's user and `place` the user of the location; they can be the same object.
 */
export function addZone(
  { world, newRecord }: Seeds,
  owner: User,
  place: User,
  fields: Pick<StoredZone, 'name'> & Partial<StoredZone>,
): StoredZone {
  const { _id, id } = newRecord();
  // `fields` can replace the defaults, including `locationId`, but not the ids or `ownerId`, which
  // come after it.
  const zone: StoredZone = {
    description: '',
    active: true,
    locationId: place.id,
    hasStreamingDevice: false,
    authorizedStations: [],
    authorizedPlaylists: [],
    authorizedSchedules: [],
    isZoneNewlyInactive: false,
    ...fields,
    _id,
    id,
    ownerId: owner.id,
  };
  world.zones.set(id, zone);
  // The set removes the duplicate when owner and place are the same object; otherwise that user
  // would list the zone twice.
  for (const user of new Set([owner, place])) user.zones.push(id);
  return zone;
}

type NewDevice = Pick<StoredDevice, 'name' | 'brand' | 'serialNumber'> & Partial<StoredDevice>;

export function addDevice({ world, newRecord }: Seeds, owner: User, device: NewDevice, zone?: StoredZone) {
  const { _id, id } = newRecord();
  world.devices.set(id, { reachable: true, volume: 45, ...device, _id, id, ownerId: owner.id });
  // Changes the zone that is already stored, so its device id and its flag stay in step.
  if (zone) Object.assign(zone, { streamingDevice: id, hasStreamingDevice: true });
}

/**
 * `drawing` is an instruction for making the cover and not a field of a station, which is why
 * `addStation` takes it out before storing the rest.
 */
type NewStation = Pick<Station, 'name' | 'description' | 'genres' | 'bpmRange'> &
  Partial<StoredStation> & { drawing: string };

export function addStation({ world, newRecord }: Seeds, owner: User, station: NewStation): StoredStation {
  const { drawing, ...fields } = station;
  const { _id, id, createdAt } = newRecord();
  // The generated cover comes first, so a station that brings its own `coverImage` and
  // `coverColor` keeps them. The default target group and languages are the catalogue's own
  // objects, shared between stations: replace them on a station, do not modify them.
  const stored: StoredStation = {
    ...coverLook(coverAddress(drawing, 0)),
    targetGroup: EVERYONE,
    languages: EVERY_LANGUAGE,
    instrumentalOnly: false,
    ...fields,
    _id,
    id,
    createdBy: fullName(owner),
    createdAt,
    updatedAt: createdAt,
    ownerId: owner.id,
  };
  world.stations.set(id, stored);
  return stored;
}

/** Adds a pre-made station to a user's library. */
export function addReadyStation(seeds: Seeds, owner: User, name: string): StoredStation {
  // Takes the first pre-made station with exactly this name, so the pre-made stations must be in
  // the world already.
  const origin = [...seeds.world.premadeStations.values()].find(station => station.name === name);
  if (!origin) throw new Error(`There is no ready-made station "${name}".`);
  const { description, coverImage, coverColor, targetGroup, bpmRange, genres, languages, instrumentalOnly } =
    origin;
  const look = { coverImage, coverColor, targetGroup, languages, instrumentalOnly };
  // The type demands a `drawing`, but the cover taken from the origin replaces the one made from
  // it. The copy gets its own id and owner, and `preMadeOriginId` keeps the link to the origin.
  return addStation(seeds, owner, {
    ...look,
    name,
    description,
    bpmRange,
    genres,
    drawing: 'none',
    preMadeOriginId: origin.id,
  });
}

type NewPlaylist = Pick<StoredPlaylist, 'name' | 'description' | 'tracks'> &
  Partial<StoredPlaylist> & { drawing: string };

export function addPlaylist({ world, newRecord }: Seeds, owner: User, playlist: NewPlaylist): StoredPlaylist {
  const { drawing, ...fields } = playlist;
  const { _id, id } = newRecord();
  // Follows the same order as a station: cover, defaults, given fields, then ids and owner. The
  // `tracks` array is stored as passed, so two playlists should not be given the same array.
  const stored: StoredPlaylist = {
    ...coverLook(coverAddress(drawing, 0)),
    index: 0,
    shuffle: false,
    visibility: 'private',
    sharedWith: [],
    metrics: { duration: 0, genres: [], moods: [], minBPM: 0, maxBPM: 0 }, // calculated for each response
    waitingTracks: [],
    ...fields,
    _id,
    id,
    createdBy: fullName(owner),
    ownerId: owner.id,
    __v: 0,
  };
  world.playlists.set(id, stored);
  return stored;
}

/**
 * The full names are the ones that a slot in a request must use.
 */
const DAYS: Record<string, string> = {
  mo: 'monday',
  tu: 'tuesday',
  we: 'wednesday',
  th: 'thursday',
  fr: 'friday',
  sa: 'saturday',
  su: 'sunday',
};

/** Each slot has its hours, such as "mo tu 08:00-11:30", and a station or playlist. */
export function addSchedule(
  { world, newRecord }: Seeds,
  owner: User,
  { name, description }: Pick<StoredSchedule, 'name' | 'description'>,
  slots: [hours: string, media: StoredStation | StoredPlaylist][],
): StoredSchedule {
  const { _id, id } = newRecord();
  const schedule = { _id, id, name, description, createdBy: fullName(owner), __v: 0, ownerId: owner.id };
  // Slots are not kept inside the schedule; they have their own map and point back through
  // `scheduleId`.
  world.schedules.set(id, schedule);
  for (const [hours, media] of slots) {
    const slot = newRecord();
    // "mo tu 08:00-11:30" becomes three parts. Taking off the last one leaves "mo" and "tu" as the
    // days.
    const days = hours.split(' ');
    // Must run before the days are mapped, because `pop` removes the hours from that array.
    // "08:00-11:30" gives "08:00" and "11:30", stored below as "08:00:00" and "11:30:00".
    const [start = '', end = ''] = (days.pop() ?? '').split('-');
    // The map that contains the media's id decides which of the two fields is filled, so the
    // station or playlist has to be added before its schedule.
    world.timeslots.set(slot.id, {
      _id: slot._id,
      id: slot.id,
      scheduleId: id,
      station: world.stations.has(media.id) ? media.id : null,
      playlist: world.playlists.has(media.id) ? media.id : null,
      days: days.map(day => DAYS[day] ?? ''),
      timeSlot: {
        timezone: owner.timezone ?? 'UTC',
        start: { hour: `${start}:00` },
        end: { hour: `${end}:00` },
      },
    });
  }
  return schedule;
}

/** Allows the owner's stations, playlists and schedules in the owner's zones, or in those that `isMeant` accepts. */
export function allowAll({ world }: Seeds, owner: User, isMeant: (zone: StoredZone) => boolean = () => true) {
  const own = (items: Map<Id, { id: Id; ownerId: Id }>) =>
    [...items.values()].filter(({ ownerId }) => ownerId === owner.id).map(({ id }) => id);
  // Read once, before the loop: media added after this call are not allowed in any zone until it
  // is called again.
  const [stations, playlists, schedules] = [own(world.stations), own(world.playlists), own(world.schedules)];
  for (const zone of world.zones.values()) {
    if (zone.ownerId !== owner.id || !isMeant(zone)) continue;
    // Each zone gets its own copy, so a later change to one zone's list does not reach the others.
    // Earlier lists are replaced, not extended.
    zone.authorizedStations = [...stations];
    zone.authorizedPlaylists = [...playlists];
    zone.authorizedSchedules = [...schedules];
  }
}

/** What a page has reported about the track of its zone, `minutes` ago. */
export function playingFromPage(seeds: Seeds, track: Track, source: string, minutes: number): ZonePlaying {
  // Has the same fields as the `metadata` that `POST /zones/:id/playing` accepts, where `isLiked`
  // and `isBanned` must be false as well. `date` holds the release year.
  const metadata: TrackMetadata = {
    id: track.id,
    _id: track.id,
    url: track.file,
    title: track.title,
    description: '',
    artist: track.artistName,
    artwork: track.coverImage,
    date: track.releaseYear,
    duration: track.duration,
    isLiked: false,
    isBanned: false,
    isExplicit: track.isExplicit,
    isInstrumental: track.isInstrumental,
  };
  return {
    track: track.id,
    title: track.title,
    artistName: track.artistName,
    coverImage: track.coverImage,
    started: minutesAgo(seeds, minutes),
    source,
    metadata,
  };
}

/** Adds plays for each of the last `days` days. They end shortly before the current time of day. */
export function addPlays(
  seeds: Seeds,
  zone: StoredZone,
  listener: User,
  trackIds: Id[],
  days: number,
  source = 'web',
) {
  const { world, dice } = seeds;
  // Goes from the oldest day to today, which is day 0. Within a day the plays are added from the
  // latest backwards, so the list as a whole is not in order of time.
  for (let day = days - 1; day >= 0; day--) {
    // Counts back from now: for day 1 and a draw of 10, it starts at 1450 minutes ago.
    let minutes = day * 24 * 60 + dice.between(4, 40);
    for (let left = dice.between(24, 56); left > 0; left--) {
      const trackId = dice.pick(trackIds);
      // The duration is in seconds. It is added before the play is stored, so `playedAt` is the
      // start of the track: one of 180 seconds that ends 10 minutes ago started 13 minutes ago.
      minutes += (world.tracks.get(trackId)?.duration ?? 0) / 60;
      world.plays.push({
        trackId,
        userId: listener.id,
        zoneId: zone.id,
        source,
        playedAt: minutesAgo(seeds, minutes),
      });
    }
  }
}

/** Adds changes of a zone's media, each some days ago. */
export function addEvents(
  seeds: Seeds,
  zone: StoredZone,
  changes: [
    days: number,
    type: 'station' | 'playlist' | 'schedule',
    media: { id: Id; name: string; coverImage?: string },
  ][],
) {
  for (const [days, type, { id, name, coverImage = '' }] of changes) {
    // The extra 35 minutes keep a change of day 0 in the past; one of 2 days lies 2915 minutes
    // back.
    seeds.world.events.push({
      _id: seeds.newRecord()._id,
      zoneId: zone.id,
      type,
      media: id,
      name,
      coverImage,
      date: minutesAgo(seeds, days * 24 * 60 + 35),
    });
  }
}

export const media = (type: MediaContext['type'], { id }: { id: Id }): MediaContext => ({ type, id });

type NewSubscription = Pick<Subscription, 'planId' | 'billing_period_unit'> &
  Partial<Subscription> & { unitPrice: number };

/**
 * Returns the subscription without storing it; it reaches the world through the `subscriptions`
 * given to `addBilling`.
 */
export function makeSubscription(seeds: Seeds, subscription: NewSubscription): Subscription {
  const { unitPrice, ...fields } = subscription;
  // `current_term_end` is in seconds, hence the division of the start time: it lies 74 days, or
  // 6,393,600 seconds, later. Given fields come last and can replace everything here, even the id.
  return {
    id: `sub_${seeds.newRecord().id.slice(-6)}`,
    status: 'active',
    currency: 'EUR',
    // No `quantity`: the page then uses the current number of zones.
    subscription_items: [{ unit_price: unitPrice }],
    coupons: [],
    current_term_end: Math.round(seeds.world.startsAt / 1000) + 74 * 24 * 3600,
    due_invoices_count: 0,
    total_dues: 0,
    ...fields,
  };
}

export function addBilling({ world }: Seeds, payer: User, billing: Partial<Billing>) {
  // The merge is shallow: a given `subscriptions` or `address` replaces the whole default object,
  // so it has to be complete. A second call for the same payer overwrites the first.
  world.billing.set(payer.id, {
    subscriptions: { brandAdminSubscriptions: [], locationSubscriptions: [], subscribedZones: 0 },
    seatChanges: [],
    address: {
      first_name: payer.first_name,
      last_name: payer.last_name,
      company: payer.company_name,
      line1: payer.company_address?.street_house,
      city: payer.company_address?.city,
      zip: payer.company_address?.zip_city,
      country: payer.company_address?.country,
    },
    hasPortal: true,
    ...billing,
  });
}
