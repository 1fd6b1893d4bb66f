/*
 * Handles subscriptions, checkouts, the billing portal and the customers of resellers. Billing
 * records belong to whoever pays, which need not be the user who asks, so handlers reach them
 * through billingOf. Buying takes two stages: a route stores a checkout under a new id and returns
 * its address, and payCheckout later turns that id into a subscription. The portal works the same
 * way, with openPortal as its second stage. Seats are counted anew for each answer and not read
 * from the billing record.
 */
import { billedTo } from '../ownership';
import { findOr404, pageOf, type SignedInRequest, type OpenRoutes, type Routes } from '../http/request';
import { allOf, email, filled, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { withBothIds } from '../present';
import type { Id, ResellerClient, ResellerSummary } from '../records';
import { findPerson, type Person } from '../runningWorld';
import { FILES_ORIGIN, type Billing, type Client, type World } from '../world';
import { countSeats } from '../zones';

/**
 * Finds the record of the paying user, and creates an empty one at first use. The new record is
 * stored before it is returned, so callers may change the result in place. Even a GET request can
 * therefore add a record.
 */
function billingOf(world: World, { me }: Person): Billing {
  const payerId = billedTo(world, me.id);
  const known = world.billing.get(payerId);
  if (known) return known;
  const billing: Billing = {
    subscriptions: { brandAdminSubscriptions: [], locationSubscriptions: [], subscribedZones: 0 },
    seatChanges: [],
    address: {},
    hasPortal: false,
  };
  world.billing.set(payerId, billing);
  return billing;
}

/**
 * A missing list means that the user is no reseller and is refused. An empty list is a reseller
 * without customers.
 */
const clientsOf = ({ account }: SignedInRequest): Client[] =>
  account.clients ?? refuse(404, 'You are no reseller.');

function showClients(request: SignedInRequest): ResellerClient[] {
  return clientsOf(request).flatMap(client => {
    const user = request.world.users.get(client.id);
    // A client whose user no longer exists is left out, and so is missing from the summary too.
    if (!user) return [];
    const { _id, id, email, first_name, last_name, company_name, profilePicture } = user;
    const zonesCount = countSeats(request.live, id);
    // The order matters: the reseller's own data about the client overrides the user's fields, and
    // the fresh seat count overrides both.
    return { _id, email, first_name, last_name, company_name, profilePicture, ...client, zonesCount };
  });
}

/**
 * For example, 10 zones that cost 4 and sell for 6 give a cost of 40, a revenue of 60 and a margin
 * of 20. The percentage is 20 / 60 * 1000 = 333.3, rounded to 333 and divided by 10: 33.3, with
 * one decimal. Without revenue it is 0, which avoids a division by zero.
 */
function sumUp(clients: ResellerClient[]): ResellerSummary {
  const sum = (value: (client: ResellerClient) => number) =>
    clients.reduce((total, client) => total + value(client), 0);
  const totalCost = sum(({ zonesCount, costPerZone }) => zonesCount * costPerZone);
  // A client without a price yet adds its cost but no revenue, so the margin can be negative.
  const totalRevenue = sum(({ zonesCount, revenuePerZone = 0 }) => zonesCount * revenuePerZone);
  const marginAmount = totalRevenue - totalCost;
  return {
    totalZones: sum(({ zonesCount }) => zonesCount),
    totalCost,
    totalRevenue,
    marginAmount,
    marginPercent: totalRevenue ? Math.round((marginAmount / totalRevenue) * 1000) / 10 : 0,
  };
}

function setPrice(request: SignedInRequest) {
  const client = clientsOf(request).find(({ id }) => id === request.param('userId'));
  if (!client) return refuse(404, 'This is none of your customers.');
  const { resellerBillingPricePerZone, currency } = allOf(request.body, {
    resellerBillingPricePerZone: text,
    currency: filled,
  });
  // The price arrives as text, but sumUp multiplies it, so it is stored as a number. The client is
  // changed in place, and the next summary uses the new price.
  const price = Number(resellerBillingPricePerZone);
  Object.assign(client, { revenuePerZone: price, currency });
  return { resellerBillingPricePerZone: price };
}

export const openBillingRoutes: OpenRoutes = {
  'GET /plans': ({ world }) => world.plans.map(withBothIds),
};

export const billingRoutes: Routes = {
  'GET /billing/subscription-level': ({ account }) => ({ level: account.subscriptionLevel }),
  'GET /billing/subscriptions': request => ({
    ...billingOf(request.world, request).subscriptions,
    subscribedZones: countSeats(request.live, billedTo(request.world, request.me.id)),
  }),
  'GET /billing/seat-changes': request =>
    pageOf(request.query, billingOf(request.world, request).seatChanges, 'limite').map(withBothIds),
  'GET /billing/billing-address': request => billingOf(request.world, request).address,
  'PATCH /billing/billing-address': request => {
    const billing = billingOf(request.world, request);
    return Object.assign(billing.address, request.body);
  },
  'GET /billing/portal': request => {
    // payCheckout sets this flag, so a payer has no portal before the first paid checkout unless
    // the stored data says so.
    if (!billingOf(request.world, request).hasPortal) return {};
    const id = request.live.newId();
    // openPortal uses this entry to find the user from the id in the address.
    request.live.portals.set(id, request.me.id);
    return { portal_session: { access_url: `${FILES_ORIGIN}/billing/portal/${id}` } };
  },
  'POST /billing/full-page-checkout': ({ live, world, me, body }) => {
    const { planId } = allOf(body, { planId: filled });
    const plan = world.plans.find(({ id }) => id === planId) ?? refuse(404, `There is no plan "${planId}".`);
    if (plan.price < 0) return {}; // a negative price means "on request": there is nothing to pay online
    const id = live.newId();
    // Only notes who wants which plan. No subscription changes until payCheckout is called with
    // this id.
    live.checkouts.set(id, { userId: me.id, planId });
    return { url: `${FILES_ORIGIN}/billing/checkout/${id}` };
  },

  'GET /reseller/users': showClients,
  'GET /reseller/summary': request => sumUp(showClients(request)),
  'POST /reseller/pricing/:userId': setPrice,
  'POST /invite-brand-admin': request => {
    // Called only for its refusal: users who are no resellers stop here.
    clientsOf(request);
    const wanted = allOf(request.body, { email }).email;
    const user = [...request.world.users.values()].find(user => user.email === wanted);
    // An address without an account may be invited. Only an existing user with another role is
    // refused.
    if (user && user.role !== 'brand-admin')
      throw new Refusal(409, { code: 'USER_NOT_A_BRAND_ADMIN', message: 'This user is no brand admin.' });
    (request.account.invitedClients ??= []).push(wanted);
  },
};

type Running = Pick<SignedInRequest, 'live' | 'world'>;

const payerAt = ({ world }: Running, userId: Id): Person =>
  findPerson(world, userId) ?? refuse(404, `There is no user "${userId}".`);

/**
 * 31,536,000 seconds. A twelfth of it, 2,628,000 seconds or about 30.4 days, serves as a month.
 */
const YEAR_SECONDS = 365 * 24 * 3600;

/** Replaces the user's plan. */
export function payCheckout(running: Running, id: string) {
  const { live, world } = running;
  const { userId, planId } = findOr404(live.checkouts, id, 'checkout');
  const payer = payerAt(running, userId);
  const plan = world.plans.find(plan => plan.id === planId) ?? refuse(404, 'This plan is gone.');
  // Any unit other than "year" counts as a month.
  const period = plan.periodUnit === 'year' ? YEAR_SECONDS : YEAR_SECONDS / 12;
  const billing = billingOf(world, payer);
  billing.hasPortal = true;
  // Assigning a new list drops earlier subscriptions. The end of the term is in seconds, while
  // `live.now()` gives milliseconds, hence the division by 1000.
  billing.subscriptions.brandAdminSubscriptions = [
    {
      id: `sub_${live.newId().slice(-6)}`,
      status: 'active',
      planId,
      currency: plan.currencyCode,
      billing_period_unit: plan.periodUnit,
      subscription_items: [{ unit_price: plan.price }],
      coupons: [],
      current_term_end: Math.round(live.now() / 1000 + period),
      due_invoices_count: 0,
      total_dues: 0,
    },
  ];
  Object.assign(payer.me, { subscriptionState: 'SUBSCRIBED', subscriptionDueSince: null });
}

/** Returns what the billing provider's portal shows, and functions for its buttons. */
export function openPortal(running: Running, id: string) {
  const payer = payerAt(running, findOr404(running.live.portals, id, 'portal'));
  // This is the stored list and not a copy, so the functions below change the billing record
  // itself.
  const { brandAdminSubscriptions: subscriptions } = billingOf(running.world, payer).subscriptions;
  return {
    subscriptions,
    // Clears the debt in both places that show it: in each subscription and on the user.
    payInvoices() {
      for (const subscription of subscriptions) {
        Object.assign(subscription, { due_invoices_count: 0, total_dues: 0, due_since: undefined });
      }
      payer.me.subscriptionDueSince = null;
    },
    // Changes the status only. The subscriptions stay in the list with their dates and dues.
    cancel() {
      for (const subscription of subscriptions) subscription.status = 'cancelled';
    },
  };
}
