/*
 * Builds small readers from `like`, `oneOf`, `list` and the other field helpers, and combines them
 * into a table keyed by method and path. A reader takes an unknown value and gives back the
 * accepted one, or undefined to refuse it. Plain objects of readers describe a whole query or body
 * and can be spread into larger ones, while objects nested inside a body are wrapped in `exactly`.
 * Where `query` or `body` is an array, its entries are alternative shapes for the same route. The
 * exported pieces can also be used outside the table, so a change to one of them reaches further
 * than the routes below.
 */
import { SUPPORTED_LANGUAGES } from '../web/texts/languages';
import { boolean, filled, like, list, number, oneOf, orNull, text, whole, type Read } from './http/fields';
import { exactly, type Expected } from './http/strict';

/**
 * One to 128 letters, digits, underscores or hyphens. Both ends are anchored, so an empty string,
 * a slash or a space anywhere makes the value fail.
 */
const id = like(/^[\w-]{1,128}$/);
/**
 * The form that `toISOString` gives for four-digit years, with the fraction optional:
 * "2024-05-01T08:00:00.000Z" passes. The final Z is required, so a time with an offset such as
 * "+02:00" is refused.
 */
const iso = like(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z$/);
/**
 * Lower-case letters alone, at least one: "web" passes, "Web" and "web-2" do not.
 */
const tag = like(/^[a-z]+$/);
/**
 * Gives undefined for whatever it gets, which refuses the value. A copied playlist uses it under
 * the optional keys `id?`, `_id?` and `metrics?`: those fields may be absent, but not present,
 * although the `*` entry beside them lets other fields through.
 */
const never: Read<never> = () => undefined;

// Values in a query are always strings.
const digits = like(/^\d+$/);

/**
 * The numbers become strings because a query holds text. They are separate choices and not a
 * range: `limit(12, 20)` takes "12" or "20", but not "15".
 */
const limit = (...values: number[]) => oneOf(...values.map(String));
/**
 * For lists of which just the first page is requested; "2" is refused. Routes with further pages
 * use `digits` or `upTo` instead.
 */
const first = limit(1);
/**
 * Accepts whole numbers from 1 to `highest` and returns them as text. For text that is not all
 * digits, `digits` gives undefined, `Number(undefined)` is NaN, and NaN >= 1 is false, so the
 * value is refused without a separate test. With `upTo(200)`, "200" passes, while "0", "201" and
 * "1.5" do not.
 */
const upTo =
  (highest: number): Read<string> =>
  value =>
    Number(digits(value)) >= 1 && Number(value) <= highest ? digits(value) : undefined;
/**
 * A flag that is either "true" or refused; "false" does not count as leaving it out.
 * `playWithSchedule` needs both words and therefore has its own `oneOf`.
 */
const yes = oneOf('true');
/**
 * Exactly two strings of digits, such as "90" and "120". Bodies carry the same range as numbers,
 * which `tempo` reads.
 */
const bpmRange = list(digits, 2, 2);
/**
 * At least one genre, so where the key is optional, a request without genres has to omit the key
 * and not send an empty list.
 */
const genres = list(filled, 1);

/**
 * Tries a number first and falls back to text. The operator has to be `??`: a coordinate of 0 is a
 * valid result, and `||` would discard it and go on to `text`.
 */
const place: Read<number | string> = value => number(value) ?? text(value);
/**
 * The named fields are all optional, and `lat` and `lng` are the two that may be numbers. The `*`
 * entry covers further fields, which have to be text.
 */
export const address = exactly({
  'street_house?': text,
  'city?': text,
  'zip_city?': text,
  'country?': text,
  'lat?': place,
  'lng?': place,
  '*': text,
});
/**
 * Left as a plain object because it serves in two ways: as the whole body of the invitation and
 * email routes, and spread among the other fields of `POST /locations`.
 */
const email = { email: filled };
/**
 * Optional versions of the three lists, spread into the zone update beside `mediaToPlay`. That way
 * a change of media can bring along none, some or all of them. `newZone` names the same lists
 * without the question mark.
 */
const lists = {
  'authorizedStations?': list(id),
  'authorizedPlaylists?': list(id),
  'authorizedSchedules?': list(id),
};
/**
 * Shared by the creation and the update of a zone. The type is spelled "premadeStation" here, with
 * a small m, unlike "preMadeStations" in the search filters; the values are compared as they
 * stand, so the two spellings cannot be swapped.
 */
export const mediaToPlay = exactly({
  type: oneOf('station', 'playlist', 'schedule', 'premadeStation', 'premadePlaylist'),
  id,
});
/**
 * None of the keys has a question mark, so a new zone must state its media and all three lists,
 * even those with nothing in them.
 */
export const newZone = {
  description: oneOf(''),
  name: filled,
  authorizedStations: list(id),
  mediaToPlay,
  authorizedPlaylists: list(id),
  authorizedSchedules: list(id),
};
/**
 * Used for copying and for editing a playlist. The other shape of `POST /playlists`, for a new
 * one, takes just "shared".
 */
const visibility = oneOf('shared', 'private');
/**
 * Kept unwrapped because stations need it in two strengths: `exactly(target)` allows these three
 * fields and no more, whereas `targetGroup` adds a `*` entry. A new field or choice added here
 * reaches both.
 */
const target = {
  gender: oneOf('man', 'woman', 'manWoman'),
  ageGroup: list(oneOf('18-24', '25-34', '35-49', '50-64', '65-80')),
  styles: list(oneOf('mainstream', 'trendy', 'alternative')),
};
/**
 * The looser form, for the station body that also has a `coverImage`: additional fields are
 * accepted as long as they are text.
 */
export const targetGroup = exactly({ ...target, '*': text });
/**
 * Reads a pair of numbers from a body: [90, 120] comes back as [90, 120], while [90] or [90, 100,
 * 120] gives undefined.
 */
const tempo: Read<[number, number]> = value => {
  // When `list` refuses the value, the empty array keeps the destructuring from throwing and
  // leaves both names undefined.
  const [slowest, fastest] = list(number, 2, 2)(value) ?? [];
  // The comparison is with undefined and not with falsiness, so a 0 is kept. Building the pair
  // anew gives it the type of a two-element tuple, which the result of `list` does not have.
  return slowest === undefined || fastest === undefined ? undefined : [slowest, fastest];
};
/**
 * Spread into both bodies for creating a station and into the one for editing it. Unlike `genres`
 * in queries, its lists set no minimum length.
 */
export const sound = { bpmRange: tempo, genres: list(filled), languages: list(filled) };
/**
 * All four fields are text, the release year too. `addTrackBulk` demands this object for a source
 * that is not internal; in `addition` it may be missing.
 */
export const meta = exactly({ title: text, artist: text, coverImage: text, releaseYear: text });
/**
 * One element of the `tracks` list in `addTracksBulk`, where each track names its own source.
 */
export const addition = exactly({ sourceId: id, source: filled, 'meta?': meta });
/**
 * A whole entry of the table and not just a body, shared by the four routes that set or remove a
 * like or a ban. The ids arrive as a list, but it must hold exactly one.
 */
const marked = { body: { songIds: list(id, 1, 1) } };
/**
 * Seconds are required: "08:00:00" passes and "08:00" does not. Hour 24 is allowed, so a slot can
 * end at "24:00:00" and need not run into the next day; "25:00:00" is refused.
 */
const hour = like(/^([01]\d|2[0-4]):[0-5]\d:[0-5]\d$/);
/**
 * A slot needs at least one day, written as its full English name in lower case. `start` and `end`
 * are objects with a single `hour`, the form in which seeded slots are stored too.
 */
const slotTimes = {
  days: list(oneOf('monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'), 1),
  timeSlot: exactly({ timezone: filled, start: exactly({ hour }), end: exactly({ hour }), '*': text }),
};
/**
 * Both keys have to be sent, with null for the one that does not apply. Creating and editing a
 * slot use the same body, so an edit sends the complete slot and not just its changes.
 */
export const slot = { station: orNull(id), playlist: orNull(id), ...slotTimes };
/**
 * Days are numbers from 0 to 6 here, not names as in a slot. An alert needs at least one channel
 * and one day, while `slackHooks` sets no minimum. Creating and replacing an alert share this
 * shape.
 */
export const alert = {
  type: oneOf('stop-playing-zones'),
  channels: list(oneOf('email', 'slack'), 1),
  daysOfWeek: list(whole(0, 6), 1),
  slackHooks: list(filled),
};
/**
 * Describes media that a device has stored, both when it reports a download and when it reports a
 * deletion. The device id is exactly 64 hexadecimal digits in lower case, and at least one track
 * must be listed in either case.
 */
export const copyOnDisk = {
  deviceId: like(/^[\da-f]{64}$/),
  mediaType: oneOf('playlist', 'station'),
  mediaId: id,
  tracks: list(id, 1),
};
/**
 * Must be the boolean true; false and the string "true" are refused. It is named like the field so
 * that the bodies below can use the shorthand property.
 */
const addPermissions = oneOf(true);

/**
 * One complete value of `filters`, not four choices, so the order and spelling of its parts
 * matter. Note the singular "preMadePlaylist", where `EITHER` has the plural.
 */
const ALL_PREMADES = 'station,playlist,preMadeStations,preMadePlaylist';
/**
 * The common part of searches that browse pre-made media, made to be spread before `limit` and the
 * other keys. Each argument is one permitted value of `filters`; they are not joined with commas.
 */
const premadesOf = (...filters: string[]) => ({ q: oneOf(''), filters: oneOf(...filters) });
/**
 * Spread into `premadesOf` as two alternatives: a request names the stations or the playlists, not
 * both at once.
 */
const EITHER = ['preMadeStations', 'preMadePlaylists'];

/** What each request may contain. Requests that are missing here have neither query nor body. */
export const REQUESTS: Record<string, Expected> = {
  'POST /v1/token': {
    type: 'application/x-www-form-urlencoded',
    body: { grant_type: oneOf('refresh_token'), refresh_token: filled, client_id: id },
  },
  'POST /user/settings': {
    body: [
      { language: oneOf(...SUPPORTED_LANGUAGES) },
      { timezone: orNull(filled) },
      { crossFadeDuration: oneOf(0, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12) },
      {
        labelPreferences: exactly({
          location: oneOf('location', 'team', 'user'),
          zone: oneOf('zone', 'user', 'device'),
        }),
      },
      { productTours: exactly({ 'web?': boolean, 'admin-dashboard?': boolean, '*': text }) },
      { subscriptionLevel: oneOf('brand-admin', 'location') },
      { deleteAccountAt: iso },
      {
        'first_name?': text,
        'last_name?': text,
        'company_name?': text,
        'company_address?': address,
        'business_type?': text,
        'sub_business_type?': orNull(text),
        'brandName?': orNull(filled),
      },
    ],
  },
  'POST /user/update-email': { body: email },
  'POST /profile_picture': { file: 'profilePicture' },
  'POST /set-password': { body: { oldPassword: filled, password: filled } },
  'POST /impersonate': { body: { userId: id } },
  'POST /impersonate-location': { body: { locationId: id } },

  'GET /billing/seat-changes': { query: { page: first, limite: limit(50) } },
  'POST /billing/full-page-checkout': { body: { planId: filled } },
  'PATCH /billing/billing-address': {
    body: {
      first_name: text,
      last_name: text,
      company: text,
      line1: text,
      line2: text,
      line3: text,
      city: text,
      state: text,
      zip: text,
      country: text,
    },
  },
  'POST /reseller/pricing/:userId': {
    body: { resellerBillingPricePerZone: like(/^\d+(\.\d+)?$/), currency: filled },
  },
  'POST /invite-brand-admin': { body: email },

  'POST /locations': {
    body: {
      location_name: filled,
      'description?': filled,
      company_address: address,
      ...email,
      password: filled,
      accept_receive_info: oneOf(true),
      accept_tos: oneOf(true),
      first_name: filled,
      last_name: filled,
    },
  },
  'PATCH /locations/:id': {
    body: { location_name: filled, description: text, company_address: address },
  },
  'PUT /locations/permissions/replace': { body: { permissions: list(filled) } },
  'POST /locations/invite': { body: email },
  'POST /locations/invitations/:id/resend': { body: { 'email?': filled } },
  'PATCH /locations/crossfade-duration': { body: { crossFadeDuration: whole() } },

  'GET /zones': { query: { 'isZoneNewlyInactive?': yes } },
  'POST /zones/:locationId': { body: newZone },
  'PATCH /zones/:id': {
    body: [
      { mediaToPlay, ...lists },
      { name: filled, description: text },
    ],
  },
  'PUT /zones/:id/streaming-device': { body: { streamingDeviceId: id } },
  'POST /zones/:id/command': {
    body: [
      {
        type: oneOf('pause', 'resume', 'next', 'previous', 'stop', 'refresh_content'),
        params: exactly({}),
      },
      { type: oneOf('set_volume'), params: exactly({ volume: whole(0, 100) }) },
      {
        type: oneOf('set_crossfade'),
        params: exactly({ enabled: boolean, durationS: whole(3, 12) }),
      },
    ],
  },
  'POST /zones/:id/playing': {
    body: {
      trackId: id,
      started: iso,
      source: oneOf('web'),
      metadata: exactly({
        isLiked: oneOf(false),
        isBanned: oneOf(false),
        id,
        _id: id,
        url: text,
        title: text,
        date: number,
        duration: number,
        artist: text,
        description: text,
        artwork: text,
        isExplicit: boolean,
        isInstrumental: boolean,
      }),
    },
  },

  'GET /next': {
    query: {
      count: limit(20),
      zone: id,
      playNormalized: yes,
      playWithSchedule: oneOf('true', 'false'),
      'reject[]?': list(id, 1, 20),
      now: like(/^\d\d-\d\d-\d{4} \d\d:\d\d$/),
      timezone: filled,
    },
  },
  'POST /last_played': { body: { songId: id, zoneId: id, source: tag } },
  'POST /report_played': { body: { tracks: list(id, 1), source: tag } },
  'GET /last_played': { query: [{}, { zoneId: id, from: iso, to: iso }] },
  'GET /last_played/summary': { query: { from: like(/^\d{4}-\d\d-\d\d$/) } },
  'GET /zone-events': {
    query: [
      { zoneId: id, page: first, limit: limit(100), from: iso, to: iso },
      { zoneId: id, 'search?': text, page: first, limit: limit(50), from: iso, to: iso },
    ],
  },
  'PUT /me/player/play': { body: {} },

  'GET /tracks': {
    query: [
      // recommendations for a playlist
      {
        limit: limit(15),
        isRandom: yes,
        excludePlaylist: id,
        'genres[]?': genres,
        'bpmRange[]?': bpmRange,
        'explicit?': oneOf('false'),
      },
      // examples of a station's music
      {
        limit: upTo(200),
        isRandom: yes,
        noArtistRepetition: yes,
        'bpmRange[]': bpmRange,
        'genres[]?': genres,
        'styles[]?': list(filled),
        'languages[]?': list(filled),
        'explicit?': oneOf('false'),
      },
      {
        limit: upTo(200),
        isRandom: yes,
        noArtistRepetition: yes,
        'bpmRange[]': bpmRange,
        'genres[]?': genres,
        'styles[]?': list(filled),
        isInstrumental: yes,
        'explicit?': oneOf('false'),
      },
      // pages of genres, business types and moods
      { limit: limit(50), isRandom: yes, noArtistRepetition: yes, 'genres[]?': genres },
      { limit: limit(50), noArtistRepetition: yes, 'bpmRange[]': bpmRange },
    ],
  },
  'GET /tracks/previews': { query: { isrcs: filled } },
  'PUT /liked': marked,
  'PUT /banned': marked,
  'POST /liked/delete': marked,
  'POST /banned/delete': marked,
  'POST /track-reports': { body: { trackId: id, reportType: filled, 'reason?': text } },

  'POST /playlists': {
    body: [
      {
        index: oneOf(0),
        shuffle: oneOf(false),
        description: oneOf(''),
        visibility: oneOf('shared'),
        addPermissions,
        name: filled,
      },
      // a copy contains the fields of the original, except its ids and metrics
      {
        index: whole(),
        shuffle: boolean,
        description: text,
        visibility,
        addPermissions,
        name: filled,
        tracks: list(id),
        'id?': never,
        '_id?': never,
        'metrics?': never,
        '*': text,
      },
    ],
  },
  'PATCH /playlists/:id': {
    body: [
      { index: whole() },
      { tracks: list(id) },
      {
        name: filled,
        description: text,
        shuffle: boolean,
        skipExplicit: boolean,
        visibility,
        index: oneOf(0),
      },
    ],
  },
  'GET /playlists/:id/tracks': {
    query: [{}, { page: upTo(50), limit: limit(200) }],
  },
  'POST /playlists/addTrackBulk': {
    body: [
      {
        sourceId: id,
        source: oneOf('internal'),
        playlistsIds: list(id, 1),
        'isrc?': filled,
      },
      { sourceId: id, source: filled, playlistsIds: list(id, 1), meta, 'isrc?': filled },
    ],
  },
  'POST /playlists/:id/addTracksBulk': {
    body: { tracks: list(addition, 1) },
  },
  'POST /playlists/:id/removeTrack': { body: { sourceId: id } },
  'POST /playlists/:id/orderTrack': { body: { sourceId: id, newIndex: whole() } },
  'POST /playlists/:id/cover': { file: 'cover' },
  'GET /pre-mades/playlists': {
    query: [
      { page: first, limit: limit(12, 20) },
      { page: digits, limit: limit(40) },
      { season: filled, page: first, limit: limit(20) },
    ],
  },
  'POST /playlists/from-pre-made': { body: { preMadePlaylistId: id, addPermissions } },
  'POST /playlists/duplicate': {
    body: { sourcePlaylistId: id, impersonatableUserIds: list(id, 1) },
  },
  'POST /playlists/sync': { body: { sourcePlaylistId: id, targetsourcePlaylistIds: list(id, 1) } },
  'POST /playlists/import': { body: { playlistUrl: filled, playlistId: id } },
  'PATCH /playlists/:id/share': { body: { add: list(id), remove: list(id) } },
  'POST /playlists/search': { body: { title: filled } },
  'POST /media/replace': {
    body: {
      fromId: id,
      toId: id,
      fromType: oneOf('playlist', 'station'),
      toType: oneOf('playlist', 'station'),
    },
  },

  'POST /stations': {
    body: [
      {
        addPermissions,
        name: filled,
        description: oneOf(''),
        ...sound,
        targetGroup: exactly(target),
      },
      {
        name: filled,
        coverImage: text,
        description: text,
        ...sound,
        targetGroup,
        addPermissions,
      },
    ],
  },
  'POST /stations/from-playlist': { body: { playlistId: id, addPermissions, 'name?': filled } },
  'POST /stations/from-track': { body: { trackId: id, addPermissions, 'name?': filled } },
  'PATCH /stations/:id': {
    body: {
      name: filled,
      description: text,
      ...sound,
      instrumentalOnly: boolean,
      playlist: orNull(id),
      targetGroup: exactly(target),
    },
  },
  'POST /stations/from-pre-made': {
    body: { preMadeStationId: id, readOnly: oneOf(false), addPermissions },
  },
  'GET /pre-mades/stations': {
    query: [
      { businessType: filled },
      { 'page?': digits, limit: limit(40) },
      { businessType: filled, page: first, limit: limit(12) },
      { businessType: filled, subBusinessType: filled, page: first, limit: limit(40) },
      { season: filled, 'businessType?': filled, page: first, limit: limit(20) },
      { businessType: filled, subBusinessType: filled, limit: limit(1, 20, 50) },
      { businessType: filled, limit: limit(20) },
      { 'businessType?': filled, 'subBusinessType?': filled, limit: limit(12) },
      { businessType: filled, 'subBusinessType?': filled, page: first, limit: limit(30) },
    ],
  },
  'POST /stations/suggest': { body: { prompt: filled } },
  'POST /stations/:id/cover': { file: 'cover' },

  'GET /search': {
    query: [
      // the search page, which adds "title" when it repeats a failed request
      {
        q: filled,
        filters: oneOf(ALL_PREMADES, 'station,playlist', `title,${ALL_PREMADES}`, 'title,station,playlist'),
      },
      { q: filled, filters: oneOf('title'), limit: limit(20, 50) },
      { q: filled, filters: oneOf('track'), limit: limit(50), offset: digits },
      {
        q: filled,
        filters: oneOf('station,preMadeStations', 'station', 'playlist|preMadePlaylist', 'playlist'),
        limit: limit(50),
      },
      { q: filled, filters: oneOf('titles'), limit: limit(30) },
      { q: filled, filters: oneOf(`title,${ALL_PREMADES}`), limit: limit(8) },
      // pages of genres, moods and business types
      { ...premadesOf(...EITHER), limit: limit(8), 'genres[]': genres, 'businessType?': filled },
      { ...premadesOf('preMadeStations'), limit: limit(8), businessType: filled },
      {
        ...premadesOf('preMadeStations'),
        limit: limit(30),
        'bpmRange[]': bpmRange,
        'businessType?': filled,
      },
      {
        ...premadesOf('preMadePlaylists'),
        limit: limit(8),
        businessType: filled,
        subBusinessType: filled,
      },
      { ...premadesOf(...EITHER), limit: limit(1), 'genres[]': genres, businessType: filled },
      // rows with twelve items
      {
        ...premadesOf(...EITHER),
        limit: limit(12),
        'genres[]?': list(filled, 1, 3),
        'bpmRange[]?': bpmRange,
        'businessType?': filled,
      },
      { ...premadesOf('preMadePlaylists'), limit: limit(50), businessType: filled },
    ],
  },

  'POST /calendars': { body: { description: text, addPermissions, name: filled } },
  'PATCH /calendars/:id': { body: { name: filled, description: text } },
  'POST /calendars/:id/duplicate': { body: { addPermissions } },
  'POST /calendars/:id/timeslots': { body: slot },
  'PATCH /calendars/:id/timeslots/:slotId': { body: slot },

  'GET /sub-business-types': { query: { 'businessType?': filled } },

  'POST /alerts': { body: alert },
  'PUT /alerts/:id': { body: alert },
  'POST /offline-content/downloaded': { body: copyOnDisk },
  'POST /offline-content/delete': { body: copyOnDisk },
};
