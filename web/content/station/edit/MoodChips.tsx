/*
 * Draws one toggle button per mood and leaves the selection to the parent, which passes it as
 * names and receives the new names through `onChange`. On each render the names are turned into
 * indices, because being neighbours is a matter of position in `moods`. What a click selects is
 * decided by `toggleMood`, not here.
 */
import { useTranslation } from 'react-i18next';
import type { Mood } from '../../../core/enums/enumTypes';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { PlusIcon } from '../../../kit/icons/actionIcons';
import { isMoodAdjacent, selectedMoodIndices, toggleMood } from '../moodRules';
import './MoodChips.css';

type MoodChipsProps = {
  /**
   * The order matters: moods next to each other in this list count as adjacent.
   */
  moods: readonly Mood[];
  /** Names of the selected moods. */
  value?: readonly string[];
  /**
   * Receives the whole new selection in the order of `moods`, not just the mood that was clicked.
   */
  onChange?: (names: string[]) => void;
  id?: string;
  'aria-label': string;
  'aria-describedby'?: string;
};

/**
 * For example, [65, 85] becomes "65–85 BPM".
 */
const formatTempo = ([min, max]: readonly number[]) => `${min}–${max} BPM`;

/** Selects the tempo of a station: each mood has a BPM range, and up to three adjacent moods can be selected. */
export function MoodChips({
  moods,
  value = [],
  onChange,
  id,
  'aria-label': label,
  'aria-describedby': errorId,
}: MoodChipsProps) {
  const { t } = useTranslation(['moods', 'station']);
  // Names that are not in `moods` are dropped here, so they highlight nothing.
  const selected = selectedMoodIndices(moods, value);
  return (
    <div
      id={id}
      className="mood-band"
      role="group"
      aria-label={label}
      aria-describedby={errorId}
      tabIndex={-1}
    >
      {moods.map(({ name, bpmRange }, at) => {
        const isSelected = selected.includes(at);
        // False for a selected mood, and for all moods once three are selected; then neither the
        // plus nor the hint is shown.
        const isAdjacent = isMoodAdjacent(selected, at);
        // The key of the explanation derives from the name: "Calm" gives "calmInfo".
        const info = t(`${name.toLowerCase()}Info`);
        // Neighbouring selected cells are marked on the sides where they meet. With indices 1 and
        // 2 selected, cell 1 gets `goes-on-after` and cell 2 gets `goes-on-before`. The first cell
        // needs no check, as -1 is never among the selected indices.
        const classes = [
          'mood-cell',
          isSelected && 'is-selected',
          isSelected && selected.includes(at - 1) && 'goes-on-before',
          isSelected && selected.includes(at + 1) && 'goes-on-after',
        ];
        return (
          <Tooltip
            key={name}
            placement="bottom"
            title={isAdjacent ? `${info} ${t('MOOD_EXTEND_RANGE', { ns: 'station' })}` : info}
          >
            <button
              type="button"
              className={classes.filter(Boolean).join(' ')}
              aria-pressed={isSelected}
              onClick={() => onChange?.(toggleMood(moods, value, at))}
            >
              {isAdjacent && <PlusIcon size={14} className="mood-cell-plus" />}
              <span className="mood-cell-name">{t(name)}</span>{' '}
              <span className="mood-cell-tempo">{formatTempo(bpmRange)}</span>
            </button>
          </Tooltip>
        );
      })}
    </div>
  );
}
