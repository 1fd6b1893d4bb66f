/*
 * Draws the title cell of a row, with signs for downloads, licensing, verification and skipped
 * tracks. The three exported cells share `TitleText` and differ only in the cover before it. In
 * the list view the text has two lines, and the badges move from the title down to the artist.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { isExternalTrack } from '../../../core/tracks/trackRules';
import type { Track } from '../../../core/tracks/trackTypes';
import { ExplicitBadge, InstrumentalBadge } from '../../../kit/chips/trackBadges';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { DownloadIcon } from '../../../kit/icons/DownloadIcon';
import { NextIcon } from '../../../kit/icons/playerIcons';
import { NoticeIcon } from '../../../kit/icons/signIcons';
import { Later } from '../../../kit/waiting/Later';
import { SongViewCover, SongViewPlayableCover } from './coverCells';
import { useLicensingNote } from './previewHooks';
import { SongCell } from './SongCell';
import type { SongViewCellProps } from './songViewTypes';

/**
 * Shown when the row has found an obstacle to playing the track. It says that the track is
 * skipped, not why.
 */
function SkippedMark() {
  const { t } = useTranslation('playlist');
  return (
    <Tooltip title={t('Skipped')}>
      <span role="img" aria-label={t('Skipped')} className="skipped-mark">
        <NextIcon size={12} />
      </span>
    </Tooltip>
  );
}

/**
 * Uses the row's `t` instead of a hook of its own. That function serves several namespaces, so the
 * one for these texts is named in each call.
 */
function VerifiedTrackBadge({ t }: Pick<SongViewCellProps, 't'>) {
  return (
    <Tooltip title={t('Tracked verified', { ns: 'search' })} placement="right">
      <span role="img" aria-label={t('Verified track', { ns: 'search' })} className="verified-badge" />
    </Tooltip>
  );
}

/** Hidden while the column with the genres or the licensing shows, because both contain the same information. */
function LicensingSign({ song }: { song: Track }) {
  // The same note serves as tooltip and as label for screen readers. It changes by itself when the
  // preview URL arrives or a device connects.
  const note = useLicensingNote(song);
  return (
    <Tooltip title={note}>
      <span role="img" aria-label={note} className="licensing-sign">
        <NoticeIcon size={14} />
      </span>
    </Tooltip>
  );
}

/**
 * Light once the copy is ready, grey while it is still downloading.
 */
const CopySign = ({ isReady }: { isReady: boolean }) => (
  <DownloadIcon
    size={16}
    backgroundColor={isReady ? '#fff' : '#3a3a3a'}
    color={isReady ? '#000' : '#b3b3b3'}
  />
);

/**
 * Kept apart from the title because its place depends on the view. `TitleText` draws it exactly
 * once, in one line or the other.
 */
const Badges = ({ song, isSkipped }: Pick<SongViewCellProps, 'song' | 'isSkipped'>) => (
  <>
    {song.isExplicit && <ExplicitBadge />}
    {song.isInstrumental && <InstrumentalBadge />}
    {isSkipped && <SkippedMark />}
  </>
);

/**
 * If a track is marked as both downloaded and downloading, the finished sign wins. The `title`
 * attributes give the full text where the cell cuts it off.
 */
function TitleText({ song, isList, isSkipped, isDownloaded, isDownloading, t }: SongViewCellProps) {
  return (
    <div className="song-text">
      <div className="song-line">
        {(isDownloaded || isDownloading) && <CopySign isReady={Boolean(isDownloaded)} />}
        <span className="song-title" title={song.title}>
          {song.title}
        </span>
        {!isList && <Badges song={song} isSkipped={isSkipped} />}
        {isExternalTrack(song) && <LicensingSign song={song} />}
        {song.isCertified && (
          <Later>
            <VerifiedTrackBadge t={t} />
          </Later>
        )}
      </div>
      {isList && (
        <div className="song-line">
          <Badges song={song} isSkipped={isSkipped} />
          <span className="song-artist" title={song.artistName}>
            {song.artistName}
          </span>
        </div>
      )}
    </div>
  );
}

export const SongViewTitle = memo(function SongViewTitle(row: SongViewCellProps) {
  return (
    <SongCell box="title" width={row.width} className="song-title-cell">
      <TitleText {...row} />
    </SongCell>
  );
});

/**
 * The cover shows in the list view only, as `SongViewCover` returns null otherwise. The text then
 * stands alone in the cell.
 */
export const SongViewTitleWithCover = memo(function SongViewTitleWithCover(row: SongViewCellProps) {
  return (
    <SongCell box="title" width={row.width} className="song-title-cell">
      <SongViewCover {...row} />
      <TitleText {...row} />
    </SongCell>
  );
});

/**
 * Differs from the cell above in two ways: the cover has a play button, and it also shows outside
 * the list view if the context has a preview track.
 */
export const SongViewTitleWithPlayableCover = memo(function SongViewTitleWithPlayableCover(
  row: SongViewCellProps,
) {
  return (
    <SongCell box="title" width={row.width} className="song-title-cell">
      <SongViewPlayableCover {...row} />
      <TitleText {...row} />
    </SongCell>
  );
});
