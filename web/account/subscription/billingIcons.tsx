/*
 * Draws the icons for the billing cards as SVG shapes inside the shared `Icon`. Three of them pass
 * their props through, while `CurrencyIcon` has a fixed size and picks its shape by currency.
 */
import { Icon, type IconProps } from '../../kit/icons/Icon';

export const PercentIcon = (props: IconProps) => (
  <Icon {...props}>
    <circle cx="7.5" cy="7.5" r="2.5" />
    <circle cx="16.5" cy="16.5" r="2.5" />
    <path d="M18 6 6 18" />
  </Icon>
);

export const TrendIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="m4 16.5 5.5-5.5 3.5 3.5 7-7M15 7.5h5v5" />
  </Icon>
);

export const CoinsIcon = (props: IconProps) => (
  <Icon {...props}>
    <ellipse cx="12" cy="6.5" rx="7" ry="2.8" />
    <path d="M5 6.5v11c0 1.5 3.1 2.8 7 2.8s7-1.3 7-2.8v-11M5 12c0 1.5 3.1 2.8 7 2.8s7-1.3 7-2.8" />
  </Icon>
);

/**
 * Keys must be in upper case, because `CurrencyIcon` converts the code before the lookup: "eur"
 * finds `EUR`.
 */
const SIGNS: Record<string, string> = {
  EUR: 'M15 9a3.6 3.6 0 1 0 0 6M7.8 11h4.7M7.8 13.2h4.7',
  GBP: 'M14.5 9.2a2 2 0 0 0-3.8 1V14c0 1-.5 1.6-1.2 2h5.2M9.3 12.5h4',
};
const DOLLAR =
  'M14.3 9.5c-.4-.7-1.2-1-2.3-1-1.3 0-2.3.6-2.3 1.7 0 2.6 4.7 1 4.7 3.6 0 1.1-1 1.7-2.4 1.7-1.2 0-2-.4-2.5-1.1M12 7v10';

/**
 * A missing currency, or one without an entry such as "chf", gets the dollar sign.
 */
export const CurrencyIcon = ({ currency = '' }: { currency: string | undefined }) => (
  <Icon size={18}>
    <circle cx="12" cy="12" r="8" />
    <path d={SIGNS[currency.toUpperCase()] ?? DOLLAR} />
  </Icon>
);
