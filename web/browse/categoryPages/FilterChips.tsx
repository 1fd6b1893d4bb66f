import { useState, type FocusEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { Chip } from '../../kit/chips/Chip';
import { CHIPS_FADE_IN_CLASS, ChipsSkeleton } from '../../kit/chips/ChipsSkeleton';
import { useIsMobile } from '../../kit/screen/windowWidth';
import './FilterChips.css';

/** Enough chips to fill one line of a wide window. */
const MAX_IN_LINE = 10;

/** `wantedCount` is how many chips are visible. More are only loaded when the user expands the row. */
export function useCollapsibleChips(maxOnPhones: number) {
  const max = useIsMobile() ? maxOnPhones : MAX_IN_LINE;
  const [isExpanded, setIsExpanded] = useState(false);
  return { max, isExpanded, setIsExpanded, wantedCount: isExpanded ? Infinity : max };
}

type FilterChip = { id: string; text: string; isActive: boolean; isDisabled: boolean };

type FilterChipsProps = {
  chips: readonly FilterChip[];
  isLoading: boolean;
  /** The service may have more chips, which the expanded row loads. */
  hasMore: boolean;
  collapsible: ReturnType<typeof useCollapsibleChips>;
  onToggle: (chip: FilterChip) => void;
  /** A chip in front of the others, such as "All". */
  leading?: ReactNode;
};

/** Has its full height while it is loading, so that the page below doesn't move. */
export function FilterChips({ chips, isLoading, hasMore, collapsible, onToggle, leading }: FilterChipsProps) {
  const { t } = useTranslation(['search', 'artist']);
  const { max, isExpanded, setIsExpanded } = collapsible;
  if (chips.length === 0 && !isLoading && !hasMore) return null;
  const canCollapse = hasMore || chips.length > max;
  const fitting = isExpanded ? 'is-expanded' : canCollapse || isLoading ? 'is-collapsed' : '';
  const expandForFocus = ({ target, currentTarget }: FocusEvent<HTMLElement>) => {
    if (target.offsetTop - currentTarget.offsetTop >= currentTarget.clientHeight) setIsExpanded(true);
  };
  return (
    <div className="filter-chips-row">
      <div className={`filter-chips ${fitting}`} onFocus={expandForFocus}>
        {chips.length > 0 && leading}
        {chips.map(chip => (
          <Chip
            key={chip.id}
            size="small"
            className={CHIPS_FADE_IN_CLASS}
            text={chip.text}
            active={chip.isActive}
            ariaPressed={chip.isActive}
            disabled={chip.isDisabled}
            onClick={() => onToggle(chip)}
          />
        ))}
        {isLoading && <ChipsSkeleton />}
      </div>
      {canCollapse && (
        <BaseButton
          className="filter-chips-toggle"
          size="small"
          title={isExpanded ? t('Show less', { ns: 'artist' }) : t('Show More')}
          onClick={() => setIsExpanded(!isExpanded)}
        />
      )}
    </div>
  );
}
