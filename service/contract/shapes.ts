/*
 * Defines the expected shapes that the contract tests compare answers with, as plain objects of
 * Vitest asymmetric matchers. Small matchers for text, numbers, ids, dates and file addresses come
 * first, and the record shapes are put together from them. Shapes are extended by spreading, so a
 * key written later replaces an earlier one, and a test can put an exact value in place of a
 * matcher in the same way.
 */
import { expect } from 'vitest';

// What the tests expect of each kind of record: the fields that the service always sends.

const text = expect.any(String);
/**
 * expect.any looks at the type alone: 0 passes here and an empty string passes as text, but null
 * fails both.
 */
const number = expect.any(Number);
const yesNo = expect.any(Boolean);
const list = expect.any(Array);
/**
 * Exactly 24 lowercase hex digits; uppercase letters or a shorter id fail.
 */
const id = expect.stringMatching(/^[0-9a-f]{24}$/);
/**
 * The time must end in Z, so 2025-01-31T00:30:00.000Z matches while the same time with an offset
 * such as +01:00 does not.
 */
const date = expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:.]+Z$/);
/**
 * The port is left open, but the path must start with covers/, default.jpg or mood_.
 */
const file = expect.stringMatching(/^http:\/\/127\.0\.0\.1:\d+\/(covers\/|default\.jpg|mood_)/);
/**
 * Records carry their id under two names. The matcher checks the format of each and does not
 * compare the two.
 */
const both = { _id: id, id };

export const TOKEN_DATA = {
  token: text,
  refreshToken: text,
  expiresAt: date,
  refreshTokenExpiresAt: date,
  role: text,
  subscriptionState: text,
  locale: text,
};
export const USER = {
  ...both,
  email: text,
  first_name: text,
  last_name: text,
  role: text,
  permissions: list,
  zones: list,
  language: text,
  crossFadeDuration: number,
  love: list,
};
export const ZONE = {
  ...both,
  name: text,
  description: text,
  active: yesNo,
  hasStreamingDevice: yesNo,
  authorizedStations: list,
  authorizedPlaylists: list,
  authorizedSchedules: list,
  isZoneNewlyInactive: yesNo,
};
export const DEVICE = { ...both, name: text, serialNumber: text, brand: text };
export const TRACK = {
  ...both,
  title: text,
  artistName: text,
  duration: number,
  bpm: number,
  coverImage: file,
  file: expect.stringMatching(/^http:\/\/127\.0\.0\.1:\d+\/audio\/[0-9a-f]{24}\.wav$/),
  genres: list,
  genreTags: list,
  languages: list,
  styles: list,
  releaseYear: number,
  isExplicit: yesNo,
  isInstrumental: yesNo,
  isCertified: yesNo,
  source: 'internal',
};
/**
 * The nested targetGroup must have these three keys, and bpmRange must have exactly two numbers,
 * because toMatchObject compares array lengths.
 */
export const STATION = {
  ...both,
  name: text,
  description: text,
  coverImage: file,
  hasCustomCover: yesNo,
  targetGroup: { ageGroup: list, gender: text, styles: list },
  bpmRange: [number, number],
  genres: list,
  languages: list,
  instrumentalOnly: yesNo,
  createdBy: text,
  userCreated: yesNo,
  createdAt: date,
  updatedAt: date,
};
export const PREMADE_STATION = { ...STATION, businessType: text, seasons: list };
/**
 * Holds what user playlists and pre-made ones have in common; a field added here becomes required
 * of both.
 */
const PLAYLIST_FACTS = {
  ...both,
  name: text,
  description: text,
  coverImage: file,
  hasCustomCover: yesNo,
  shuffle: yesNo,
  metrics: { duration: number, genres: list, moods: list, minBPM: number, maxBPM: number },
  createdBy: text,
  __v: number,
};
export const PLAYLIST = {
  ...PLAYLIST_FACTS,
  tracks: list,
  index: number,
  visibility: text,
  sharedWith: list,
};
export const PREMADE_PLAYLIST = { ...PLAYLIST_FACTS, seasons: list };
export const SCHEDULE = { ...both, name: text, description: text, createdBy: text, __v: number };
export const TIME_SLOT = {
  ...both,
  days: list,
  timeSlot: { timezone: text, start: { hour: text }, end: { hour: text } },
};
export const ZONE_EVENT = { ...both, type: text, media: text, name: text, coverImage: text, date };
/**
 * Here the date is a bare day such as 2025-01-25, so the date matcher above, which needs a time,
 * would reject it.
 */
export const DAY_SUMMARY = {
  date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  playCount: number,
  timePlayed: { hours: number, minutes: number },
};
export const LOCATION = { ...both, location_name: text, email: text, is_default: yesNo, permissions: list };
export const INVITATION = { ...both, inviteeEmail: text, createdAt: date, expiresAt: date };
export const ALERT = {
  ...both,
  type: 'stop-playing-zones',
  channels: list,
  daysOfWeek: list,
  slackHooks: list,
};
/**
 * The ids of plans are only required to be text, so the spread of both, with its 24 hex digits, is
 * not used.
 */
export const PLAN = {
  _id: text,
  id: text,
  name: text,
  price: number,
  period: number,
  periodUnit: text,
  currencyCode: text,
  status: text,
  description: text,
  invoiceName: text,
  enabledInPortal: yesNo,
};
export const CLIENT = { ...both, email: text, zonesCount: number, costPerZone: number };
export const SEAT_CHANGE = { ...both, createdAt: date, action: text, quantity: number };
export const IMPORT_JOB = { ...both, source: text, status: text };
