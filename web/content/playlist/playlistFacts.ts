/*
 * Works out the track count and play time of a playlist and formats the time. Explicit tracks drop
 * out first if the playlist skips them, so count and summed duration cover the same tracks.
 */
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { isExplicitTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { formatUnit } from '../../texts/formats';

type OpenPlaylist = Playlist | PremadePlaylist;

export const withoutSkipped = (tracks: Track[], skipExplicit: boolean | undefined) =>
  skipExplicit ? tracks.filter(track => !isExplicitTrack(track)) : tracks;

/**
 * Numeric strings count, so '185' gives 185. Text, undefined and infinite values give 0, which
 * keeps the sum finite.
 */
const toSeconds = (duration: unknown) => (Number.isFinite(Number(duration)) ? Number(duration) : 0);

/** How many tracks a playlist plays, and for how many seconds. */
export function measurePlaylist({ skipExplicit, metrics }: OpenPlaylist, tracks: Track[]) {
  const played = withoutSkipped(tracks, skipExplicit);
  // The service's duration includes skipped tracks, and may be missing.
  const isKnown = !skipExplicit && metrics.duration > 0;
  const duration = isKnown
    ? metrics.duration
    : played.reduce((sum, track) => sum + toSeconds(track.duration), 0);
  return { count: played.length, duration };
}

/**
 * There are no hours: 3725 seconds give 62 minutes and 5 seconds. Negative or non-finite input
 * gives zero.
 */
export function formatPlayTime(seconds: number) {
  const whole = Number.isFinite(seconds) ? Math.max(0, seconds) : 0;
  return `${formatUnit(Math.floor(whole / 60), 'minute')} ${formatUnit(Math.floor(whole % 60), 'second')}`;
}
