/*
 * Finds pre-made stations or playlists that suit some genres and a business type. The request for
 * both together runs first and its items go to `onEarly`; the wider requests follow, and the
 * promise resolves to the merged list. Failed requests become empty lists, so the rest still
 * counts.
 */
import { shuffleItems } from '../../core/shuffleItems';
import type { PremadeFilter } from '../../core/search/searchTypes';
import { stationsApi } from '../../core/stations/stationsApi';
import {
  mergePremadeLists,
  PREMADES_PER_ROW,
  searchPremades,
  type PremadeKind,
  type Premades,
} from '../premades';
import { recommendByGenres } from './relatedRules';

/** `onEarly` gets the first items while others are still loading. */
type Related<Kind extends PremadeKind> = (
  genres: string[],
  businessType: string | undefined,
  onEarly: (items: Premades[Kind][]) => void,
) => Promise<Premades[Kind][]>;

/** Returns an empty list after an error, so that the results of the other requests are still shown. */
const findShuffled = <Kind extends PremadeKind>(kind: Kind, filter: PremadeFilter) =>
  searchPremades(kind, filter).then(shuffleItems, () => []);

/**
 * Without a business type nothing is requested and `onEarly` isn't called, since the search by
 * genres alone follows anyway.
 */
async function findEarly<Kind extends PremadeKind>(
  kind: Kind,
  ...[genres, businessType, onEarly]: Parameters<Related<Kind>>
) {
  const items = businessType ? await findShuffled(kind, { genres, businessType }) : [];
  if (items.length > 0) onEarly(items);
  return items;
}

export const fetchRelatedPremadeStations: Related<'stations'> = async (genres, businessType, onEarly) => {
  const early = await findEarly('stations', genres, businessType, onEarly);
  const query = { businessType, limit: PREMADES_PER_ROW, page: 1 };
  // Starts after the early items were handed over, so slow answers here don't hold those back.
  const [ofGenres, ofBusiness] = await Promise.all([
    findShuffled('stations', { genres }),
    businessType ? stationsApi.fetchPreMadeStations(query).catch(() => []) : [],
  ]);
  const recommended = recommendByGenres(ofBusiness, genres, { businessType });
  // The early items may be on display already, so they are passed first and aren't shuffled again.
  return mergePremadeLists(early, shuffleItems([...recommended, ...ofGenres]));
};

export const fetchRelatedPremadePlaylists: Related<'playlists'> = async (genres, businessType, onEarly) => {
  const early = await findEarly('playlists', genres, businessType, onEarly);
  return mergePremadeLists(early, await findShuffled('playlists', { genres }));
};
