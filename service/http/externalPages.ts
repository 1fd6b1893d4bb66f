import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { SUPPORTED_LANGUAGES } from '../../web/texts/languages';
import { acceptInvitation } from '../api/locations';
import { openPortal, payCheckout } from '../api/billing';
import { addPerson, fullName } from '../people';
import { ALL_PERMISSIONS } from '../permissions';
import type { SeedName, World } from '../world';
import { addZone } from '../zones';
import { bytes, html, text, type Answer } from './answer';
import { findOr404, type OpenRequest } from './request';
import { allOf, email, filled, oneOf, someOf } from './fields';
import { refuse } from './refusal';
import { makeRouter } from './routes';

// These paths are relative to the repository's root folder, where the service is started.
const PAGES = path.resolve('service/signInForm');
const FONTS = path.resolve('node_modules/@fontsource/poppins/files');

const COLOURS = ['#3c4f4a', '#5b4a63', '#4a5a73', '#6b5344', '#4d6048', '#66474f'];
const LABELS: Record<SeedName, string> = {
  location: 'One location',
  'location-admin': 'Location admin',
  'brand-admin': 'Brand admin',
  reseller: 'Reseller',
  'super-admin': 'Super admin',
  new: 'New account',
};

/** Only one organisation has single sign-on: the brand of the seeded brand admin. */
function findOrganisation(world: World) {
  const brand = [...world.accounts.values()].find(({ seed }) => seed === 'brand-admin');
  const user = world.users.get(brand?.id ?? '');
  if (!user) return null;
  const name = user.company_name || fullName(user);
  const slug = name
    .toLowerCase()
    .replaceAll(/[^a-z0-9]+/g, '-')
    .replaceAll(/^-|-$/g, '');
  return { slug, name, userId: user.id, userName: fullName(user) };
}

/** The users that the sign-in page offers for trying things out. */
export const seededUsers = (world: World) =>
  [...world.accounts.values()].flatMap(({ id, seed, password }) => {
    const user = world.users.get(id);
    return seed && user ? { id, name: fullName(user), label: LABELS[seed], email: user.email, password } : [];
  });

async function signInForm({ world }: OpenRequest, pageOrigin: string) {
  const data = {
    pageOrigin,
    users: seededUsers(world).map(({ id, name, label }, i) => ({
      id,
      name,
      label,
      colour: COLOURS[i % COLOURS.length],
    })),
    businessTypes: world.businessTypes.map(({ name }) => name),
    organisation: findOrganisation(world),
  };
  const page = await readFile(path.join(PAGES, 'account.html'), 'utf8');
  return html(page.replace('%DATA%', () => JSON.stringify(data).replaceAll('<', '\\u003c')));
}

function signIn({ live, world, body }: OpenRequest) {
  if ('userId' in body)
    return live.sessions.open(findOr404(world.users, allOf(body, { userId: filled }).userId, 'user'));
  const wanted = allOf(body, { email, password: filled });
  const user = [...world.users.values()].find(user => user.email === wanted.email);
  return user && world.accounts.get(user.id)?.password === wanted.password
    ? live.sessions.open(user)
    : refuse(403, 'E-mail or password is not right.');
}

function signUp({ live, body }: OpenRequest) {
  const { password, ...fields } = allOf(body, {
    email,
    password: filled,
    first_name: filled,
    last_name: filled,
    company_name: filled,
    business_type: filled,
  });
  const { language } = someOf(body, { language: oneOf(...SUPPORTED_LANGUAGES) });
  const { company_name: location_name, business_type: _, ...person } = fields;
  const invited = acceptInvitation(live, { ...person, location_name, password, language });
  if (invited) return live.sessions.open(invited);
  const { me } = addPerson(
    live,
    { ...fields, language: language ?? 'en', role: 'location', permissions: [...ALL_PERMISSIONS] },
    { password },
  );
  addZone(live, me, { name: fields.company_name, ownerId: me.id, locationId: me.id });
  for (const { clients, invitedClients = [] } of live.world.accounts.values())
    if (invitedClients.includes(me.email)) clients?.push({ id: me.id, costPerZone: 12.5, currency: 'EUR' });
  return live.sessions.open(me);
}

async function file(folder: string, name: string, type: string): Promise<Answer> {
  // An encoded `name` could contain a path to another folder.
  const content = await readFile(path.join(folder, path.basename(name))).catch(() => null);
  return content
    ? bytes(content, { 'Content-Type': type, 'Cache-Control': 'no-cache' })
    : refuse(404, 'No such file.');
}

const plainPage = (title: string, content: string) =>
  html(`<!doctype html><html lang="en"><meta charset="utf-8"><title>${title}</title><link rel="icon" href="data:,">
<link rel="stylesheet" href="/account/account.css"><body class="alone"><main class="card"><h1>${title}</h1>${content}</main></body></html>`);

function checkoutPage({ live, world, param }: OpenRequest) {
  const { planId } = findOr404(live.checkouts, param('id'), 'checkout');
  const plan = world.plans.find(({ id }) => id === planId) ?? refuse(404, 'This plan is gone.');
  return plainPage(
    plan.name,
    `<p>${money(plan.price, plan.currencyCode)} for each zone and ${plan.periodUnit}. Nothing is charged here.</p>
<form method="post"><button class="button main">Pay</button></form>`,
  );
}

const money = (amount: number, currency: string) =>
  new Intl.NumberFormat('en', { style: 'currency', currency }).format(amount / 100);

function portalPage(request: OpenRequest) {
  const id = request.param('id');
  const { subscriptions } = openPortal(request, id);
  const press = (action: string, name: string) =>
    `<form method="post" action="/billing/portal/${id}/${action}"><button class="button main">${name}</button></form>`;
  const lines = subscriptions.map(({ planId, status, due_invoices_count, total_dues, currency }) =>
    due_invoices_count > 0
      ? `<p>${planId}: ${money(total_dues, currency)} to pay.</p>`
      : `<p>${planId}: ${status}, all invoices are paid.</p>`,
  );
  const isDue = subscriptions.some(({ due_invoices_count }) => due_invoices_count > 0);
  const isActive = subscriptions.some(({ status }) => status === 'active');
  return plainPage(
    'Billing',
    lines.join('') +
      (isDue ? press('pay', 'Pay') : '') +
      (isActive ? press('cancel', 'Cancel subscription') : ''),
  );
}

/** A placeholder for pages of the public website. */
const sitePage = ({ param }: OpenRequest) => {
  const name = param('page').replaceAll(/[^a-z]+/g, ' ');
  return plainPage(
    name.charAt(0).toUpperCase() + name.slice(1),
    '<p>This page belongs to the public web site. The setting WEBSITE_URL says where that is.</p>',
  );
};
const siteStart = () =>
  plainPage('Orvalia', '<p>The public web site begins here. The setting WEBSITE_URL says where it is.</p>');

type Handler = (request: OpenRequest, pageOrigin: string) => unknown;

export const findExternalPage = makeRouter<Handler>({
  'GET /signin': signInForm,
  'GET /auth/sso/:slug': signInForm,
  // Orvalia's sign-up page embeds this URL with the parameter `embedder`. Users who open the URL themselves are
  // redirected to the player.
  'GET /': (request, pageOrigin) =>
    request.query.has('embedder')
      ? signInForm(request, pageOrigin)
      : text('', 'text/plain', 302, { Location: `${pageOrigin}/` }),
  'POST /account/sessions': signIn,
  'POST /account/users': signUp,
  'GET /account/account.css': () => file(PAGES, 'account.css', 'text/css'),
  'GET /account/account.js': () => file(PAGES, 'account.js', 'text/javascript'),
  'GET /fonts/:name': ({ param }) => file(FONTS, param('name'), 'font/woff2'),

  'GET /site': siteStart,
  'GET /site/fr': siteStart,
  'GET /site/de': siteStart,
  'GET /site/:page': sitePage,
  'GET /site/:language/:page': sitePage,
  'GET /help/hc/:language': () =>
    plainPage('Help', '<p>The help centre is elsewhere. The setting HELP_URL says where.</p>'),

  'GET /billing/portal/:id': portalPage,
  'POST /billing/portal/:id/pay': request => {
    openPortal(request, request.param('id')).payInvoices();
    return portalPage(request);
  },
  'POST /billing/portal/:id/cancel': request => {
    openPortal(request, request.param('id')).cancel();
    return portalPage(request);
  },
  'GET /billing/checkout/:id': checkoutPage,
  'POST /billing/checkout/:id': request => {
    payCheckout(request, request.param('id'));
    return plainPage('Thank you', '<p>Your plan is active. You can close this window.</p>');
  },
});
