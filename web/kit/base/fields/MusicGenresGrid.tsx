import { useTranslation } from 'react-i18next';
import type { Genre } from '../../../core/enums/enumTypes';
import './MusicGenresGrid.css';

type MusicGenresGridProps = {
  genres: Pick<Genre, 'id' | 'img'>[];
  selectedGenres: string[];
  onGenreToggle: (genreId: string) => void;
  /** Every genre is chosen, and none can be taken out. */
  allGenres?: boolean;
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
  const { t } = useTranslation('genres');
  return (
    <div className={`music-genres-grid ${className}`}>
      {genres.map(({ id, img }) => {
        const isSelected = allGenres || selectedGenres.includes(id);
        const isLocked = allGenres || disabled;
        return (
          <button
            key={id}
            type="button"
            className={`music-genres-genre-card ${isSelected ? 'selected' : ''} ${isLocked ? 'disabled' : ''}`}
            aria-pressed={isSelected}
            disabled={isLocked}
            onClick={() => onGenreToggle(id)}
          >
            <img className="music-genres-genre-image" src={img} alt="" loading="lazy" decoding="async" />
            <span className="music-genres-genre-label">{t(id)}</span>
          </button>
        );
      })}
    </div>
  );
}
