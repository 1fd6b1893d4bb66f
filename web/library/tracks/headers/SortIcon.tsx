/*
 * Draws the arrow for a sort direction: up for `asc`, down for `desc`.
 */
import type { OrderDirection } from '../../../core/listTypes';
import { Icon } from '../../../kit/icons/Icon';

/**
 * Each path ends at the arrow's tip twice.
 */
const ARROWS = {
  asc: 'M12 19V5m0 0-5.5 5.5M12 5l5.5 5.5',
  desc: 'M12 5v14m0 0 5.5-5.5M12 19l-5.5-5.5',
};

export const SortIcon = ({ direction, size = 14 }: { direction: OrderDirection; size?: number }) => (
  <Icon size={size}>
    <path d={ARROWS[direction]} />
  </Icon>
);
