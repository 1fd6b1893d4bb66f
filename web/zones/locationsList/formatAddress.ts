/*
 * Turns the address record of a location into one line of text.
 */
import type { Location } from '../../core/locations/locationTypes';

/** "Fischmarkt 21, Hamburg" */
export function formatAddress({ company_address }: Pick<Location, 'company_address'>): string {
  // The address may be missing altogether.
  const { street_house, city } = company_address ?? {};
  // Without a street the result is empty, even if the city is known.
  return street_house ? [street_house, city].filter(Boolean).join(', ') : '';
}
