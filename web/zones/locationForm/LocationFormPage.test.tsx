// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { Route, Routes } from 'react-router';
import { expect, it, onTestFinished, vi } from 'vitest';
import { AppConfig } from '../../core/config';
import { fetchMyLibrary } from '../../core/library/libraryOperations';
import { pageHistory } from '../../core/pages/pageHistory';
import { hasUnsavedWork } from '../../core/pages/unsavedWork';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { draw, press, rest } from '../zoneTesting';
import { LocationFormPage } from './LocationFormPage';

/**
 * Draws the page under both of its routes, with a brand admin signed in and a fake service behind
 * it. `answers` is spread last, so a test can replace a default answer.
 */
function open(path: string, answers: Answers = {}) {
  return draw(
    <Routes>
      <Route path="/locations/new" element={<LocationFormPage />} />
      <Route path="/locations/:locationId/edit" element={<LocationFormPage />} />
    </Routes>,
    {
      path,
      answers: {
        'GET /zones': [],
        'GET /locations': [],
        'GET /stations': ['S1', 'S2'].map(id => ({ id, name: id })),
        'GET /playlists': [],
        'GET /calendars': [],
        'PATCH /zones/:id': {},
        ...answers,
      },
      state: { auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } } },
    },
  );
}

/**
 * Finds the field by its visible label, so a renamed label breaks the tests that fill it in.
 */
const fill = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });

/**
 * Fills in just the fields that a new location requires. The description and the address stay
 * empty.
 */
function fillNew() {
  fill('Name', 'Quayside');
  fill('Email', 'quay@x.test');
  fill('Password', 'a secret');
  fill('Confirm password', 'a secret');
}

// `held` is what the store knows before saving, `listed` what the service returns during the save.
// Both cases must end with S1 and S2: the first through the fallback to the store, the second
// through the fresh list.
it.each([
  {
    library: 'in the store, if the service returns an empty list',
    held: ['S1', 'S2'],
    listed: [],
  },
  { library: 'with a station that was created in another window', held: ['S1'], listed: ['S1', 'S2'] },
])('creates a location whose zones may play the library $library', async ({ held, listed }) => {
  const zones = [
    { _id: 'z1', id: 'z1' },
    { _id: 'z2', id: 'z2' },
  ];
  // The answer below is a function, so it reads this variable at each request. That lets the list
  // change between the first load and the save.
  let stations = held;
  const { store, sentTo, place } = open('/locations/new', {
    'GET /stations': () => stations.map(_id => ({ _id })),
    'POST /locations': { _id: 'l9', zones },
  });
  // Puts `held` into the store. It has to finish before `stations` changes.
  await act(() => store.dispatch(fetchMyLibrary()));
  stations = listed;
  fillNew();
  await press('Save');
  await rest(50);
  // The untouched description is left out, the address is an empty object, and the confirmed
  // password isn't sent.
  expect(sentTo('POST /locations').map(({ body }) => body)).toEqual([
    {
      location_name: 'Quayside',
      company_address: {},
      email: 'quay@x.test',
      password: 'a secret',
      accept_receive_info: true,
      accept_tos: true,
      first_name: 'Quayside',
      last_name: 'Quayside',
    },
  ]);
  // Playlists and schedules are empty both in the answer and in the store, so the fallback leaves
  // them empty.
  const lists = { authorizedStations: ['S1', 'S2'], authorizedPlaylists: [], authorizedSchedules: [] };
  expect(sentTo('PATCH /zones/:id').map(({ path, body }) => [path, body])).toEqual([
    ['/zones/z1', lists],
    ['/zones/z2', lists],
  ]);
  expect(place()).toBe('/locations');
});

// An emptied field holds '' and an untouched one undefined. Both must count as no edit.
it('has unsaved work only while a field is filled in', () => {
  open('/locations/new');
  fill('Name', 'Quayside');
  expect(hasUnsavedWork()).toBe(true);
  fill('Name', '');
  expect(hasUnsavedWork()).toBe(false);
});

// An answer without a message leads to the page's own text; otherwise the message of the service
// is shown as it is.
it.each([
  { answer: {}, reason: 'Failed to create location. Please try again.' },
  { answer: { message: 'This address is taken' }, reason: 'This address is taken' },
])('after "$reason", keeps the typed text and does not log the password', async ({ answer, reason }) => {
  // Keeps the expected error out of the test output and records what is logged, for the last
  // check.
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const showError = vi.spyOn(toasts, 'showErrorToast').mockReturnValue();
  const { place } = open('/locations/new', { 'POST /locations': refuse(409, answer) });
  fillNew();
  await press('Save');
  await rest(50);
  expect(showError).toHaveBeenCalledWith(reason);
  expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('Quayside');
  expect(place()).toBe('/locations/new');
  // Searches the serialized arguments, so a password nested in a logged plain object would be
  // found, too.
  expect(JSON.stringify(log.mock.calls)).not.toContain('a secret');
});

it('does not navigate if the user has already opened another page', async () => {
  // Holds the `resolve` of the pending request, so the test decides when the service answers. It
  // does nothing until the request has been made.
  let answer = (_created: object) => {};
  const { place, sentTo } = open('/locations/new', {
    'POST /locations': () => new Promise<object>(resolve => (answer = resolve)),
  });
  fillNew();
  await press('Save');
  // The library is fetched before the location is created, so the POST may not be out yet when the
  // click returns. Answering earlier would call the empty function.
  await vi.waitFor(() => expect(sentTo('POST /locations')).toHaveLength(1));
  // Leaves the form while the save is pending. The late answer must not pull the user back to the
  // list.
  act(() => pageHistory.push('/search'));
  answer({ _id: 'l9' });
  await rest(50);
  expect(place()).toBe('/search');
});

/**
 * A null country, a missing code and a longitude served as text: none of these may count as a
 * change when the form is saved.
 */
const harbour = {
  _id: 'l1',
  location_name: 'Harbour',
  description: 'By the water',
  company_address: { street_house: 'Pier 1', city: 'Hamburg', country: null, lat: 53.5, lng: '9.9' },
};

// In the third case the whole address is sent because part of it changed: the emptied city goes as
// '', the null country is left out, and the longitude stays the text '9.9'. Without any edit there
// is no request, but the page still returns to the list.
it.each([
  { typed: { Name: 'Old Harbour' }, sent: [{ location_name: 'Old Harbour' }] },
  { typed: { Description: '' }, sent: [{ description: '' }] },
  {
    typed: { Address: 'Pier 2', City: '' },
    sent: [{ company_address: { street_house: 'Pier 2', city: '', lat: 53.5, lng: '9.9' } }],
  },
  { typed: {}, sent: [] },
])('saves only the changed fields of a location: $typed', async ({ typed, sent }) => {
  const { sentTo, place } = open('/locations/l1/edit', {
    'GET /locations/l1': harbour,
    'PATCH /locations/l1': {},
  });
  await rest(10);
  expect(screen.queryByLabelText('Password')).toBeNull();
  for (const [label, value] of Object.entries(typed)) fill(label, value);
  await press('Save');
  await rest(50);
  expect(sentTo('PATCH /locations/l1').map(({ body }) => body)).toEqual(sent);
  expect(place()).toBe('/locations');
});

// The PATCH is refused on purpose: the page then stays open, and the same form can be saved a
// second time.
it('fills in a suggested address with its coordinates, and accepts a typed one', async () => {
  Object.assign(AppConfig, { ADDRESS_LOOKUP_URL: 'http://geo.test/addresses' });
  onTestFinished(() => void Object.assign(AppConfig, { ADDRESS_LOOKUP_URL: '' }));
  const find = (street: string) => ({
    features: [{ geometry: { coordinates: [11.5, 48.1] }, properties: { street, city: 'München' } }],
  });
  // Keeps the answer for 'T' back until the one for 'Tal' has arrived, to show that an outdated
  // answer doesn't replace newer suggestions.
  let answerLate = () => {};
  const { sentTo } = open('/locations/l1/edit', {
    'GET /locations/l1': harbour,
    'PATCH /locations/l1': refuse(500),
    'GET /addresses': ({ query }) => {
      if (query.get('q') === 'Tal') return find('Tal');
      return new Promise<object>(answer => (answerLate = () => answer(find('Late'))));
    },
  });
  await rest(10);
  fill('Address', 'T');
  // Longer than the 300 ms debounce, so 'T' is requested. 'Ta' is replaced at once and never is.
  await rest(320);
  fill('Address', 'Ta');
  fill('Address', 'Tal');
  await rest(320);
  answerLate();
  await rest(10);
  expect(sentTo('GET /addresses').map(({ query }) => query.get('q'))).toEqual(['T', 'Tal']);
  // Tab must not pick a suggestion, so the city is still the old one afterwards.
  fireEvent.keyDown(screen.getByLabelText('Address'), { key: 'Tab', keyCode: 9 });
  expect(screen.getByLabelText('City')).toHaveProperty('value', 'Hamburg');
  fireEvent.click(screen.getByTitle('Tal, München'));
  await press('Save');
  await rest(50);
  fill('Address', 'Tal 3, yard');
  await press('Save');
  await rest(50);
  // The service gives the longitude first: [11.5, 48.1] becomes lat 48.1 and lng 11.5. Typing
  // another street afterwards keeps the city and these coordinates.
  const place = { city: 'München', lat: 48.1, lng: 11.5 };
  expect(sentTo('PATCH /locations/l1').map(({ body }) => body)).toEqual([
    { company_address: { street_house: 'Tal', ...place } },
    { company_address: { street_house: 'Tal 3, yard', ...place } },
  ]);
});
