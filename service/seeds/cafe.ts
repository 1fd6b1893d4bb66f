/*
 * Gives one café a full library and a plausible past: stations, playlists, a playlist import,
 * schedules, zones with devices, plays, events and a subscription. Music is made before the
 * schedules, and schedules before the zones, because each step uses the objects that the earlier
 * ones return. The café's first zone must already be in the world, or addCafeLife stops halfway.
 * All records draw ids from the one counter behind `newRecord`, so a record inserted in the middle
 * shifts the ids and dates of those after it. findTrack also serves the brand's seeds.
 */
import { pickTracks } from '../catalogue';
import { completeStep } from '../guide';
import type { Track, User, WaitingTrack } from '../records';
import {
  addDevice,
  addEvents,
  addPlaylist,
  addPlays,
  addReadyStation,
  addSchedule,
  addStation,
  addBilling,
  addZone,
  allowAll,
  makeSubscription,
  media,
  playingFromPage,
} from './add';
import { minutesAgo, type Seeds } from './start';

/**
 * Scans the tracks in the order they were added and returns the first whose title matches exactly,
 * including case. It throws instead of returning undefined, so a renamed track is noticed while
 * seeding.
 */
export function findTrack({ world }: Seeds, title: string): Track {
  const track = [...world.tracks.values()].find(track => track.title === title);
  if (!track) throw new Error(`There is no track "${title}".`);
  return track;
}

/** Clara's café: her library, her schedule, four zones, and what they have played. */
export function addCafeLife(seeds: Seeds, cafe: User) {
  const { world, dice } = seeds;
  const secondPour = addReadyStation(seeds, cafe, 'Second Pour');
  const freshProduce = addReadyStation(seeds, cafe, 'Fresh Produce');
  const lobby = addReadyStation(seeds, cafe, 'Lobby at Dusk');
  const openAir = addStation(seeds, cafe, {
    name: 'Open Air',
    description: 'Bossa and light house',
    genres: ['bossa-nova', 'house-sunset'],
    bpmRange: [85, 125],
    drawing: 'terrace',
  });
  const greenAisles = addStation(seeds, cafe, {
    name: 'Green Aisles',
    description: 'Bright strings, no vocals',
    genres: ['folk', 'world', 'bossa-nova', 'jazz'],
    bpmRange: [65, 125],
    instrumentalOnly: true,
    drawing: 'leaves',
  });
  const morning = addStation(seeds, cafe, {
    name: 'Morning Counter',
    description: 'Acoustic and warm keys until eleven',
    genres: ['acoustic', 'folk', 'jazz-piano'],
    bpmRange: [45, 105],
    targetGroup: {
      ageGroup: ['25-34', '35-49', '50-64'],
      gender: 'manWoman',
      styles: ['mainstream', 'alternative'],
    },
    drawing: 'morning',
  });

  const slowSunday = addPlaylist(seeds, cafe, {
    name: 'Slow Sunday',
    description: 'Long breakfasts, no hurry',
    tracks: pickTracks(seeds, ['acoustic', 'soul', 'jazz-piano', 'folk'], [48, 116], 48),
    shuffle: true,
    drawing: 'mist',
  });
  // The link is set afterwards because the station is created before the playlist and has no id to
  // point to until now.
  morning.playlist = slowSunday.id;
  const lightsDown = addPlaylist(seeds, cafe, {
    name: 'Lights Down',
    description: 'For mopping floors and counting coins',
    tracks: pickTracks(seeds, ['chillout', 'downtempo', 'lounge', 'nature'], [28, 96], 44),
    drawing: 'moon',
  });
  const kitchen = addPlaylist(seeds, cafe, {
    name: 'Kitchen Prep',
    description: 'Loud, early, staff only',
    tracks: pickTracks(seeds, ['hip-hop', 'rock', 'dance', 'dancehall'], [78, 148], 36),
    drawing: 'market',
  });
  const terraceLate = addPlaylist(seeds, cafe, {
    name: 'Terrace, Late',
    description: 'One more glass, one more song',
    tracks: pickTracks(seeds, ['house-sunset', 'lounge', 'bossa-nova', 'soul'], [66, 124], 64),
    drawing: 'tide',
  });
  // Has to follow the creation of `kitchen`, since the import takes the playlist's first nine
  // tracks and adds two waiting ones to it.
  addImport(seeds, kitchen);

  // No zone is set to this schedule; it appears only in the shop floor's events below.
  const holidays = addSchedule(
    seeds,
    cafe,
    { name: 'Holiday Hours', description: 'Short days between the years' },
    [
      ['mo tu we th fr 10:00-14:00', morning],
      ['mo tu we th fr 14:00-18:00', slowSunday],
    ],
  );
  // The slots cover the whole week without gap or overlap, and each night slot ends when the next
  // day's first slot begins. Saturday, for example, runs 09:00-13:00, 13:00-18:00, 18:00-23:00 and
  // then 23:00-10:00, which meets Sunday's first slot at 10:00. A later opening hour therefore
  // means changing the night before as well.
  const week = addSchedule(seeds, cafe, { name: 'Shop Week', description: 'Every hour has its music' }, [
    ['mo tu we th 08:00-11:00', morning],
    ['mo tu we 11:00-14:30', secondPour],
    ['mo tu we 14:30-18:00', greenAisles],
    ['th 11:00-13:00', secondPour],
    ['th sa 13:00-18:00', openAir],
    ['mo tu we th sa 18:00-23:00', terraceLate],
    ['fr 08:00-10:30', morning],
    ['fr 10:30-12:30', freshProduce],
    ['fr 12:30-16:00', openAir],
    ['fr 16:00-23:00', terraceLate],
    ['sa 09:00-13:00', freshProduce],
    ['su 10:00-15:00', slowSunday],
    ['su 15:00-22:00', lobby],
    ['mo tu we th 23:00-08:00', lightsDown],
    ['fr 23:00-09:00', lightsDown],
    ['sa 23:00-10:00', lightsDown],
    ['su 22:00-08:00', lightsDown],
  ]);

  // Takes the first zone in insertion order, which is the Shop floor from addPeople as long as no
  // other zone is added for the café before this point.
  const [shopFloor] = [...world.zones.values()].filter(zone => zone.ownerId === cafe.id);
  // Without that zone, the café keeps its library and schedules but gets no further zones,
  // devices, plays, guide steps or subscription.
  if (!shopFloor) return;
  shopFloor.mediaToPlay = media('station', morning);
  shopFloor.playing = playingFromPage(seeds, findTrack(seeds, 'Paper Ferries'), 'web', 95);
  const terrace = addZone(seeds, cafe, cafe, {
    name: 'Terrace',
    mediaToPlay: media('playlist', terraceLate),
  });
  const bar = addZone(seeds, cafe, cafe, { name: 'Coffee bar', mediaToPlay: media('schedule', week) });
  const cellar = addZone(seeds, cafe, cafe, { name: 'Cellar', mediaToPlay: media('station', lobby) });
  addDevice(seeds, cafe, { name: 'Terrace player', serialNumber: 'DZ-40218', brand: 'dudezid' }, terrace);
  addDevice(seeds, cafe, { name: 'Bar player', serialNumber: 'DV-11906', brand: 'devodozu' }, bar);
  addDevice(
    seeds,
    cafe,
    { name: 'Cellar player', serialNumber: 'DZ-38007', brand: 'dudezid', reachable: false },
    cellar,
  );
  // Left without a zone, unlike the three players above.
  addDevice(seeds, cafe, { name: 'Spare player', serialNumber: 'DZ-40233', brand: 'dudezid' });
  allowAll(seeds, cafe);

  // Both playlists pick from soul, so a track can be in both. The Set drops such repeats before
  // the draw; otherwise one track could be drawn twice into the 32.
  cafe.love = dice.sample([...new Set([...terraceLate.tracks, ...slowSunday.tracks])], 32);
  const account = world.accounts.get(cafe.id);
  // These two genres are in none of the genre lists above, so the bans don't target the café's own
  // playlists.
  if (account) account.banned = pickTracks(seeds, ['workout-rock', 'christmas'], [60, 160], 5);

  addPlays(seeds, shopFloor, cafe, [...slowSunday.tracks, ...terraceLate.tracks], 14);
  addPlays(seeds, terrace, cafe, terraceLate.tracks, 9, 'dudezid');
  // The entries run from oldest to newest and end with the station that the shop floor is set to.
  // The terrace's list below ends with its current playlist in the same way.
  addEvents(seeds, shopFloor, [
    [24, 'playlist', slowSunday],
    [21, 'station', secondPour],
    [17, 'station', freshProduce],
    [12, 'schedule', holidays],
    [9, 'schedule', week],
    [6, 'station', greenAisles],
    [4, 'playlist', kitchen],
    [3, 'station', lobby],
    [1, 'playlist', terraceLate],
    [0, 'station', morning],
  ]);
  addEvents(seeds, terrace, [
    [10, 'station', openAir],
    [2, 'playlist', terraceLate],
  ]);

  // Each step has its counterpart in the data above, such as the import from addImport and the two
  // schedules. Keep the list in line when one of them is removed.
  for (const step of [
    'setup_complete',
    'play_music',
    'create_playlist',
    'create_schedule',
    'import_playlist',
  ] as const) {
    completeStep(world, cafe.id, step);
  }
  // The four subscribed zones are the Shop floor, Terrace, Coffee bar and Cellar, so the number
  // has to follow the zones added above.
  addBilling(seeds, cafe, {
    subscriptions: {
      brandAdminSubscriptions: [
        makeSubscription(seeds, {
          planId: 'meadow-eur-monthly',
          billing_period_unit: 'month',
          unitPrice: 1990,
        }),
      ],
      locationSubscriptions: [],
      subscribedZones: 4,
    },
  });
}

/** Adds an import from last week. Two of its tracks are still not licensed. */
function addImport(seeds: Seeds, playlist: { id: string; waitingTracks: WaitingTrack[]; tracks: string[] }) {
  // `newRecord` can be taken off `seeds` because it counts in a closure and doesn't use `this`.
  const { world, newRecord } = seeds;
  // Uses the first two outside titles. With fewer in the world, this list would get shorter while
  // the fixed totals below would still say 2 and 11.
  const waiting = [...world.outsideTitles.values()].slice(0, 2).map(outside => ({
    sourceId: outside.id,
    meta: {
      title: outside.title,
      artist: outside.artistName,
      coverImage: outside.coverImage,
      releaseYear: String(outside.releaseYear),
    },
  }));
  // The playlist and the import have separate lists but share the entry objects, so editing an
  // entry in one changes it in the other.
  playlist.waitingTracks.push(...waiting);
  const { _id, id } = newRecord();
  // `slice` makes a copy, so later changes to the playlist's list don't reach the import. Nine
  // tracks here and two waiting ones make the 11 in `total` and `arrived`.
  const tracks = playlist.tracks.slice(0, 9);
  // `startedAt` is a number of milliseconds, not an ISO string like most dates here, hence the
  // Date.parse around minutesAgo.
  world.imports.set(id, {
    _id,
    id,
    source: 'spotify',
    status: 'done',
    result: { total: 11, internalTracks: 9, externalTracks: 2 },
    playlistId: playlist.id,
    startedAt: Date.parse(minutesAgo(seeds, 7 * 24 * 60)),
    tracks,
    waitingTracks: waiting,
    arrived: 11,
  });
}
