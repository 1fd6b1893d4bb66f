// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useLocation } from 'react-router';
import { expect, it } from 'vitest';
import { refuse, type FakeRequest } from '../../core/store/testStore';
import { draw, press } from '../../zones/zoneTesting';
import { PermissionsPage } from './PermissionsPage';

/**
 * Makes the query string of the router readable in the document, so that a test can check how the
 * page changes the URL.
 */
const Query = () => <output data-testid="query">{useLocation().search}</output>;

/**
 * Draws the page for a brand admin against a fake server that remembers one list of permissions.
 * The user in the store starts with 'track:search', which differs from the lists that the tests
 * let the server answer, so a test can tell stored permissions from loaded ones.
 */
function open(first: string[] | Response | Promise<string[]>, path = '/permissions') {
  // Also holds a `Response` or a pending promise, for the tests of failures and of waiting.
  let held = first;
  const test = draw(
    <>
      <PermissionsPage />
      <Query />
    </>,
    {
      path,
      state: {
        auth: {
          user: {
            _id: 'anna',
            email: '',
            role: 'brand-admin',
            isBrandAdmin: true,
            permissions: ['track:search'],
          },
        },
      },
      answers: {
        'GET /locations/permissions': () => held,
        'GET /enums/genreV2': [{ name: 'pop' }],
        'PUT /locations/permissions/replace': ({ body }: FakeRequest) => {
          // The request carries the whole list and not a change, so the last one sent decides what
          // the server holds.
          held = (body as { permissions: string[] }).permissions;
          return {};
        },
      },
    },
  );
  // A function, because `held` is reassigned by later requests; the plain value would stay the
  // first answer.
  return { ...test, held: () => held };
}

/**
 * The type argument gives access to `disabled`, which a plain `HTMLElement` doesn't have.
 */
const findSwitch = (name: RegExp) => screen.getByRole<HTMLButtonElement>('switch', { name });

it('grants and revokes permissions that belong together', async () => {
  const { held } = open(['crossfade:reproduce', 'crossfade:edit']);
  // The switches become usable only after loading, and a click on a disabled button would have no
  // effect.
  await waitFor(() => expect(findSwitch(/own station/).disabled).toBe(false));
  // Two quick clicks, without waiting for the first response.
  await act(async () => {
    fireEvent.click(findSwitch(/own station/));
    fireEvent.click(findSwitch(/Reproduce your central/));
  });
  // The first click adds the three station permissions, the second removes both crossfade
  // permissions. If the second request were based on the list from before the first click, the
  // station permissions would be missing here.
  await waitFor(() => expect(held()).toEqual(['station:create', 'station:edit', 'station:delete']));
  // This switch needs 'crossfade:reproduce', which has just been revoked.
  expect(findSwitch(/override this central crossfade/).disabled).toBe(true);
  await act(async () => void fireEvent.click(findSwitch(/own station/)));
  await waitFor(() => expect(held()).toEqual([]));
});

it('shows the genres only when the permissions are loaded', async () => {
  // The executor of a promise runs synchronously, so the real resolver has replaced this
  // placeholder before `open` is even called.
  let answer = () => {};
  open(new Promise(resolve => (answer = () => resolve(['genre:pop']))));
  await waitFor(() => expect(document.querySelector('.skeleton')).toBeTruthy());
  expect(screen.queryByRole('button', { name: 'Pop' })).toBeNull();
  await act(async () => answer());
  expect((await screen.findByRole('button', { name: 'Pop' })).getAttribute('aria-pressed')).toBe('true');
});

it('does not show "add new zones" as allowed with zone:edit alone', async () => {
  const { held } = open(['zone:edit']);
  await waitFor(() => expect(findSwitch(/add new zones/).disabled).toBe(false));
  expect(findSwitch(/add new zones/).getAttribute('aria-checked')).toBe('false');
  await act(async () => void fireEvent.click(findSwitch(/add new zones/)));
  // The switch grants 'zone:create' and 'zone:edit', but the one already held must not appear
  // twice.
  await waitFor(() => expect(held()).toEqual(['zone:edit', 'zone:create']));
});

// A 204 counts as a failure as well, since it brings no list. Only the 403 offers no retry.
it.each([
  { status: 403, offersRetry: false },
  { status: 500, offersRetry: true },
  { status: 204, offersRetry: true },
])('disables all switches after a $status response', async ({ status, offersRetry }) => {
  const { sentTo } = open(status === 204 ? new Response(null, { status }) : refuse(status));
  // The switch is on although loading failed, because 'track:search' comes from the user in the
  // store.
  await waitFor(() => expect(findSwitch(/search for new tracks/).getAttribute('aria-checked')).toBe('true'));
  for (const each of screen.getAllByRole<HTMLButtonElement>('switch')) expect(each.disabled).toBe(true);
  await waitFor(() => expect(screen.queryByText('Try again') !== null).toBe(offersRetry));
  // Saving replaces the whole list, so nothing may be written while the stored list is unknown.
  expect(sentTo('PUT /locations/permissions/replace')).toHaveLength(0);
});

it('writes the section into the URL, and removes an unknown one', async () => {
  open([], '/permissions?tab=unknown');
  const query = () => screen.getByTestId('query').textContent;
  await waitFor(() => expect(query()).toBe(''));
  await press('Crossfade', 'tab');
  expect(query()).toBe('?tab=crossfade');
  // Languages is the first section and thus the default, so selecting it removes the parameter
  // instead of writing it.
  await press('Languages', 'tab');
  expect(query()).toBe('');
});
