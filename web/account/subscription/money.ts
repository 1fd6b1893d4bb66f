import { formatNumber } from '../../texts/formats';

/** From minor units, such as cents. */
export const formatBillingAmount = (amount: number, currency: string) =>
  formatNumber(amount / 100, { style: 'currency', currency: currency.toUpperCase() });

/** Without a symbol, and exact to a tenth of a cent. */
export const formatBillingFee = (amount: number) =>
  formatNumber(amount / 100, { minimumFractionDigits: 2, maximumFractionDigits: 3 });
