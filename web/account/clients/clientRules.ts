import { matches } from '../../core/comparable';
import type { ResellerClient } from '../../core/users/userTypes';
import { formatNumber } from '../../texts/formats';

/** A reseller's margin for all zones of a client, per billing period. Prices are per zone. */
export const priceMargin = (
  { costPerZone = 0, zonesCount = 0 }: Pick<ResellerClient, 'costPerZone' | 'zonesCount'>,
  resellPrice = 0,
) => (resellPrice - costPerZone) * zonesCount;

export const findClients = (clients: readonly ResellerClient[], search: string) =>
  clients.filter(({ company_name, email }) => matches(search, company_name, email));

/** Returns 0 for figures that the service has left out. */
export const toFigure = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

/** Shows all decimal places that the service has sent. */
export const formatFigure = (value: unknown, options?: Intl.NumberFormatOptions) =>
  formatNumber(toFigure(value), { useGrouping: false, maximumFractionDigits: 10, ...options });

export const getDecimalSign = () => formatNumber(0.5).charAt(1);

/** Reads a typed price: "12,5", "12.50 €" or "1.234,50". Returns '' for other texts, such as "1e3". */
export function readPrice(typed = ''): number | '' {
  const thousandsSign = getDecimalSign() === ',' ? '.' : ',';
  // Both "." and "," are accepted as decimal sign. But before exactly three digits, the thousands separator of the
  // user's language keeps its meaning: in English "1,234" is more than a thousand.
  const thousands = new RegExp(`\\b([1-9]\\d{0,2})[${thousandsSign}](?=\\d{3}(?!\\d))`, 'g');
  const plain = typed
    .replace(/[\s'’]|\p{Sc}|[A-Z]{3}/gu, '')
    .replace(thousands, '$1')
    .replace(/[.,](?=.*[.,])/g, '')
    .replace(',', '.');
  return /^-?\.?\d[\d.]*$/.test(plain) ? Number(plain) : '';
}
