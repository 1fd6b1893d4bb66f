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

/**
 * The record as it is stored. `lat` stands for parts of the address that a save must carry along
 * unchanged.
 */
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

/**
 * Draws the tab with the same user in the store and in the answer of `GET /user/me`. The refresh
 * after a save therefore brings back this record, not the saved changes. An empty `businessTypes`
 * makes the tab load the list first.
 */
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
  // The bodies of all settings requests so far, in order. An empty list means that nothing was
  // sent.
  return { ...test, saved: () => test.sentTo('POST /user/settings').map(({ body }) => body) };
}
const fill = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const isChosen = (name: string) =>
  screen.getByRole('radio', { name }).getAttribute('aria-checked') === 'true';

it('saves only edited fields, and keeps the rest of the address', async () => {
  const { saved } = open();
  // The address is sent as a whole, so one changed part has to bring the others along.
  fill('Country', 'DE');
  // An emptied address counts as no change: no question is asked, and the old address returns to
  // the field.
  fill('Email', '');
  // A specialty belongs to its type, so choosing another type resets "wine" to null.
  await press('Hotel', 'radio');
  await press('Save');
  // Saving goes on after the click, with a refresh of the user at its end. The pause lets both
  // finish before the checks.
  await rest(50);
  expect(saved()).toEqual([
    {
      company_address: { street_house: 'Pier 1', country: 'DE', city: 'Hamburg', lat: 53.5 },
      business_type: 'hotel',
      sub_business_type: null,
    },
  ]);
  expect(screen.getByLabelText<HTMLInputElement>('Email').value).toBe('old@x.test');
});

it('has unsaved work until the form is saved', async () => {
  open();
  expect(hasUnsavedWork()).toBe(false);
  await press('Hotel', 'radio');
  expect(hasUnsavedWork()).toBe(true);
  fill('Country', 'DE');
  await press('Save');
  await rest(50);
  expect(hasUnsavedWork()).toBe(false);
});

// Spaces alone mean that there is no name, so null is sent instead of the typed text.
it('clears a brand name that contains only spaces', async () => {
  const { saved } = open({}, { role: 'brand-admin', brandName: 'Velmira' });
  fill('Brand name', '  ');
  await press('Save');
  await rest(50);
  expect(saved()).toMatchObject([{ brandName: null }]);
  expect(hasUnsavedWork()).toBe(false);
});

it('keeps an unsaved business type until the saved one changes', async () => {
  const { store } = open();
  await press('Hotel', 'radio');
  // This gives the form a new user object, but with the same type and specialty. The choice must
  // depend on those values, not on the identity of the object.
  act(() => void store.dispatch(patchUser({ timezone: 'Europe/Paris' })));
  expect(isChosen('Hotel')).toBe(true);
  // Now the stored choice itself differs, and it replaces the unsaved one.
  act(() => void store.dispatch(patchUser({ sub_business_type: null })));
  expect(isChosen('Bar')).toBe(true);
});

it('offers a retry if the business types fail to load', async () => {
  // Read anew at each request, so that the retry gets the list after the first attempt has failed.
  let answer: unknown = refuse(500);
  open({ 'GET /enums/businessTypesv2': () => answer }, {}, []);
  await screen.findByText('Something went wrong. Please try again.');
  answer = TYPES;
  await press('Try again');
  expect(isChosen('Bar')).toBe(true);
});

it('does not save the old values of fields that another computer has changed', async () => {
  const { store, saved } = open();
  const address = { ...USER.company_address, zip_city: '20459' };
  fill('First name', 'Augusta');
  // Stands for changes that arrive from elsewhere while the user is typing. The untouched last
  // name and address take the new values and so don't count as edits. The edited first name keeps
  // "Augusta", although its stored value has changed as well.
  act(
    () => void store.dispatch(patchUser({ first_name: 'A.', last_name: 'King', company_address: address })),
  );
  await press('Save');
  await rest(50);
  expect(saved()).toEqual([{ first_name: 'Augusta' }]);
});

// Fields without a stored value show up empty in the form. That must not count as a change, or the
// save would send empty values along with the first name.
it('sends no empty values for fields that the record lacks', async () => {
  const unknown = { company_name: undefined, company_address: undefined, business_type: undefined };
  const { saved } = open({}, { ...unknown, sub_business_type: undefined, role: 'brand-admin' });
  fill('First name', 'Augusta');
  await press('Save');
  await rest(50);
  expect(saved()).toEqual([{ first_name: 'Augusta' }]);
});

// "bar" offers just "wine", so the choice holds null for "gone" and the chip "Other" is pressed.
// The user has edited nothing, hence no unsaved work, but the next save still brings the record in
// line.
it('saves null for a specialty that is no longer offered, but has no unsaved work', async () => {
  const { saved } = open({}, { sub_business_type: 'gone' });
  expect(screen.getByRole('button', { name: 'Other' }).getAttribute('aria-pressed')).toBe('true');
  expect(hasUnsavedWork()).toBe(false);
  await press('Save');
  await rest(50);
  expect(saved()).toEqual([{ sub_business_type: null }]);
});

it('asks before it changes the e-mail address, and saves the other fields even if that fails', async () => {
  const { saved, sentTo } = open({ 'POST /user/update-email': refuse(400) });
  // Replaces the toast by a stub that counts its calls.
  const error = vi.spyOn(toasts, 'showGeneralError').mockReturnValue();
  fill('First name', 'Augusta');
  fill('Email', 'new@x.test');
  await press('Save');
  await rest(50);
  await press('Cancel');
  await rest(50);
  // Cancelling holds back the whole save, including the first name, which needs no confirmation.
  expect(saved()).toEqual([]);

  await press('Save');
  await rest(50);
  await press('Yes, update');
  await rest(50);
  // The settings go out before the e-mail address, so the refused address doesn't stop them.
  expect(saved()).toHaveLength(1);
  expect(sentTo('POST /user/update-email').map(({ body }) => body)).toEqual([{ email: 'new@x.test' }]);
  expect(error).toHaveBeenCalledOnce();
  // The user is loaded again after an error, too, because part of the save went through.
  expect(sentTo('GET /user/me')).not.toEqual([]);
  // The refused address stays in the field as an unsaved edit, so the user can correct it or try
  // again.
  expect(screen.getByLabelText<HTMLInputElement>('Email').value).toBe('new@x.test');
});
