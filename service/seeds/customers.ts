/*
 * Creates four customers and hangs them on the reseller's and support's client lists, with one
 * customer that has a client of its own. addCustomer makes each user with a station, zones and
 * billing; addCustomers then links them by id. The accounts of `reseller` and `support` need a
 * `clients` list beforehand, which addPeople passes as an empty array.
 */
import { pickTracks } from '../catalogue';
import type { User } from '../records';
import { addBrandLocation, type People } from './people';
import {
  addBilling,
  addLocation,
  addPlaylist,
  addReadyStation,
  addUser,
  addZone,
  allowAll,
  media,
} from './add';
import type { Seeds } from './start';

/** The users that the reseller and the support can impersonate. */
export function addCustomers(seeds: Seeds, { reseller, support }: People) {
  const { world } = seeds;
  const hotel = addCustomer(
    seeds,
    'location',
    ['Greta', 'Winkler'],
    'Hotel Kranichhof',
    'hotel',
    'Slow Breakfast',
    ['Lobby', 'Breakfast room'],
  );
  const bars = addCustomer(
    seeds,
    'brand-admin',
    ['Callum', 'Reyes'],
    'Salt & Lantern',
    'bar',
    'After Service',
    ['Long bar', 'Cellar', 'Yard'],
  );
  const gym = addCustomer(seeds, 'location', ['Dana', 'Koval'], 'Kestrel Gym', 'gym', 'Second Wind', [
    'Training floor',
  ]);
  const books = addCustomer(
    seeds,
    'brand-admin',
    ['Hugo', 'Lindqvist'],
    'Marrow Lane Books',
    'store',
    'Shelf Life',
    ['Ground floor'],
  );

  // Returns the account's own list, so a push changes the world. If the account or its list is
  // missing, the `?.push` below does nothing and raises no error.
  const clientsOf = (user: User) => world.accounts.get(user.id)?.clients;
  clientsOf(reseller)?.push(
    { id: hotel.id, costPerZone: 12.5, revenuePerZone: 19, currency: 'EUR', billingPeriodUnit: 'monthly' },
    { id: bars.id, costPerZone: 11, currency: 'EUR', billingPeriodUnit: 'monthly' },
  );
  clientsOf(support)?.push({ id: gym.id, costPerZone: 0 }, { id: books.id, costPerZone: 0 });

  // This customer is a reseller, too, so that tests can impersonate a customer's customer.
  const booksAccount = world.accounts.get(books.id);
  // A new list is assigned, not pushed to, because addCustomer passes no `clients`. The gym is now
  // a client of support directly and also through the bookshop.
  if (booksAccount) booksAccount.clients = [{ id: gym.id, costPerZone: 9, currency: 'GBP' }];
  const arcade = addBrandLocation(seeds, books, 'Marrow Lane Arcade', 'arcade', ['Ida', 'Sorel']);
  addZone(seeds, books, arcade, { name: 'Reading room' });

  // A playlist that support has copied to a customer and can sync.
  const original = addPlaylist(seeds, support, {
    name: 'Starter Mix',
    description: 'A first day of music for any place',
    tracks: pickTracks(seeds, ['pop', 'soul', 'jazz-pop'], [70, 126], 30),
    drawing: 'folds',
  });
  // The copy has only the first 26 of the 30 tracks asked for, so it lags behind its original and
  // a sync has something to do.
  addPlaylist(seeds, books, {
    name: original.name,
    description: original.description,
    tracks: original.tracks.slice(0, 26),
    copiedFrom: original.id,
    drawing: 'folds',
  });
  // addCustomer already did this for `books`, but before its arcade, the extra zone and the copied
  // playlist were added.
  for (const owner of [support, books]) allowAll(seeds, owner);
}

/**
 * Derives the email from first name and company, turning each run of other characters into one
 * hyphen: "Salt & Lantern" becomes "salt-lantern". Accented letters count as such characters, too,
 * and two customers with equal names would get the same email.
 */
function addCustomer(
  seeds: Seeds,
  role: User['role'],
  [first_name, last_name]: [string, string],
  company_name: string,
  business_type: string,
  station: string,
  zones: string[],
): User {
  const email = `${first_name}@${company_name.replace(/\W+/g, '-')}.example`.toLowerCase();
  const user = addUser(seeds, { email, first_name, last_name, company_name, business_type, role });
  // A brand admin is also entered as a location of its own, as addPeople does for its brand
  // admins. Users with the role `location` get no such entry.
  if (role === 'brand-admin') addLocation(seeds, user, user);
  const playing = addReadyStation(seeds, user, station);
  for (const name of zones) addZone(seeds, user, user, { name, mediaToPlay: media('station', playing) });
  allowAll(seeds, user);
  addBilling(seeds, user, {});
  return user;
}
