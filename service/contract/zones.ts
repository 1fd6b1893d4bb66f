/*
 * Checks zones and what happens in them: their records, linked streaming devices, player commands,
 * the choice of upcoming tracks, play history and zone events. linkDevice prepares the device
 * cases by giving a zone a playlist and a device, while play prepares the playback cases by
 * setting a zone's media and reading its next tracks. Both act through the API, so a later request
 * sees the state they leave behind. Some cases depend on the time, and set the service's clock or
 * wait a moment.
 */
import { expect } from 'vitest';
import type { Cases, Client, TestedService } from './client';
import { expectEach } from './client';
import { ids, makePlaylist, NEW_SCHEDULE, NEW_ZONE, nextIn, sampleOf } from './helpers';
import { DAY_SUMMARY, DEVICE, TRACK, ZONE, ZONE_EVENT } from './shapes';

/**
 * Returns a zone that already plays five tracks on a device of the given brand, together with
 * order and status, which are bound to that zone. The id in the result is the zone's; the device's
 * own is under device.id. The brand must be passed in lowercase, because only the stored one is
 * converted.
 */
async function linkDevice(service: TestedService, brand: string) {
  // Devices are looked up in the stored records, which show whether one is reachable and who owns
  // it.
  const device = (await service.records('devices')).find(
    (entry: { brand: string; reachable: boolean }) => entry.brand.toLowerCase() === brand && entry.reachable,
  );
  // Signs in as the owner of the device, since the zone, the playlist and the link must all belong
  // to one account.
  const user = await service.as(device.ownerId);
  const playlist = await makePlaylist(user, 5);
  const { id } = (await user.get('/zones'))[0];
  // The media is set before the device is linked, so the device has something to play from the
  // start.
  await user.patch(`/zones/${id}`, { mediaToPlay: { type: 'playlist', id: playlist.id } });
  await user.put(`/zones/${id}/streaming-device`, { streamingDeviceId: device.id });
  const order = (type: string, params = {}) => user.post(`/zones/${id}/command`, { type, params });
  return { user, id, device, playlist, order, status: () => user.get(`/zones/${id}/device-status`) };
}

/**
 * The date range is far wider than any clock the tests set, so it never hides an event. search is
 * appended as it is and must start with an ampersand.
 */
const eventsOf = (zoneId: string, search = '') =>
  `/zone-events?zoneId=${zoneId}&page=1&limit=50&from=2001-01-01T00:00:00.000Z&to=2099-01-01T00:00:00.000Z${search}`;

export const zoneCases: Cases = {
  'GET /zones': async service => {
    const user = await service.as('location');
    const zones = await user.get('/zones?isZoneNewlyInactive=true');
    expectEach(zones, ZONE);
    // The query parameter on the first request must not shorten the list: both requests return the
    // same zones in the same order.
    expect(ids(await user.get('/zones'))).toEqual(ids(zones));
  },
  'GET /zones/:id': async service => {
    const user = await service.as('location');
    const [{ id }] = await user.get('/zones');
    expect(await user.get(`/zones/${id}`)).toMatchObject({ ...ZONE, id });
    // Another account gets 404 for a zone that is not its own, the same status as for a deleted
    // one.
    expect((await (await service.as('brand-admin')).ask('GET', `/zones/${id}`)).status).toBe(404);

    // This device reports no status, but the record of its zone still contains the playing track.
    const device = await linkDevice(service, 'devodozu');
    // device holds the whole result of linkDevice here, so device.id is the id of the zone and
    // fits this path.
    const { playing } = await device.user.get(`/zones/${device.id}`);
    expect(playing).toMatchObject({ source: 'devodoZu', track: expect.any(String) });
  },
  'POST /zones/:locationId': async service => {
    const user = await service.as('location');
    const me = await user.get('/user/me');
    const zone = await user.post(`/zones/${me.id}`, NEW_ZONE);
    expect(zone).toMatchObject({ ...ZONE, ...NEW_ZONE, active: true, locationId: me.id });
    // The new zone must be added at the end of the user's list, with the earlier ones kept in
    // order.
    expect((await user.get('/user/me')).zones).toEqual([...me.zones, zone.id]);
    // With 0 in place of a location id the zone is still created, but belongs to no location, and
    // the field is absent rather than null.
    expect(await user.post('/zones/0', NEW_ZONE)).not.toHaveProperty('locationId');
  },
  'PATCH /zones/:id': async service => {
    const user = await service.as('location');
    const [{ id }] = await user.get('/zones');
    const playlist = await makePlaylist(user, 4);
    const media = { type: 'playlist', id: playlist.id };
    // One patch both sets what plays and authorizes the playlist; the checks below follow its
    // effect on the record, the upcoming tracks and the event log.
    const changed = await user.patch(`/zones/${id}`, {
      mediaToPlay: media,
      authorizedPlaylists: [playlist.id],
    });
    expect(changed).toMatchObject({ ...ZONE, mediaToPlay: media, authorizedPlaylists: [playlist.id] });
    const next = await user.get(nextIn(id));
    // The playlist stores track ids, so the upcoming tracks are reduced to ids. With no shuffle
    // asked for, they must keep the order of the playlist.
    expect(next.map((track: { id: string }) => track.id)).toEqual(playlist.tracks);
    // Events come newest first, so the change just made is at index 0.
    expect((await user.get(eventsOf(id)))[0]).toMatchObject({ type: 'playlist', media: playlist.id });
  },
  'DELETE /zones/:id': async service => {
    const user = await service.as('location');
    const { id } = await user.post('/zones/0', NEW_ZONE);
    await user.delete(`/zones/${id}`);
    expect((await user.ask('GET', `/zones/${id}`)).status).toBe(404);
    // Deleting a zone must also take its id out of the user record, or the user would keep a
    // reference to nothing.
    expect((await user.get('/user/me')).zones).not.toContain(id);
  },
  'PUT /zones/:id/streaming-device': async service => {
    const { user, id, device } = await linkDevice(service, 'dudezid');
    expect(await user.get(`/zones/${id}`)).toMatchObject({
      streamingDevice: device.id,
      hasStreamingDevice: true,
      playing: { source: 'dudezid' },
    });
  },
  'DELETE /zones/:id/streaming-device': async service => {
    const { user, id } = await linkDevice(service, 'dudezid');
    await user.delete(`/zones/${id}/streaming-device`);
    expect(await user.get(`/zones/${id}`)).toMatchObject({ hasStreamingDevice: false });
  },
  'GET /zones/:id/device-status': async service => {
    const { user, id, playlist, status } = await linkDevice(service, 'dudezid');
    // Kept to compare with a later status, because the position is only meaningful as a
    // difference.
    const first = await status();
    expect(first).toMatchObject({
      online: true,
      state: 'playing',
      playing: {
        source: 'dudezid',
        track: playlist.tracks[0],
        metadata: {
          durationMs: expect.any(Number),
          positionMs: expect.any(Number),
          volume: expect.any(Number),
        },
      },
    });
    // The position follows real time, so some has to pass before the second reading can be
    // greater.
    await new Promise(resolve => setTimeout(resolve, 30));
    expect((await status()).playing.metadata.positionMs).toBeGreaterThan(first.playing.metadata.positionMs);
    // With this duration the first track has already ended, and the next one plays.
    await service.change('tracks', playlist.tracks[0], { duration: 0.01 });
    // No command was sent: the service has to work out from the elapsed time that playback moved
    // on to the second track.
    expect((await status()).playing.track).toBe(playlist.tracks[1]);
    await user.delete(`/zones/${id}/streaming-device`);
    // A zone without a device has no status at all, so this is a 404 and not a status with online
    // set to false.
    expect((await user.ask('GET', `/zones/${id}/device-status`)).status).toBe(404);
  },
  'POST /zones/:id/command': async service => {
    // The commands below build on each other: each expectation assumes the state left by the one
    // before, so they cannot be reordered freely.
    const { user, id, playlist, order, status } = await linkDevice(service, 'dudezid');
    expect(await order('pause')).toEqual({ success: true, message: 'Command sent' });
    expect((await status()).state).toBe('paused');
    await order('resume');
    expect((await status()).state).toBe('playing');
    await order('next');
    // Right after a skip the state is transitioning, but the track is already the new one.
    expect(await status()).toMatchObject({ state: 'transitioning', playing: { track: playlist.tracks[1] } });
    await order('previous');
    expect((await status()).playing.track).toBe(playlist.tracks[0]);
    await order('set_volume', { volume: 35 });
    await order('set_crossfade', { enabled: true, durationS: 5 });
    // The length of the crossfade is sent as durationS and comes back as crossFadeDuration.
    expect(await status()).toMatchObject({
      playing: { metadata: { volume: 35 } },
      crossfade: { enabled: true, crossFadeDuration: 5 },
    });
    // From five tracks, slice(3) takes the last two. The new list thus starts with the fourth
    // track, which cannot be confused with the first one, playing at this point.
    const other = await makePlaylist(user, 2, { name: 'Other', tracks: playlist.tracks.slice(3) });
    await user.patch(`/zones/${id}`, { mediaToPlay: { type: 'playlist', id: other.id } });
    // The zone was given new media while the device was playing; this command makes the device
    // take it up, starting at its first track.
    await order('refresh_content');
    expect((await status()).playing.track).toBe(other.tracks[0]);
    await order('stop');
    // Stopping puts the position back to 0, whereas pausing above was checked by the state.
    expect(await status()).toMatchObject({ playing: { metadata: { positionMs: 0 } } });
    await user.delete(`/zones/${id}/streaming-device`);
    // Unlike the status route, a command without a device gets a normal answer with success set to
    // false, so callers have to read the body.
    expect(await order('pause')).toEqual({ success: false, message: 'Device not linked' });
  },
  'POST /zones/:id/playing': async service => {
    const user = await service.as('location');
    const [{ id }] = await user.get('/zones');
    // Describes a track that the service does not have in its records; what the zone shows must
    // therefore come from this object.
    const metadata = {
      id: 't1',
      _id: 't1',
      url: 'sound',
      title: 'Low Tide',
      description: '',
      artist: 'Mara Venn',
      artwork: 'cover',
      date: 2021,
      duration: 90,
      isLiked: false,
      isBanned: false,
      isExplicit: false,
      isInstrumental: false,
    };
    const started = new Date().toISOString();
    await user.post(`/zones/${id}/playing`, { trackId: 't1', started, metadata, source: 'web' });
    // The service copies some fields to the top level under other names: artist becomes artistName
    // and artwork becomes coverImage. The metadata is kept whole beside them, and the exact match
    // allows no further field.
    expect((await user.get(`/zones/${id}`)).playing).toEqual({
      track: 't1',
      title: 'Low Tide',
      artistName: 'Mara Venn',
      coverImage: 'cover',
      started,
      source: 'web',
      metadata,
    });
  },
  'GET /streaming-devices': async service =>
    expectEach(await (await service.as('brand-admin')).get('/streaming-devices'), DEVICE),
  'GET /streaming-devices/:id': async service => {
    const user = await service.as('brand-admin');
    const [device] = await user.get('/streaming-devices');
    expect(await user.get(`/streaming-devices/${device.id}`)).toEqual(device);
  },
};

/**
 * Starts on Monday, so slice(4) gives Friday, Saturday and Sunday.
 */
const WEEK = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

/** Sets what the user's first zone plays, and returns the ids of its next tracks. */
async function play(user: Client, type: string, id: string, reject?: string[]) {
  const [zone] = await user.get('/zones');
  await user.patch(`/zones/${zone.id}`, { mediaToPlay: { type, id } });
  // reject lists track ids that the answer should leave out, which is how a caller asks for more
  // without hearing the same tracks again.
  return ids(await user.get(nextIn(zone.id, reject)));
}

export const playbackCases: Cases = {
  'GET /next': async service => {
    const user = await service.as('location');
    const list = await makePlaylist(user, 6, { index: 4 });
    const [a, b, c, d, e, f] = list.tracks;
    // Index 4 makes the list start at its fifth track and wrap around: e, f, then a to d.
    expect(await play(user, 'playlist', list.id)).toEqual([e, f, a, b, c, d]);
    await user.put('/banned', { songIds: [a] });
    // The banned track is skipped, and the others keep their places around the gap.
    expect(await play(user, 'playlist', list.id)).toEqual([e, f, b, c, d]);
    // The list of banned tracks is the exception: played on purpose, it must still contain them.
    expect(await play(user, 'playlist', 'banned-tracks')).toContain(a);
    await user.patch(`/playlists/${list.id}`, { shuffle: true });
    // Shuffling leaves the order open, so both sides are sorted and only the set of tracks is
    // compared. The ban on a still holds.
    expect((await play(user, 'playlist', list.id)).toSorted()).toEqual([b, c, d, e, f].toSorted());

    const [station] = await user.get('/stations');
    // With the genres emptied, the tempo range is the limit left to check on what the station
    // plays.
    await user.patch(`/stations/${station.id}`, { genres: [], bpmRange: [100, 160] });
    const heard = await play(user, 'station', station.id);
    const more = await play(user, 'station', station.id, heard);
    expect(more.some(id => heard.includes(id))).toBe(false);
    // play returns only ids, so the stored records are needed to look up tempo and artist.
    const tracks = new Map(
      (await service.records('tracks')).map((track: { id: string }) => [track.id, track]),
    );
    const played = more.map(id => tracks.get(id) as { bpm: number; artistName: string });
    expect(played.every(({ bpm }) => bpm >= 100 && bpm <= 160)).toBe(true);
    // Compares each track with the one after it, so no artist may come twice in a row. The last
    // one has no successor and is compared with undefined, which never equals a name.
    expect(played.some(({ artistName }, i) => artistName === played[i + 1]?.artistName)).toBe(false);

    // It is Friday, 0:30: only a slot that began on Thursday evening can play.
    await service.control('POST', '/reset', { now: '2025-01-31T00:30:00.000Z' });
    // The user and the playlist are made again after the reset instead of relying on those from
    // before it.
    const later = await service.as('location');
    const night = await makePlaylist(later, 2, { name: 'Night' });
    const schedule = await later.post('/calendars', NEW_SCHEDULE);
    const addSlot = (days: string[], start: string, end: string) =>
      later.post(`/calendars/${schedule.id}/timeslots`, {
        station: null,
        playlist: night.id,
        days,
        timeSlot: { timezone: 'UTC', start: { hour: start }, end: { hour: end } },
      });
    // On Friday at 0:30 the slot for Friday has yet to begin, at 22:00, so nothing may play. The
    // service must not take the time of day alone, which lies between 22:00 and 03:00, as a match.
    await addSlot(WEEK.slice(4), '22:00:00', '03:00:00');
    expect(await play(later, 'schedule', schedule.id)).toEqual([]);
    await addSlot(['thursday'], '22:00:00', '03:00:00');
    // The slot that began on Thursday at 22:00 runs until 03:00 on Friday, so 0:30 falls inside
    // it. The end lies before the start, which means that the slot crosses midnight.
    expect(await play(later, 'schedule', schedule.id)).toEqual(night.tracks);
  },

  'POST /last_played': async service => {
    const user = await service.as('new');
    const zone = await user.post('/zones/0', NEW_ZONE);
    const [track] = await user.get(sampleOf(1));
    await user.post('/last_played', { songId: track.id, zoneId: zone.id, source: 'web' });
    expect((await user.get('/last_played'))[0]).toMatchObject({ id: track.id });
    // The summary runs up to the current day, so the last entry is today, and a new account has
    // just this one play in it.
    expect((await user.get('/last_played/summary?from=2025-01-25')).at(-1).playCount).toBe(1);
  },
  'POST /report_played': async service => {
    const user = await service.as('new');
    const tracks = ids(await user.get(sampleOf(3)));
    await user.post('/report_played', { tracks, source: 'desktop' });
    // One report with three tracks must become three separate plays, not a single entry.
    expect(await user.get('/last_played')).toHaveLength(3);
  },
  'GET /last_played': async service => {
    const user = await service.as('location');
    const plays = await user.get('/last_played');
    expectEach(plays, { ...TRACK, playedAt: expect.any(String) });
    const dates = plays.map((play: { playedAt: string }) => play.playedAt);
    // Plays come newest first. The dates can be sorted as text because ISO times of the same form
    // sort in the order of time.
    expect(dates).toEqual(dates.toSorted().toReversed());
    // As the list is newest first, dates.at(-1) is the oldest play.
    expect(
      await user.get(`/last_played?to=${dates.at(-1)}&from=2001-01-01T00:00:00.000Z&zoneId=none`),
    ).toEqual([]);
  },
  'GET /last_played/summary': async service => {
    // Fixes the current day, without which the number of days in the summary would depend on when
    // the test runs.
    await service.control('POST', '/reset', { now: '2025-01-31T12:00:00.000Z' });
    const days = await (await service.as('brand-admin')).get('/last_played/summary?from=2025-01-25');
    expectEach(days, DAY_SUMMARY);
    // Both ends count: from the 25th to the 31st makes seven days, so index 6 is the current day.
    expect([days.length, days[0].date, days[6].date]).toEqual([7, '2025-01-25', '2025-01-31']);
  },
  'GET /zone-events': async service => {
    const user = await service.as('location');
    const first = await makePlaylist(user, 1, { name: 'First' });
    const second = await makePlaylist(user, 1, { name: 'Second' });
    // The lists are played one after the other, not in parallel, because the order of the events
    // is checked below.
    for (const { id } of [first, second]) await play(user, 'playlist', id);
    const [zone] = await user.get('/zones');
    const events = await user.get(eventsOf(zone.id));
    expectEach(events, ZONE_EVENT);
    expect(events.slice(0, 2)).toMatchObject([{ name: 'Second' }, { name: 'First' }]);
    // The search finds part of a name and ignores case: firs matches First and leaves out Second.
    expect(await user.get(eventsOf(zone.id, '&search=firs'))).toMatchObject([{ name: 'First' }]);
  },
  'PUT /me/player/play': async service => {
    await (await service.as('location')).put('/me/player/play', {});
  },
};
