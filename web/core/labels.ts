import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { isSingular } from '../texts/formats';
import { findOwn } from './findOwn';
import { useAppSelector } from './store/hooks';

type Variables = { context?: string; [name: string]: unknown };

/**
 * Text keys for singular and plural, by the word that the account has chosen. The first entry is used for unknown
 * words.
 */
const ZONE_NOUNS: Record<string, [string, string]> = {
  zone: ['Zone', 'Zones'],
  device: ['Device', 'Devices'],
  user: ['User', 'Users'],
};
const LOCATION_NOUNS: Record<string, [string, string]> = {
  location: ['Location', 'Locations'],
  user: ['User', 'Users'],
  team: ['Team', 'Teams'],
};

/** What the account calls its locations and zones, translated, and `t` functions that insert these words into texts. */
export function useLabelPreferences() {
  const zoneLabel = useAppSelector(({ auth }) => auth.user?.labelPreferences?.zone?.toLowerCase() || 'zone');
  const locationLabel = useAppSelector(
    ({ auth }) => auth.user?.labelPreferences?.location?.toLowerCase() || 'location',
  );
  const { t, i18n } = useTranslation(['locations', 'account']);

  return getWords({ zoneLabel, locationLabel, language: i18n.language }, t);
}

type Choice = { zoneLabel: string; locationLabel: string; language: string };

let made: { key: string; words: ReturnType<typeof makeWords> } | undefined;

/** Cached, because every card and row needs them. */
function getWords(choice: Choice, t: TFunction<string[]>) {
  const key = Object.values(choice).join();
  if (made?.key !== key) made = { key, words: makeWords(choice, t) };
  return made.words;
}

function makeWords({ zoneLabel, locationLabel, language }: Choice, t: TFunction<string[]>) {
  // German writes its nouns with a capital letter everywhere, English in short phrases: "My Location".
  const inSentence = (noun: string) => (language === 'de' ? noun : noun.toLowerCase());
  const inPhrase = (noun: string) => (language === 'en' ? noun : inSentence(noun));
  const [zoneKey, zonesKey] = findOwn(ZONE_NOUNS, zoneLabel) ?? ['Zone', 'Zones'];
  const [locationKey, locationsKey] = findOwn(LOCATION_NOUNS, locationLabel) ?? ['Location', 'Locations'];
  const zoneLabelCapitalized = t(zoneKey);
  const zoneLabelPlural = inSentence(t(zonesKey));
  const locationLabelCapitalized = t(locationKey);
  const locationLabelPlural = inSentence(t(locationsKey));

  const nouns = {
    zone: inSentence(zoneLabelCapitalized),
    zones: zoneLabelPlural,
    location: inSentence(locationLabelCapitalized),
    locations: locationLabelPlural,
  };
  const count = (number: number, [oneKey, manyKey]: [string, string]) =>
    inSentence(isSingular(number) ? t(oneKey) : t(manyKey, { count: number }));
  const translate = (key: string, context: string, options: Variables = {}) =>
    t(key, { ...nouns, ...options, context: options.context ?? context });

  return {
    zoneLabel,
    locationLabel,
    zoneLabelCapitalized,
    zoneLabelSingular: nouns.zone,
    zoneLabelPlural,
    locationLabelCapitalized,
    locationLabelSingular: nouns.location,
    locationLabelPlural,
    /** The words as variables for other `t` functions: each translation uses those that it needs. */
    nouns,
    /** The word to use after a number. */
    getZoneLabel: (number: number) => count(number, [zoneKey, zonesKey]),
    getLocationLabel: (number: number) => count(number, [locationKey, locationsKey]),
    zonePhraseOptions: { zone: inPhrase(zoneLabelCapitalized), zones: zoneLabelPlural, context: zoneLabel },
    locationPhraseOptions: {
      location: inPhrase(locationLabelCapitalized),
      locations: locationLabelPlural,
      context: locationLabel,
    },
    tLabel: (key: string, options?: Variables) => translate(key, zoneLabel, options),
    tLocationLabel: (key: string, options?: Variables) => translate(key, locationLabel, options),
    t,
  };
}
