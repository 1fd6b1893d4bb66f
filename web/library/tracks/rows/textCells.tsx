/*
 * Draws the plain text and number cells of a row, from the artist to the duration. The cells keep
 * no state and format what the row passes in. Most missing values show as a dash, so that a column
 * has no gaps.
 */
import dayjs from 'dayjs';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { formatDuration } from '../../../core/playback/formatDuration';
import { isExternalTrack } from '../../../core/tracks/trackRules';
import { timeAgo } from '../../../texts/timeAgo';
import { getDayPattern } from '../../../texts/formats';
import { SongCell } from './SongCell';
import type { SongViewCellProps } from './songViewTypes';

/** Shown for missing values. */
const NOTHING = '-';

/** Years come as numbers and as texts, some of them whole dates. */
const readYear = (value: unknown) => /\b[1-9]\d{3}\b/.exec(String(value))?.[0] ?? NOTHING;

/** In the LIST view the artist is below the title. */
export const SongViewArtists = memo(function SongViewArtists({ isList, song, width }: SongViewCellProps) {
  // Returns no cell at all, rather than an empty one.
  if (isList) return null;
  return (
    <SongCell box="artists" width={width}>
      <span className="song-artist" title={song.artistName}>
        {song.artistName}
      </span>
    </SongCell>
  );
});

export const SongViewAddedAt = memo(function SongViewAddedAt({ addedAt }: SongViewCellProps) {
  const { i18n } = useTranslation();
  // A missing date leaves this cell empty, without a dash.
  return <SongCell box="added">{addedAt && timeAgo(addedAt, i18n.language)}</SongCell>;
});

export const SongViewPlayedAt = memo(function SongViewPlayedAt({ song, width }: SongViewCellProps) {
  // The day follows the pattern from `getDayPattern`, the time is always in 24 hours.
  return (
    <SongCell box="playedAt" width={width} className="song-figure">
      {song.playedAt ? dayjs(song.playedAt).format(`${getDayPattern('DD/MM/YYYY')} HH:mm`) : NOTHING}
    </SongCell>
  );
});

export const SongViewReleaseYear = memo(function SongViewReleaseYear({ song, width }: SongViewCellProps) {
  // Takes the first separate group of four digits that doesn't start with 0: "1987-05-02" gives
  // 1987, while 0, null and "19870502" give a dash.
  return (
    <SongCell box="releaseYear" width={width} className="song-figure">
      {readYear(song.releaseYear)}
    </SongCell>
  );
});

export const SongViewBPM = memo(function SongViewBPM({ song, width }: SongViewCellProps) {
  // Rounds down, so 127.9 shows as 127. A missing tempo becomes NaN and one below 1 becomes 0, and
  // both end as a dash.
  return (
    <SongCell box="bpm" width={width} className="song-figure">
      {isExternalTrack(song) ? NOTHING : Math.floor(song.bpm) || NOTHING}
    </SongCell>
  );
});

export const SongViewTime = memo(function SongViewTime({ song, width }: SongViewCellProps) {
  // A duration of 0 counts as missing.
  return (
    <SongCell box="time" width={width} className="song-figure">
      {song.duration ? formatDuration(song.duration) : NOTHING}
    </SongCell>
  );
});

/** An empty cell, which keeps the place of a column. */
export const SongViewSpace = memo(function SongViewSpace({ width }: SongViewCellProps) {
  return <SongCell box="space" width={width} />;
});
