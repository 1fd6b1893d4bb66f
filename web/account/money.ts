import { formatNumber } from '../texts/formats';

/** Shown instead of values that the service has left out. */
export const UNKNOWN = '–';

/** For amounts from the billing provider, which are in minor units, such as cents. */
export function formatCents(cents: number, currency: string | undefined, options?: Intl.NumberFormatOptions) {
  if (!Number.isFinite(cents)) return UNKNOWN;
  try {
    return formatNumber(cents / 100, {
      style: 'currency',
      currency: currency?.toUpperCase() ?? '',
      ...options,
    });
  } catch {
    // `Intl` throws an error for unknown currencies.
    return UNKNOWN;
  }
}

/** For reseller prices, which are in whole units: "12.50 EUR". */
export const formatUnits = (amount: number, currency: string) =>
  `${formatNumber(amount, { useGrouping: false, minimumFractionDigits: 2, maximumFractionDigits: 2 })} ${currency}`;
