import { formatNumber } from '../texts/formats';

/** In place of what the service has left out. */
export const UNKNOWN = '–';

/** What the billing provider charges: it counts in the smallest unit, such as cents. */
export function formatCents(cents: number, currency: string | undefined, options?: Intl.NumberFormatOptions) {
  if (!Number.isFinite(cents)) return UNKNOWN;
  try {
    return formatNumber(cents / 100, {
      style: 'currency',
      currency: currency?.toUpperCase() ?? '',
      ...options,
    });
  } catch {
    // There is no such currency.
    return UNKNOWN;
  }
}

/** What resellers charge: whole units, such as euros, with the code of the currency. */
export const formatUnits = (amount: number, currency: string) =>
  `${formatNumber(amount, { useGrouping: false, minimumFractionDigits: 2, maximumFractionDigits: 2 })} ${currency}`;
