/*
 * Draws the cells that show a track's genres, languages, styles or licensing state as chips.
 * Labels are translated first and then measured by `fitChips`, because their length decides how
 * many fit. Those left over are handed to `hiddenChips` for one last chip. External tracks show a
 * licensing chip in place of genres.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { genreInfoKey } from '../../../core/enums/enumRules';
import { getTrackGenreTags, isExternalTrack } from '../../../core/tracks/trackRules';
import type { Track } from '../../../core/tracks/trackTypes';
import { Chip } from '../../../kit/chips/Chip';
import { hiddenChips } from '../../../kit/chips/hiddenChips';
import { TagChip } from '../../../kit/chips/TagChip';
import { NoticeIcon } from '../../../kit/icons/signIcons';
import { capitalize } from '../../../kit/screen/text';
import { GENRE_CHIP_COLOR, REST_CHIP_COLOR } from '../../../media/chipColors';
import { useOpenGenre } from '../../../media/useOpenGenre';
import { fitChips } from './fitChips';
import { useLicensingNote } from './previewHooks';
import { SongCell } from './SongCell';
import type { SongViewCellProps } from './songViewTypes';

function LicensingChip({ song }: { song: Track }) {
  const { t } = useTranslation('search');
  // The hook also prefetches the preview URL for signed-in users, so drawing this chip does more
  // than show a text.
  const note = useLicensingNote(song);
  return (
    <TagChip
      size="small"
      icon={<NoticeIcon size={12} />}
      text={t('Licensing')}
      color={GENRE_CHIP_COLOR}
      tooltip={note}
    />
  );
}

/**
 * For other tracks the cell stays, but is empty.
 */
export const SongViewLicensing = memo(function SongViewLicensing({ song }: SongViewCellProps) {
  return <SongCell box="licensing">{isExternalTrack(song) && <LicensingChip song={song} />}</SongCell>;
});

export const SongViewGenres = memo(function SongViewGenres(row: SongViewCellProps) {
  const { song, width } = row;
  return (
    <SongCell box="genres" width={width} className="song-chips">
      {isExternalTrack(song) ? <LicensingChip song={song} /> : <GenreChips {...row} />}
    </SongCell>
  );
});

function GenreChips({ song, width, visibleGenresLimit = 3 }: SongViewCellProps) {
  const { t } = useTranslation('genres');
  const openGenre = useOpenGenre();
  // The tag "explicit" gets no chip, however it is capitalized. `tag` stays untranslated for the
  // key, the tooltip and the link.
  const genres = getTrackGenreTags(song)
    .filter(tag => tag.toLowerCase() !== 'explicit')
    .map(tag => ({ tag, label: capitalize(t(tag)) }));
  const labels = genres.map(({ label }) => label);
  // Example: Rock, Jazz and Pop in a width of 160 would end at 50, 104 and 151.5 pixels, but only
  // 128 are free. With 40 kept for the last chip, only Rock ends within 88, so the count is 1 and
  // two labels are hidden. Without a width, the limit applies, 3 by default.
  const count = fitChips(width, labels, visibleGenresLimit);
  return (
    <>
      {genres.slice(0, count).map(({ tag, label }) => (
        <Chip
          key={tag}
          size="compact"
          text={label}
          tooltip={t(genreInfoKey(tag), { defaultValue: '' })}
          onClick={openGenre(tag)}
        />
      ))}
      {count < genres.length && <Chip size="compact" {...hiddenChips(labels.slice(count))} />}
    </>
  );
}

type TagChipsProps = { tags: readonly string[]; width?: number };

function TagChips({ tags, width }: TagChipsProps) {
  const { t } = useTranslation('station');
  const labels = tags.map(tag => t(tag));
  // Without a width all labels show. Without tags the count is 0 and the cell stays empty.
  const count = fitChips(width, labels, labels.length);
  return (
    <SongCell box="tags" width={width} className="song-chips">
      {labels.slice(0, count).map(label => (
        <TagChip key={label} size="small" text={label} color={GENRE_CHIP_COLOR} />
      ))}
      {count < labels.length && (
        <TagChip size="small" color={REST_CHIP_COLOR} {...hiddenChips(labels.slice(count))} />
      )}
    </SongCell>
  );
}

export const SongViewLanguage = memo(function SongViewLanguage({ song, width }: SongViewCellProps) {
  // Only a missing list falls back to the next one. An empty `languageTags` is used as it is.
  return <TagChips tags={song.languageTags ?? song.languages ?? []} width={width} />;
});

export const SongViewStyles = memo(function SongViewStyles({ song, width }: SongViewCellProps) {
  return <TagChips tags={song.styleTags ?? song.styles ?? []} width={width} />;
});
