// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { patchUser } from '../../core/auth/authActions';
import type { User } from '../../core/auth/authTypes';
import { hasUnsavedWork } from '../../core/pages/unsavedWork';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { draw, press, rest } from '../../zones/zoneTesting';
import { BusinessDetailsTab } from './BusinessDetailsTab';

const USER: User = {
  id: 'u1',
  email: 'old@x.test',
  first_name: 'Ada',
  last_name: 'Byron',
  company_name: 'Café',
  company_address: { street_house: 'Pier 1', city: 'Hamburg', lat: 53.5 },
  business_type: 'bar',
  sub_business_type: 'wine',
  role: 'location',
};
const TYPES = ['bar', 'hotel'].map(name => ({ name, image: `${name}.png` }));

function open(answers: Answers = {}, user: Partial<User> = {}, businessTypes = TYPES) {
  const test = draw(<BusinessDetailsTab />, {
    answers: {
      'GET /enums/businessTypesv2': TYPES,
      'POST /user/settings': {},
      'GET /user/me': { ...USER, ...user },
      ...answers,
    },
    state: {
      auth: { user: { ...USER, ...user } },
      enums: {
        businessTypes,
        subBusinessTypesByBusinessType: {
          bar: [{ id: 's1', key: 'wine', translations: { en: 'Wine bar' } }],
          hotel: [],
        },
      },
    },
  });
  return { ...test, saved: () => test.sentTo('POST /user/settings').map(({ body }) => body) };
}
const fill = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const isChosen = (name: string) =>
  screen.getByRole('radio', { name }).getAttribute('aria-checked') === 'true';

it('saves what has a field, and keeps the rest of the address', async () => {
  const { saved } = open();
  fill('Country', 'DE');
  fill('Email', '');
  await press('Hotel', 'radio');
  await press('Save');
  await rest(50);
  expect(saved()).toEqual([
    {
      first_name: 'Ada',
      last_name: 'Byron',
      company_name: 'Café',
      company_address: { street_house: 'Pier 1', country: 'DE', city: 'Hamburg', lat: 53.5 },
      business_type: 'hotel',
      sub_business_type: null,
    },
  ]);
  expect(screen.getByLabelText<HTMLInputElement>('Email').value).toBe('old@x.test');
});

it('knows what is still to be saved', async () => {
  open();
  expect(hasUnsavedWork()).toBe(false);
  await press('Hotel', 'radio');
  expect(hasUnsavedWork()).toBe(true);
  fill('Country', 'DE');
  await press('Save');
  await rest(50);
  expect(hasUnsavedWork()).toBe(false);
});

it('clears the name of a brand that is all spaces', async () => {
  const { saved } = open({}, { role: 'brand-admin', brandName: 'Velmira' });
  fill('Brand name', '  ');
  await press('Save');
  await rest(50);
  expect(saved()).toMatchObject([{ brandName: null }]);
});

it('keeps an unsaved choice while the record is renewed, until the stored one changes', async () => {
  const { store } = open();
  await press('Hotel', 'radio');
  act(() => void store.dispatch(patchUser({ timezone: 'Europe/Paris' })));
  expect(isChosen('Hotel')).toBe(true);
  act(() => void store.dispatch(patchUser({ sub_business_type: null })));
  expect(isChosen('Bar')).toBe(true);
});

it('asks once more for kinds of business that failed to load', async () => {
  let answer: unknown = refuse(500);
  open({ 'GET /enums/businessTypesv2': () => answer }, {}, []);
  await screen.findByText('Something went wrong. Please try again.');
  answer = TYPES;
  await press('Try again');
  expect(isChosen('Bar')).toBe(true);
});

it('shows and saves what another computer has changed meanwhile, beside what was typed', async () => {
  const { store, saved } = open();
  const address = { ...USER.company_address, zip_city: '20459' };
  fill('First name', 'Augusta');
  act(
    () => void store.dispatch(patchUser({ first_name: 'A.', last_name: 'King', company_address: address })),
  );
  await press('Save');
  await rest(50);
  expect(saved()).toMatchObject([{ first_name: 'Augusta', last_name: 'King', company_address: address }]);
});

it('writes nothing over what the record came without', async () => {
  const unknown = { company_name: undefined, company_address: undefined, business_type: undefined };
  const { saved } = open({}, { ...unknown, sub_business_type: undefined, role: 'brand-admin' });
  fill('First name', 'Augusta');
  await press('Save');
  await rest(50);
  expect(saved()).toEqual([{ first_name: 'Augusta', last_name: 'Byron' }]);
});

it('saves a specialty that is no longer offered as none, and asks nobody to', async () => {
  const { saved } = open({}, { sub_business_type: 'gone' });
  expect(screen.getByRole('button', { name: 'Other' }).getAttribute('aria-pressed')).toBe('true');
  expect(hasUnsavedWork()).toBe(false);
  await press('Save');
  await rest(50);
  expect(saved()).toMatchObject([{ business_type: 'bar', sub_business_type: null }]);
});

it('asks before the address to sign in with changes; what else was accepted shows although that is refused', async () => {
  const { saved, sentTo } = open({ 'POST /user/update-email': refuse(400) });
  const error = vi.spyOn(toasts, 'showGeneralError').mockReturnValue();
  fill('Email', 'new@x.test');
  await press('Save');
  await rest(50);
  await press('Cancel');
  await rest(50);
  expect(saved()).toEqual([]);

  await press('Save');
  await rest(50);
  await press('Yes, update');
  await rest(50);
  expect(saved()).toHaveLength(1);
  expect(sentTo('POST /user/update-email').map(({ body }) => body)).toEqual([{ email: 'new@x.test' }]);
  expect(error).toHaveBeenCalledOnce();
  expect(sentTo('GET /user/me')).not.toEqual([]);
  expect(screen.getByLabelText<HTMLInputElement>('Email').value).toBe('new@x.test');
});
