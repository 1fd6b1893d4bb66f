import { expect } from 'vitest';
import { picture, type Cases } from './client';
import { TOKEN_DATA, USER } from './shapes';

export const accountCases: Cases = {
  'POST /v1/token': async service => {
    const { session } = await service.as('location');
    const renewal = () =>
      service.guest().ask(
        'POST',
        '/v1/token',
        new URLSearchParams({
          grant_type: 'refresh_token',
          refresh_token: session?.refreshToken ?? '',
          client_id: '0'.repeat(24),
        }),
      );
    const renewed = await renewal();
    expect(renewed.body).toMatchObject(TOKEN_DATA);
    expect(await service.with(renewed.body).get('/user/me')).toMatchObject(USER);
    expect((await renewal()).status).toBe(401); // the refresh token was used
  },

  'GET /user/me': async service => {
    const user = await service.as('location');
    expect(await user.get('/user/me')).toMatchObject({ ...USER, role: 'location' });
    expect((await service.guest().ask('GET', '/user/me')).status).toBe(401);
  },

  'POST /user/settings': async service => {
    const user = await service.as('location');
    for (const settings of [
      { first_name: 'Mira', sub_business_type: null },
      { crossFadeDuration: 7 },
      { productTours: { web: true } },
    ]) {
      await user.post('/user/settings', settings);
      expect(await user.get('/user/me')).toMatchObject(settings);
    }
    expect((await user.ask('POST', '/user/settings', { role: 'brand-admin' })).status).toBe(400);
    await user.post('/user/settings', { subscriptionLevel: 'brand-admin' });
    expect(await user.get('/billing/subscription-level')).toEqual({ level: 'brand-admin' });
  },

  'POST /user/update-email': async service => {
    const user = await service.as('location');
    await user.post('/user/update-email', { email: 'mira@new.example' });
    expect((await user.get('/user/me')).email).toBe('mira@new.example');
    const other = await service.as('new');
    expect((await other.ask('POST', '/user/update-email', { email: 'mira@new.example' })).status).toBe(409);
  },

  'POST /profile_picture': async service => {
    const user = await service.as('location');
    await user.post('/profile_picture', picture('profilePicture'));
    const { profilePicture } = await user.get('/user/me');
    expect((await fetch(profilePicture)).headers.get('Content-Type')).toBe('image/png');
    expect(await user.ask('POST', '/profile_picture', picture('profilePicture', 'image/gif'))).toEqual({
      status: 415,
      body: { error: 'Unsupported file type' },
    });
    const large = picture('profilePicture', 'image/png', 2 * 1024 * 1024 + 1);
    expect((await user.ask('POST', '/profile_picture', large)).status).toBe(413);
  },

  'POST /set-password': async service => {
    const user = await service.as('location');
    const { id } = await user.get('/user/me');
    await service.change('accounts', id, { password: 'first one' });
    expect(
      await user.ask('POST', '/set-password', { oldPassword: 'wrong', password: 'second' }),
    ).toMatchObject({
      status: 400,
      body: { error: expect.any(String) },
    });
    await user.post('/set-password', { oldPassword: 'first one', password: 'second' });
    await user.post('/set-password', { oldPassword: 'second', password: 'third' });
  },

  'POST /user/me/promote-to-brand-admin': async service => {
    const user = await service.as('location');
    await user.post('/user/me/promote-to-brand-admin');
    const me = await user.get('/user/me');
    expect(me).toMatchObject({ role: 'brand-admin', isBrandAdmin: true });
    expect(await user.get('/locations')).toMatchObject([{ id: me.id, is_default: true }]);
    expect(await user.get('/billing/subscription-level')).toEqual({ level: 'none' });
  },

  'POST /user/me/demote-from-brand-admin': async service => {
    const brand = await service.as('brand-admin');
    expect(await brand.ask('POST', '/user/me/demote-from-brand-admin')).toMatchObject({
      status: 409,
      body: { message: expect.any(String) },
    });
    const bound = await service.as('location-admin');
    expect((await bound.ask('POST', '/user/me/demote-from-brand-admin')).status).toBe(409);
    const user = await service.as('location');
    await user.post('/user/me/promote-to-brand-admin');
    await user.post('/user/me/demote-from-brand-admin');
    expect((await user.get('/user/me')).role).toBe('location');
    expect(await user.get('/locations')).toEqual([]);
  },

  'GET /has-super-admin': async service => {
    const owner = await service.as('super-admin');
    expect(await (await service.as('location')).get('/has-super-admin')).toEqual({ hasSuperAdmin: false });
    const [customer] = await owner.get('/reseller/users');
    const session = await owner.post('/impersonate', { userId: customer.id });
    expect(await service.with(session).get('/has-super-admin')).toEqual({ hasSuperAdmin: true });
  },

  'POST /impersonate': async service => {
    const reseller = await service.as('reseller');
    const [customer] = await reseller.get('/reseller/users');
    const session = await reseller.post('/impersonate', { userId: customer.id });
    expect(session).toMatchObject(TOKEN_DATA);
    expect((await service.with(session).get('/user/me')).id).toBe(customer.id);
    await reseller.get('/user/me'); // the reseller's own session stays valid
    const stranger = (await (await service.as('location')).get('/user/me')).id;
    expect((await reseller.ask('POST', '/impersonate', { userId: stranger })).status).toBe(403);
  },

  'POST /impersonate-location': async service => {
    const brand = await service.as('brand-admin');
    const location = (await brand.get('/locations')).find(
      (entry: { is_default: boolean }) => !entry.is_default,
    );
    const session = await brand.post('/impersonate-location', { locationId: location.id });
    expect(await service.with(session).get('/user/me')).toMatchObject({
      id: location.id,
      role: 'location-admin',
    });
  },

  'GET /me/trustpilot-invites': async service => {
    const user = await service.as('new');
    expect(await user.get('/me/trustpilot-invites')).toEqual({});
  },

  'POST /me/trustpilot-invites/:trigger': async service => {
    const user = await service.as('new');
    const invite = () => user.ask('POST', '/me/trustpilot-invites/ai_station');
    expect(await invite()).toMatchObject({ status: 200, body: { referenceId: expect.any(String) } });
    expect((await invite()).status).toBe(409);
    expect(await user.get('/me/trustpilot-invites')).toEqual({ ai_station: true });
  },
};
