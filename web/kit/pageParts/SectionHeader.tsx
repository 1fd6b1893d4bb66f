import { memo, type ReactNode } from 'react';
import { Chip } from '../chips/Chip';
import './SectionHeader.css';

type SectionHeaderProps = {
  title: ReactNode;
  /** A count or state. */
  chipText?: string | number | null;
  /** Replaces the chip made of `chipText`. */
  chip?: ReactNode;
  /** "inline" puts the chip right after the title. */
  chipPlacement?: 'trailing' | 'inline';
  /** Actions at the far end. */
  farEnd?: ReactNode;
};

export const SectionHeader = memo(function SectionHeader({
  title,
  chipText,
  chip = isGiven(chipText) && <Chip text={chipText} size="tiny" />,
  chipPlacement = 'trailing',
  farEnd,
}: SectionHeaderProps) {
  const isInline = chipPlacement === 'inline';
  return (
    <div className="section-header-container">
      <div className="section-header-title-row">
        <p className="pending-invitations-title section-header-title">{title}</p>
        {isInline && chip}
      </div>
      <div className="section-header-farend">
        {!isInline && chip}
        {farEnd}
      </div>
    </div>
  );
});

const isGiven = (text: SectionHeaderProps['chipText']) => text !== undefined && text !== null && text !== '';
