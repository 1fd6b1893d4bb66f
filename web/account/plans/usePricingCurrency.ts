/*
 * Determines the currency in which a user sees prices. A stored choice wins. Without one, the
 * country reported by either of two web services decides, and USD is the last resort. Nothing is
 * read or requested until the sign-in state is known, because choices are stored under a key for
 * each user. A detected currency is stored like a selected one, so the next visit needs no
 * detection.
 */
import { useEffect, useState } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { AppConfig } from '../../core/config';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { useAppSelector } from '../../core/store/hooks';
import { readStoredChoice, writeStored, writeStoredChoice } from '../../core/store/stored';
import { PRICING_CURRENCIES, type Currency } from './planRules';

const OLD_KEY = 'orvalia_preferred_currency';
export const preferredCurrencyKey = (userId: string) => `${OLD_KEY}_${userId}`;
const CODES = PRICING_CURRENCIES.map(({ code }) => code);

/** Earlier releases stored one currency for all users. The first user who opens the plans takes it over. */
export function readPreferredCurrency(userId: string): Currency | undefined {
  const own = readStoredChoice(preferredCurrencyKey(userId), CODES);
  if (own) return own;
  const old = readStoredChoice(OLD_KEY, CODES);
  // Moves the shared value rather than copying it. Once it is removed, the next user without a
  // choice goes on to detection.
  if (old) {
    writeStoredChoice(preferredCurrencyKey(userId), old);
    writeStored(OLD_KEY, undefined);
  }
  return old;
}

/**
 * USD has no entry because it is the fallback. The lists are split at spaces, so only a whole
 * country code matches.
 */
const COUNTRIES: Partial<Record<Currency, string>> = {
  GBP: 'GB UK',
  EUR: 'AT BE CY EE FI FR DE GR IE IT LV LT LU MT NL PT SK SI ES',
  CAD: 'CA',
};

export const currencyOfCountry = (country: string): Currency =>
  CODES.find(code => COUNTRIES[code]?.split(' ').includes(country.toUpperCase())) ?? 'USD';

async function fetchCountry(address: string, field: string): Promise<string> {
  const answer = await fetch(address, { signal: AbortSignal.timeout(TIMEOUT_MS.country) });
  // An error status becomes `null` and ends in the error below, like a response without the field.
  const record: unknown = answer.ok ? await answer.json() : null;
  const country: unknown = record && Reflect.get(Object(record), field);
  // Has to reject instead of returning an empty text: Promise.any takes the first fulfilled
  // request, so an empty country would win over the other service and turn into USD.
  if (typeof country !== 'string' || !country) throw new Error('No country');
  return country;
}

/** Asks two services for the visitor's country and uses the first response. `null` if both fail. */
const detectCurrency = () =>
  Promise.any(
    [
      { address: AppConfig.GEO_URL_1, field: 'country_code' },
      { address: AppConfig.GEO_URL_2, field: 'countryCode' },
    ].flatMap(({ address, field }) => (address ? [fetchCountry(address, field)] : [])),
  ).then(currencyOfCountry, () => null);

/** The currency that the user has selected before, or that of the user's country. */
export function usePricingCurrency() {
  const userId = useAppSelector(selectUserId);
  const isUserKnown = useAppSelector(({ auth }) => !auth.requesting);
  const [currency, setCurrency] = useState<Currency>('USD');
  const [isDetecting, setIsDetecting] = useState(true);

  useEffect(() => {
    if (!isUserKnown) return undefined;
    // Belongs to one run of the effect. After a change of user or an unmount, a late response
    // neither changes the state nor is stored for the former user.
    let isWanted = true;
    const settle = (found: Currency) => {
      if (!isWanted) return;
      setCurrency(found);
      setIsDetecting(false);
    };
    const preferred = userId ? readPreferredCurrency(userId) : undefined;
    if (preferred) settle(preferred);
    else
      void detectCurrency().then(detected => {
        // The fallback is not stored, so a user whose country couldn't be detected gets another
        // attempt next time.
        if (isWanted && userId && detected) writeStoredChoice(preferredCurrencyKey(userId), detected);
        settle(detected ?? 'USD');
      });
    return () => {
      isWanted = false;
      // The currency shown still belongs to the former user until the next run settles.
      setIsDetecting(true);
    };
  }, [userId, isUserKnown]);

  const changeCurrency = (code: Currency) => {
    setCurrency(code);
    if (userId) writeStoredChoice(preferredCurrencyKey(userId), code);
  };
  return { currency, isDetecting, changeCurrency };
}
