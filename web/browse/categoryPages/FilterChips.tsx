import { useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { BaseButton } from '../../kit/base/buttons/BaseButton';
import { Chip } from '../../kit/base/chips/Chip';
import { CHIPS_FADE_IN_CLASS, ChipsSkeleton } from '../../kit/base/chips/ChipsSkeleton';
import { useIsMobile } from '../../kit/base/screen/windowWidth';
import './FilterChips.css';

type FilterChip = { id: string; text: string; isActive: boolean; isDisabled: boolean };

type FilterChipsProps = {
  chips: readonly FilterChip[];
  isLoading: boolean;
  onPress: (chip: FilterChip) => void;
  /** Phones fold the row away when it has more. */
  most: number;
  /** Before the others. */
  leading?: ReactNode;
};

export function FilterChips({ chips, isLoading, onPress, most, leading }: FilterChipsProps) {
  const { t } = useTranslation(['search', 'artist']);
  const isMobile = useIsMobile();
  const [isOpen, setIsOpen] = useState(false);
  if (isLoading) {
    return (
      <div className="filter-chips">
        <ChipsSkeleton />
      </div>
    );
  }
  if (chips.length === 0) return null;
  const canFold = isMobile && chips.length > most;
  const fold = canFold ? (isOpen ? 'is-open' : 'is-folded') : '';
  return (
    <>
      <div className={`filter-chips ${CHIPS_FADE_IN_CLASS} ${fold}`}>
        {leading}
        {chips.map(chip => (
          <Chip
            key={chip.id}
            size="small"
            text={chip.text}
            active={chip.isActive}
            ariaPressed={chip.isActive}
            disabled={chip.isDisabled}
            onClick={() => onPress(chip)}
          />
        ))}
      </div>
      {canFold && (
        <BaseButton
          className="filter-chips-fold"
          size="small"
          title={isOpen ? t('Show less', { ns: 'artist' }) : t('Show More')}
          onClick={() => setIsOpen(!isOpen)}
        />
      )}
    </>
  );
}
