import { matches } from '../../core/comparable';
import type { ResellerClient } from '../../core/users/userTypes';
import { formatNumber } from '../../texts/formats';

/** What a reseller keeps of a client's zones, for each period of the bill. */
export const priceMargin = (
  { costPerZone = 0, zonesCount = 0 }: Pick<ResellerClient, 'costPerZone' | 'zonesCount'>,
  resellPrice = 0,
) => (resellPrice - costPerZone) * zonesCount;

export const findClients = (clients: readonly ResellerClient[], search: string) =>
  clients.filter(({ company_name, email }) => matches(search, company_name, email));

/** Which fields of the summary are there is up to the service. */
export const toFigure = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

/** As exact as the service has it. */
export const formatFigure = (value: unknown, options?: Intl.NumberFormatOptions) =>
  formatNumber(toFigure(value), { useGrouping: false, maximumFractionDigits: 10, ...options });

/** What stands between whole numbers and their parts. */
export const getDecimalSign = () => formatNumber(0.5).charAt(1);

/** A price as people type it: "12,5", "12.50 €", "1.234,50". Empty for what is none, such as "1e3". */
export function readPrice(typed = ''): number | '' {
  const thousandsSign = getDecimalSign() === ',' ? '.' : ',';
  // Cents may follow either sign, but not three digits after the one for thousands.
  const thousands = new RegExp(`\\b([1-9]\\d{0,2})[${thousandsSign}](?=\\d{3}(?!\\d))`, 'g');
  const plain = typed
    .replace(/[\s'’]|\p{Sc}|[A-Z]{3}/gu, '')
    .replace(thousands, '$1')
    .replace(/[.,](?=.*[.,])/g, '')
    .replace(',', '.');
  return /^-?\.?\d[\d.]*$/.test(plain) ? Number(plain) : '';
}
