/*
 * Picks the next tracks for a zone, records what was played and reports it as a history, a daily
 * summary and a list of zone events. Plays enter the shared list world.plays through notePlay and
 * are read back through playsOf, which narrows them to the user's zones and offline plays. New
 * plays go to the end of that list, so the history reverses it to put the newest first.
 */
import { completeStep } from '../guide';
import { zonesOf } from '../ownership';
import { readNumber, findOr404, pageOf, readTime, type SignedInRequest, type Routes } from '../http/request';
import { allOf, filled, list, text } from '../http/fields';
import { refuse } from '../http/refusal';
import { localTime } from '../localTime';
import { chooseTracks } from '../music';
import { tracksById } from '../present';
import type { DaySummary, PlayedTrack } from '../records';
import type { Play } from '../world';
import { findZone } from './zones';

const DAY_MS = 24 * 3600_000;
const RECENT_PLAYS = 100;

function nextTracks(request: SignedInRequest) {
  const { live, query } = request;
  const zone = findZone(request, query.get('zone') ?? refuse(400, '"zone" is missing.'));
  return chooseTracks(live, request, zone.mediaToPlay, {
    count: readNumber(query, 'count', 20),
    reject: query.getAll('reject[]'),
    timezone: query.get('timezone') ?? request.me.timezone,
  });
}

/**
 * The user and the time come from the request itself, so a play is dated when it is reported.
 */
function notePlay({ world, now, me }: SignedInRequest, play: Pick<Play, 'trackId' | 'zoneId' | 'source'>) {
  world.plays.push({ ...play, userId: me.id, playedAt: new Date(now).toISOString() });
  completeStep(world, me.id, 'play_music');
}

/** Returns what was played in the user's zones, or by the user offline, oldest first. */
function playsOf({ world, me, account }: SignedInRequest): Play[] {
  const zones = new Set(zonesOf(world, { me, account }).map(zone => zone.id));
  // A play with a zone is judged by the zone alone, whoever started it. One without a zone belongs
  // to the user who reported it.
  return world.plays.filter(({ zoneId, userId }) =>
    zoneId === undefined ? userId === me.id : zones.has(zoneId),
  );
}

function playHistory(request: SignedInRequest): PlayedTrack[] {
  const { world, query } = request;
  const [from, to] = [readTime(query, 'from', 0), readTime(query, 'to', Infinity)];
  const zoneId = query.get('zoneId');
  const plays = playsOf(request)
    .filter(play => zoneId === null || play.zoneId === zoneId)
    .filter(({ playedAt }) => Date.parse(playedAt) >= from && Date.parse(playedAt) <= to)
    .toReversed();
  // The limit holds only if neither "from" nor "to" is given. It comes after the zone filter, so
  // it counts plays of the wanted zone, but before unknown tracks are dropped, so fewer than 100
  // may remain.
  const shown = query.has('from') || query.has('to') ? plays : plays.slice(0, RECENT_PLAYS);
  return shown.flatMap(({ trackId, playedAt }) => {
    const track = world.tracks.get(trackId);
    return track ? { ...track, playedAt } : [];
  });
}

function playSummary(request: SignedInRequest): DaySummary[] {
  const { world, me, now, query } = request;
  const dayOf = (milliseconds: number) => localTime(milliseconds, me.timezone).date;
  const first = readTime(query, 'from', now - 30 * DAY_MS);
  const days = new Map<string, { plays: number; seconds: number }>();
  // Half a day is added so that a start at local midnight lands where the UTC date equals the
  // local one. Midnight in UTC+2 is 22:00 UTC of the day before; twelve hours later it is 10:00
  // UTC of the right day.
  for (let noon = first + DAY_MS / 2; noon < now + DAY_MS; noon += DAY_MS) {
    const day = new Date(noon).toISOString().slice(0, 10);
    // The loop can reach tomorrow, which this drops. Dates are compared as text, so localTime must
    // also give them as year-month-day. Entries start at zero so that days without music still
    // appear.
    if (day <= dayOf(now)) days.set(day, { plays: 0, seconds: 0 });
  }
  for (const { trackId, playedAt } of playsOf(request)) {
    const day = days.get(dayOf(Date.parse(playedAt)));
    if (!day) continue;
    day.plays++;
    // A play of an unknown track still counts as a play but adds no time.
    day.seconds += world.tracks.get(trackId)?.duration ?? 0;
  }
  // Seconds left over are cut off: 7384 seconds become 2 hours and 3 minutes.
  return [...days].map(([date, { plays, seconds }]) => ({
    date,
    playCount: plays,
    timePlayed: { hours: Math.floor(seconds / 3600), minutes: Math.floor((seconds % 3600) / 60) },
  }));
}

function zoneEvents(request: SignedInRequest) {
  const { world, query } = request;
  const zones = new Set(zonesOf(world, request).map(zone => zone.id));
  const [from, to] = [readTime(query, 'from', 0), readTime(query, 'to', Infinity)];
  const wanted = (query.get('search') ?? '').toLowerCase();
  const zoneId = query.get('zoneId');
  // Without a "zoneId" in the query no event matches, so the result is empty rather than a mix of
  // zones.
  const found = world.events
    .filter(event => zones.has(event.zoneId) && event.zoneId === zoneId)
    .filter(({ date }) => Date.parse(date) >= from && Date.parse(date) <= to)
    .filter(({ name }) => name.toLowerCase().includes(wanted));
  return pageOf(query, found.toReversed()).map(event => ({ ...event, id: event._id }));
}

export const playbackRoutes: Routes = {
  'GET /next': nextTracks,

  'POST /last_played': request => {
    const { songId, ...play } = allOf(request.body, { songId: filled, zoneId: filled, source: text });
    // Must come before notePlay, so that an unknown track leaves no play behind.
    findOr404(request.world.tracks, songId, 'track');
    notePlay(request, { trackId: songId, ...play });
  },
  'POST /report_played': request => {
    const { tracks, source } = allOf(request.body, { tracks: list(filled), source: text });
    // These plays carry no zone, which makes playsOf treat them as played offline by this user.
    for (const { id } of tracksById(request.world, tracks)) notePlay(request, { trackId: id, source });
  },
  'GET /last_played': playHistory,
  'GET /last_played/summary': playSummary,
  'GET /zone-events': zoneEvents,
  'PUT /me/player/play': () => ({}),
};
