/*
 * Draws a toggle button with a picture and a translated name for each genre. It keeps no selection
 * itself: a click passes the id to `onGenreToggle`, and the card changes when the parent passes a
 * new `selectedGenres`. With `allGenres`, that list is ignored and the cards share one reason for
 * being locked, shown as a tooltip and passed to `lockedBy`.
 */
import { useTranslation } from 'react-i18next';
import type { Genre } from '../../core/enums/enumTypes';
import { lockedBy } from '../hints/description';
import { Tooltip } from '../hints/Tooltip';
import { Picture } from '../pictures/Picture';
import './MusicGenresGrid.css';

type MusicGenresGridProps = {
  /**
   * The `id` is also the translation key of the genre's name.
   */
  genres: Pick<Genre, 'id' | 'img'>[];
  selectedGenres: string[];
  onGenreToggle: (genreId: string) => void;
  /** All genres are selected, and can't be deselected. */
  allGenres?: boolean;
  /**
   * Disables the buttons natively, unlike `allGenres`, which only gives them the same CSS class.
   */
  disabled?: boolean;
  className?: string;
};

export function MusicGenresGrid({
  genres,
  selectedGenres,
  onGenreToggle,
  allGenres = false,
  disabled = false,
  className = '',
}: MusicGenresGridProps) {
  const { t } = useTranslation(['genres', 'permissions']);
  return (
    <div className={`music-genres-grid ${className}`}>
      {genres.map(({ id, img }) => {
        const isSelected = allGenres || selectedGenres.includes(id);
        // `t` looks in `genres` by default, the first namespace of the hook, so this text has to
        // name its own. What `lockedBy` makes of the reason is spread last and replaces earlier
        // props of the same name.
        const lockReason = allGenres ? t('All genres are allowed', { ns: 'permissions' }) : undefined;
        return (
          <Tooltip key={id} title={lockReason}>
            <button
              type="button"
              className={`music-genres-genre-card ${isSelected ? 'selected' : ''} ${allGenres || disabled ? 'disabled' : ''}`}
              aria-pressed={isSelected}
              disabled={disabled}
              // With `allGenres`, no button is a tab stop: screen readers would announce the same reason for each.
              tabIndex={allGenres ? -1 : undefined}
              onClick={() => onGenreToggle(id)}
              {...lockedBy(lockReason)}
            >
              <Picture className="music-genres-genre-image" src={img} loading="lazy" />
              <span className="music-genres-genre-label">{t(id)}</span>
            </button>
          </Tooltip>
        );
      })}
    </div>
  );
}
