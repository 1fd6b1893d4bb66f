import { useState, type FocusEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { Chip } from '../../kit/chips/Chip';
import { CHIPS_FADE_IN_CLASS, ChipsSkeleton } from '../../kit/chips/ChipsSkeleton';
import { useIsMobile } from '../../kit/screen/windowWidth';
import './FilterChips.css';

/** Enough chips to fill one line of a wide window. */
const MOST_IN_LINE = 10;

/** `enough`: how many chips are visible. The others are only loaded when the row is expanded. */
export function useCollapsibleChips(mostOnPhones: number) {
  const most = useIsMobile() ? mostOnPhones : MOST_IN_LINE;
  const [isOpen, setIsOpen] = useState(false);
  return { most, isOpen, setIsOpen, enough: isOpen ? Infinity : most };
}

type FilterChip = { id: string; text: string; isActive: boolean; isDisabled: boolean };

type FilterChipsProps = {
  chips: readonly FilterChip[];
  isLoading: boolean;
  /** The service may have more chips, which the expanded row loads. */
  hasMore: boolean;
  fold: ReturnType<typeof useCollapsibleChips>;
  onPress: (chip: FilterChip) => void;
  /** Before the others. */
  leading?: ReactNode;
};

/** Has its full height while it is loading, so that the page below doesn't move. */
export function FilterChips({ chips, isLoading, hasMore, fold, onPress, leading }: FilterChipsProps) {
  const { t } = useTranslation(['search', 'artist']);
  const { most, isOpen, setIsOpen } = fold;
  if (chips.length === 0 && !isLoading && !hasMore) return null;
  const canFold = hasMore || chips.length > most;
  const fitting = isOpen ? 'is-open' : canFold || isLoading ? 'is-folded' : '';
  const openForKeyboard = ({ target, currentTarget }: FocusEvent<HTMLElement>) => {
    if (target.offsetTop - currentTarget.offsetTop >= currentTarget.clientHeight) setIsOpen(true);
  };
  return (
    <div className="filter-chips-row">
      <div className={`filter-chips ${fitting}`} onFocus={openForKeyboard}>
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
            onClick={() => onPress(chip)}
          />
        ))}
        {isLoading && <ChipsSkeleton />}
      </div>
      {canFold && (
        <BaseButton
          className="filter-chips-fold"
          size="small"
          title={isOpen ? t('Show less', { ns: 'artist' }) : t('Show More')}
          onClick={() => setIsOpen(!isOpen)}
        />
      )}
    </div>
  );
}
