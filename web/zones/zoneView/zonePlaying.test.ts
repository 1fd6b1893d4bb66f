/*
 * Checks which of two sets of track data readZoneTrack prefers for a source, and when it finds no
 * track.
 */
import { expect, it } from 'vitest';
import { readZoneTrack } from './zonePlaying';

const own = { title: 'Device song', artistName: 'Device band', coverImage: 'device.png' };
/**
 * The empty artist makes the "web" case fall back to "Device band", while title and cover come
 * from here.
 */
const metadata = { id: 't1', title: 'Page song', artist: '', artwork: 'page.png' };

it.each([
  { source: 'dudezid', expected: ['Device song', 'Device band', 'device.png'] },
  { source: 'web', expected: ['Page song', 'Device band', 'page.png'] },
])('reads the track that "$source" plays', ({ source, expected }) => {
  const track = readZoneTrack({ playing: { source, ...own, metadata } });
  expect([track?.title, track?.artist, track?.cover]).toEqual(expected);
});

// In the last case, a duration and a state without an id, title or artist do not make a track.
it.each([undefined, {}, { source: 'dudezid', metadata: { durationMs: 1, state: 'paused' } }])(
  'finds no track in %j',
  playing => expect(readZoneTrack({ playing })).toBeNull(),
);
