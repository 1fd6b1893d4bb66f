import { payerOf } from '../household';
import { count, one, type Ask, type OpenRoutes, type Routes } from '../http/ask';
import { allOf, email, filled, someOf, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { withBothIds } from '../present';
import type { ResellerClient, ResellerSummary } from '../records';
import { FILES, type Billing, type Client } from '../world';
import { countSeats } from '../zones';

/** A location that is billed by itself has a bill of its own, the others share their brand's. */
function billingOf({ world, me, account }: Ask): Billing {
  const payerId = account.subscriptionLevel === 'location' ? me.id : payerOf(world, me.id);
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

const clientsOf = ({ account }: Ask): Client[] => account.clients ?? refuse(404, 'You are no reseller.');

function showClients(ask: Ask): ResellerClient[] {
  return clientsOf(ask).flatMap(client => {
    const user = ask.world.users.get(client.id);
    if (!user) return [];
    const { _id, id, email, first_name, last_name, company_name, profilePicture } = user;
    const zonesCount = countSeats(ask.live, id);
    return { _id, email, first_name, last_name, company_name, profilePicture, ...client, zonesCount };
  });
}

function sumUp(clients: ResellerClient[]): ResellerSummary {
  const sum = (value: (client: ResellerClient) => number) =>
    clients.reduce((total, client) => total + value(client), 0);
  const totalCost = sum(({ zonesCount, costPerZone }) => zonesCount * costPerZone);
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

function setPrice(ask: Ask) {
  const client = clientsOf(ask).find(({ id }) => id === ask.param('userId'));
  if (!client) return refuse(404, 'This is none of your customers.');
  const { resellerBillingPricePerZone } = allOf(ask.body, { resellerBillingPricePerZone: text });
  const price = Number(resellerBillingPricePerZone);
  if (!(price >= 0) || !resellerBillingPricePerZone.trim()) refuse(400, 'The price must be a number.');
  Object.assign(client, { revenuePerZone: price, ...someOf(ask.body, { currency: filled }) });
  return { resellerBillingPricePerZone: price };
}

export const openBillingRoutes: OpenRoutes = {
  'GET /plans': ({ world }) => world.plans.map(withBothIds),
};

export const billingRoutes: Routes = {
  'GET /billing/subscription-level': ({ account }) => ({ level: account.subscriptionLevel }),
  'GET /billing/subscriptions': ask => ({
    ...billingOf(ask).subscriptions,
    subscribedZones: countSeats(ask.live, payerOf(ask.world, ask.me.id)),
  }),
  'GET /billing/seat-changes': ask => {
    const [page, limit] = [count(ask.query, 'page', 1), count(ask.query, 'limite', 50)];
    return billingOf(ask)
      .seatChanges.slice((page - 1) * limit, page * limit)
      .map(withBothIds);
  },
  'GET /billing/billing-address': ask => billingOf(ask).address,
  'PATCH /billing/billing-address': ask => {
    const billing = billingOf(ask);
    const parts = { first_name: text, last_name: text, company: text, line1: text, line2: text, line3: text };
    const place = { city: text, state: text, zip: text, country: text };
    billing.address = { ...billing.address, ...someOf(ask.body, { ...parts, ...place }) };
    return billing.address;
  },
  'GET /billing/portal': ask =>
    billingOf(ask).hasPortal ? { portal_session: { access_url: `${FILES}/billing/portal` } } : {},
  'POST /billing/full-page-checkout': ({ live, world, me, body }) => {
    const { planId } = allOf(body, { planId: filled });
    const plan = world.plans.find(({ id }) => id === planId) ?? refuse(404, `There is no plan "${planId}".`);
    if (plan.price < 0) return {}; // on request: nothing to pay online
    const id = live.newId();
    live.checkouts.set(id, { userId: me.id, planId });
    return { url: `${FILES}/billing/checkout/${id}` };
  },

  'GET /reseller/users': showClients,
  'GET /reseller/summary': ask => sumUp(showClients(ask)),
  'POST /reseller/pricing/:userId': setPrice,
  'POST /invite-brand-admin': ask => {
    clientsOf(ask);
    const wanted = allOf(ask.body, { email }).email;
    const user = [...ask.world.users.values()].find(user => user.email === wanted);
    if (user && user.role !== 'brand-admin')
      throw new Refusal(409, { code: 'USER_NOT_A_BRAND_ADMIN', message: 'This user is no brand admin.' });
  },
};

export function payCheckout({ live, world }: Pick<Ask, 'live' | 'world'>, id: string) {
  const { userId, planId } = one(live.checkouts, id, 'checkout');
  Object.assign(one(world.users, userId, 'user'), {
    subscriptionState: 'SUBSCRIBED',
    subscriptionDueSince: null,
  });
  return planId;
}
