import { billedTo } from '../household';
import { one, pageOf, type Ask, type OpenRoutes, type Routes } from '../http/ask';
import { allOf, email, filled, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { withBothIds } from '../present';
import type { Id, ResellerClient, ResellerSummary } from '../records';
import { findPerson, type Person } from '../live';
import { FILES, type Billing, type Client, type World } from '../world';
import { countSeats } from '../zones';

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
  const { resellerBillingPricePerZone, currency } = allOf(ask.body, {
    resellerBillingPricePerZone: text,
    currency: filled,
  });
  const price = Number(resellerBillingPricePerZone);
  Object.assign(client, { revenuePerZone: price, currency });
  return { resellerBillingPricePerZone: price };
}

export const openBillingRoutes: OpenRoutes = {
  'GET /plans': ({ world }) => world.plans.map(withBothIds),
};

export const billingRoutes: Routes = {
  'GET /billing/subscription-level': ({ account }) => ({ level: account.subscriptionLevel }),
  'GET /billing/subscriptions': ask => ({
    ...billingOf(ask.world, ask).subscriptions,
    subscribedZones: countSeats(ask.live, billedTo(ask.world, ask.me.id)),
  }),
  'GET /billing/seat-changes': ask =>
    pageOf(ask.query, billingOf(ask.world, ask).seatChanges, 'limite').map(withBothIds),
  'GET /billing/billing-address': ask => billingOf(ask.world, ask).address,
  'PATCH /billing/billing-address': ask => {
    const billing = billingOf(ask.world, ask);
    return Object.assign(billing.address, ask.body);
  },
  'GET /billing/portal': ask => {
    if (!billingOf(ask.world, ask).hasPortal) return {};
    const id = ask.live.newId();
    ask.live.portals.set(id, ask.me.id);
    return { portal_session: { access_url: `${FILES}/billing/portal/${id}` } };
  },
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
    (ask.account.invitedClients ??= []).push(wanted);
  },
};

type Running = Pick<Ask, 'live' | 'world'>;

const payerAt = ({ world }: Running, userId: Id): Person =>
  findPerson(world, userId) ?? refuse(404, `There is no user "${userId}".`);

const YEAR_SECONDS = 365 * 24 * 3600;

/** The plan takes the place of the one before. */
export function payCheckout(running: Running, id: string) {
  const { live, world } = running;
  const { userId, planId } = one(live.checkouts, id, 'checkout');
  const payer = payerAt(running, userId);
  const plan = world.plans.find(plan => plan.id === planId) ?? refuse(404, 'This plan is gone.');
  const period = plan.periodUnit === 'year' ? YEAR_SECONDS : YEAR_SECONDS / 12;
  const billing = billingOf(world, payer);
  billing.hasPortal = true;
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

/** What the billing provider shows of a user's own subscriptions. */
export function openPortal(running: Running, id: string) {
  const payer = payerAt(running, one(running.live.portals, id, 'portal'));
  const { brandAdminSubscriptions: subscriptions } = billingOf(running.world, payer).subscriptions;
  return {
    subscriptions,
    payInvoices() {
      for (const subscription of subscriptions) {
        Object.assign(subscription, { due_invoices_count: 0, total_dues: 0, due_since: undefined });
      }
      payer.me.subscriptionDueSince = null;
    },
    cancel() {
      for (const subscription of subscriptions) subscription.status = 'cancelled';
    },
  };
}
