import { expect } from 'vitest';
import { expectEach, type Cases, type Client, type TestedService } from './client';
import { ALERT, CLIENT, INVITATION, LOCATION, PLAN, SEAT_CHANGE, ZONE } from './shapes';
import { makePlaylist, NEW_PLAYLIST, NEW_ZONE } from './helpers';

const text = expect.any(String);
const number = expect.any(Number);

const NEW_LOCATION = {
  location_name: 'Harbour Street',
  description: 'Corner shop',
  email: 'harbour@new.example',
  password: 'quiet sea',
  accept_receive_info: true,
  accept_tos: true,
  first_name: 'Ines',
  last_name: 'Holm',
  company_address: { city: 'Bremen', country: 'DE' },
};

async function makeLocation(service: TestedService) {
  const brand = await service.as('brand-admin');
  return { brand, location: await brand.post('/locations', NEW_LOCATION) };
}

async function invite(service: TestedService) {
  const brand = await service.as('brand-admin');
  const email = 'someone@new.example';
  await brand.post('/locations/invite', { email });
  const find = async () =>
    (await brand.get('/locations/invitations')).invitations.find(
      (invitation: { inviteeEmail: string }) => invitation.inviteeEmail === email,
    );
  return { brand, invitation: await find(), find };
}

export const locationCases: Cases = {
  'GET /locations': async service => {
    expectEach(await (await service.as('brand-admin')).get('/locations'), LOCATION);
    expect(await (await service.as('location')).get('/locations')).toEqual([]);
  },
  'GET /locations/:id': async service => {
    const brand = await service.as('brand-admin');
    const [location] = await brand.get('/locations');
    expect(await brand.get(`/locations/${location.id}`)).toEqual(location);
  },
  'POST /locations': async service => {
    const { brand, location } = await makeLocation(service);
    expect(location).toMatchObject({ ...LOCATION, location_name: 'Harbour Street', is_default: false });
    expectEach(location.zones, { ...ZONE, locationId: location.id });
    const admin = service.with(await brand.post('/impersonate-location', { locationId: location.id }));
    expect(await admin.get('/user/me')).toMatchObject({ role: 'location-admin', email: NEW_LOCATION.email });
    expect((await brand.ask('POST', '/locations', NEW_LOCATION)).status).toBe(409);
  },
  'PATCH /locations/:id': async service => {
    const { brand, location } = await makeLocation(service);
    const changes = { location_name: 'Pier', description: 'New', company_address: { city: 'Kiel' } };
    await brand.patch(`/locations/${location.id}`, changes);
    expect(await brand.get(`/locations/${location.id}`)).toMatchObject(changes);
  },
  'DELETE /locations/:id': async service => {
    const { brand, location } = await makeLocation(service);
    await brand.delete(`/locations/${location.id}`);
    expect((await brand.ask('GET', `/zones/${location.zones[0].id}`)).status).toBe(404);
    const fixed = (await brand.get('/locations')).find((entry: { is_default: boolean }) => entry.is_default);
    expect(await brand.ask('DELETE', `/locations/${fixed.id}`)).toMatchObject({
      status: 409,
      body: { message: text },
    });
  },
  'PATCH /locations/crossfade-duration': async service => {
    const { brand, location } = await makeLocation(service);
    await brand.patch('/locations/crossfade-duration', { crossFadeDuration: 9 });
    const admin = service.with(await brand.post('/impersonate-location', { locationId: location.id }));
    expect((await admin.get('/user/me')).crossFadeDuration).toBe(9);
  },
  'GET /locations/invitations': async service => {
    const { brand } = await invite(service);
    expectEach((await brand.get('/locations/invitations')).invitations, INVITATION);
  },
  'POST /locations/invite': async service => {
    const { brand, invitation } = await invite(service);
    expect(invitation).toMatchObject(INVITATION);
    const { email } = await brand.get('/user/me');
    expect(await brand.ask('POST', '/locations/invite', { email })).toMatchObject({
      status: 409,
      body: { code: 'LOCATION_ALREADY_BRAND_ADMIN' },
    });
  },
  'POST /locations/invitations/:id/resend': async service => {
    const { brand, invitation, find } = await invite(service);
    await service.change('invitations', invitation._id, { expiresAt: '2001-01-01T00:00:00.000Z' });
    await brand.post(`/locations/invitations/${invitation._id}/resend`, {});
    expect(Date.parse((await find()).expiresAt)).toBeGreaterThan(Date.now());
    expect(await brand.ask('POST', '/locations/invitations/gone/resend', {})).toMatchObject({
      status: 404,
      body: { message: text },
    });
  },
  'DELETE /locations/invitations/:id': async service => {
    const { brand, invitation, find } = await invite(service);
    const path = `/locations/invitations/${invitation._id}`;
    await brand.delete(path);
    expect(await find()).toBeUndefined();
    expect(await brand.ask('DELETE', path)).toMatchObject({ status: 404, body: { message: text } });
  },
  'GET /locations/permissions': async service => {
    expect(await (await service.as('brand-admin')).get('/locations/permissions')).toContain(
      'playlist:create',
    );
    expect((await (await service.as('location-admin')).ask('GET', '/locations/permissions')).status).toBe(
      403,
    );
  },
  'PUT /locations/permissions/replace': async service => {
    const { brand, location } = await makeLocation(service);
    const permissions = ['track:like', 'genre:jazz'];
    await brand.put('/locations/permissions/replace', { permissions });
    expect(await brand.get('/locations/permissions')).toEqual(permissions);
    const admin = service.with(await brand.post('/impersonate-location', { locationId: location.id }));
    expect((await admin.get('/user/me')).permissions).toEqual(permissions);
    expect((await admin.ask('POST', '/playlists', NEW_PLAYLIST)).status).toBe(403);
  },
};

const reseller = (service: TestedService) => service.as('reseller');

export const billingCases: Cases = {
  'GET /billing/subscription-level': async service =>
    expect(await (await service.as('location')).get('/billing/subscription-level')).toEqual({ level: text }),
  'GET /billing/subscriptions': async service => {
    const brand = await service.as('brand-admin');
    const { subscribedZones, brandAdminSubscriptions } = await brand.get('/billing/subscriptions');
    expectEach(brandAdminSubscriptions, { id: text, status: text, current_term_end: number });
    await brand.post('/zones/0', NEW_ZONE);
    expect((await brand.get('/billing/subscriptions')).subscribedZones).toBe(subscribedZones + 1);
  },
  'GET /billing/seat-changes': async service => {
    const brand = await service.as('brand-admin');
    const { id } = await brand.post('/zones/0', NEW_ZONE);
    await brand.delete(`/zones/${id}`);
    const changes = await brand.get('/billing/seat-changes?page=1&limite=50');
    expectEach(changes, SEAT_CHANGE);
    expect(changes.slice(0, 2)).toMatchObject([{ action: 'remove' }, { action: 'add' }]);
  },
  'GET /billing/billing-address': async service =>
    expect(await (await service.as('new')).get('/billing/billing-address')).toEqual(expect.any(Object)),
  'PATCH /billing/billing-address': async service => {
    const user = await service.as('location');
    const address = { company: 'Velmira', city: 'Bremen', country: 'DE' };
    expect(await user.patch('/billing/billing-address', address)).toMatchObject(address);
    expect(await user.get('/billing/billing-address')).toMatchObject(address);
  },
  'GET /billing/portal': async service => {
    const user = await service.as('brand-admin');
    const { portal_session } = await user.get('/billing/portal');
    const page = await fetch(portal_session.access_url);
    expect([page.status, page.headers.get('X-Frame-Options')]).toEqual([200, null]);
    await fetch(`${portal_session.access_url}/cancel`, { method: 'POST' });
    const { brandAdminSubscriptions } = await user.get('/billing/subscriptions');
    expect(brandAdminSubscriptions).toMatchObject([{ status: 'cancelled' }]);
  },
  'GET /plans': async service => expectEach(await service.guest().get('/plans'), PLAN),
  'POST /billing/full-page-checkout': async service => {
    const user = await service.as('new');
    expect((await user.get('/user/me')).subscriptionState).toBe('TRIAL');
    const plans = await user.get('/plans');
    const plan = plans.find(({ price }: { price: number }) => price > 0);
    const { url } = await user.post('/billing/full-page-checkout', { planId: plan.id });
    const page = await (await fetch(url)).text();
    expect(page).toContain(plan.name);
    expect(page).toContain((plan.price / 100).toFixed(2)); // prices are in cents
    await fetch(url, { method: 'POST' });
    expect((await user.get('/user/me')).subscriptionState).toBe('SUBSCRIBED');
    const { brandAdminSubscriptions } = await user.get('/billing/subscriptions');
    expect(brandAdminSubscriptions).toMatchObject([{ planId: plan.id, status: 'active' }]);
  },
  'GET /reseller/users': async service => {
    expectEach(await (await reseller(service)).get('/reseller/users'), CLIENT);
    expect((await (await service.as('location')).ask('GET', '/reseller/users')).status).toBe(404);
  },
  'GET /reseller/summary': async service => {
    expect(await (await reseller(service)).get('/reseller/summary')).toEqual({
      totalZones: number,
      totalCost: number,
      totalRevenue: number,
      marginAmount: number,
      marginPercent: number,
    });
    expect((await (await service.as('location')).ask('GET', '/reseller/summary')).status).toBe(404);
  },
  'POST /reseller/pricing/:userId': async service => {
    const user = await reseller(service);
    const [client] = await user.get('/reseller/users');
    const before = await user.get('/reseller/summary');
    const price = { resellerBillingPricePerZone: '112.5', currency: 'EUR' };
    expect(await user.post(`/reseller/pricing/${client.id}`, price)).toEqual({
      resellerBillingPricePerZone: 112.5,
    });
    expect((await user.get('/reseller/users'))[0].revenuePerZone).toBe(112.5);
    const { totalRevenue } = await user.get('/reseller/summary');
    expect(totalRevenue).toBeCloseTo(
      before.totalRevenue + client.zonesCount * (112.5 - (client.revenuePerZone ?? 0)),
    );
  },
  'POST /invite-brand-admin': async service => {
    const user = await reseller(service);
    await user.post('/invite-brand-admin', { email: 'someone@new.example' });
    const { email } = await (await service.as('location')).get('/user/me');
    expect(await user.ask('POST', '/invite-brand-admin', { email })).toMatchObject({
      status: 409,
      body: { code: 'USER_NOT_A_BRAND_ADMIN' },
    });
  },
};

const NEW_ALERT = {
  type: 'stop-playing-zones',
  channels: ['email', 'slack'],
  daysOfWeek: [1, 5],
  slackHooks: ['https://hooks.slack.example/1'],
};

const stepOf = (guide: { steps: { id: string }[] }, id: string) => guide.steps.find(step => step.id === id);

async function makeCopy(user: Client) {
  const playlist = await makePlaylist(user, 2);
  const copy = {
    deviceId: 'a'.repeat(64),
    mediaType: 'playlist',
    mediaId: playlist.id,
    tracks: playlist.tracks,
  };
  await user.post('/offline-content/downloaded', copy);
  return copy;
}

export const extraCases: Cases = {
  'GET /alerts': async service => {
    const user = await service.as('brand-admin');
    await user.post('/alerts', NEW_ALERT);
    expectEach(await user.get('/alerts'), ALERT);
  },
  'GET /alerts/:id': async service => {
    const user = await service.as('brand-admin');
    const alert = await user.post('/alerts', NEW_ALERT);
    expect(await user.get(`/alerts/${alert.id}`)).toEqual(alert);
  },
  'POST /alerts': async service =>
    expect(await (await service.as('brand-admin')).post('/alerts', NEW_ALERT)).toMatchObject({
      ...ALERT,
      ...NEW_ALERT,
    }),
  'PUT /alerts/:id': async service => {
    const user = await service.as('brand-admin');
    const { id } = await user.post('/alerts', NEW_ALERT);
    const changed = { ...NEW_ALERT, daysOfWeek: [0] };
    expect(await user.put(`/alerts/${id}`, changed)).toEqual({ _id: id, id, ...changed });
  },
  'DELETE /alerts/:id': async service => {
    const user = await service.as('brand-admin');
    const { id } = await user.post('/alerts', NEW_ALERT);
    await user.delete(`/alerts/${id}`);
    expect((await user.ask('GET', `/alerts/${id}`)).status).toBe(404);
  },

  'GET /onboarding-guide': async service => {
    const user = await service.as('new');
    const guide = await user.get('/onboarding-guide');
    expect(guide.steps).toHaveLength(10);
    expect(stepOf(guide, 'create_playlist')).toMatchObject({ completed: false });
    await makePlaylist(user, 1);
    expect(stepOf(await user.get('/onboarding-guide'), 'create_playlist')).toMatchObject({ completed: true });
  },
  'POST /onboarding-guide/dismiss': async service =>
    expect(await (await service.as('new')).post('/onboarding-guide/dismiss')).toMatchObject({
      dismissed: true,
    }),
  'DELETE /onboarding-guide/dismiss': async service =>
    expect(await (await service.as('new')).delete('/onboarding-guide/dismiss')).toMatchObject({
      dismissed: false,
    }),
  'POST /onboarding-guide/steps/:id/dismiss': async service => {
    const guide = await (await service.as('new')).post('/onboarding-guide/steps/get_app/dismiss');
    expect(stepOf(guide, 'get_app')).toMatchObject({ dismissed: true });
  },
  'DELETE /onboarding-guide/steps/:id/dismiss': async service => {
    const user = await service.as('new');
    await user.post('/onboarding-guide/steps/get_app/dismiss');
    const guide = await user.delete('/onboarding-guide/steps/get_app/dismiss');
    expect(stepOf(guide, 'get_app')).toMatchObject({ dismissed: false });
  },

  'POST /offline-content/downloaded': async service => {
    const user = await service.as('location');
    const { mediaId } = await makeCopy(user);
    expect(await user.get('/offline-content')).toContainEqual(
      expect.objectContaining({ mediaId: { _id: mediaId }, mediaType: 'playlist' }),
    );
  },
  'POST /offline-content/delete': async service => {
    const user = await service.as('new');
    const copy = await makeCopy(user);
    const [first, last] = copy.tracks;
    await user.post('/offline-content/delete', { ...copy, tracks: [first] });
    expect(await user.get('/offline-content/')).toHaveLength(1);
    await user.post('/offline-content/delete', { ...copy, tracks: [last] });
    expect(await user.get('/offline-content/')).toEqual([]);
  },
  'GET /offline-content/': async service => {
    const user = await service.as('new');
    const { mediaId } = await makeCopy(user);
    const hash = async () => (await user.get('/offline-content/'))[0]?.mediaHash;
    const before = await hash();
    await user.patch(`/playlists/${mediaId}`, { index: 1 });
    expect(await hash()).toBe(before);
    await user.patch(`/playlists/${mediaId}`, { tracks: [] });
    expect(await hash()).not.toBe(before);
    await user.delete(`/playlists/${mediaId}`);
    expect(await hash()).toBeUndefined();
  },
};
