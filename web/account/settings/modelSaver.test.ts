/*
 * Tests the saver against a fake service whose answers the test gives by hand, so it can make
 * choices while a request is pending. The two lists of sent and refused models show what the saver
 * did. The last test checks how unknown combinations of names are read.
 */
import { expect, it } from 'vitest';
import { findOrganizationalModel, type OrganizationalModel } from './organizationalModels';
import { makeModelSaver } from './modelSaver';

function start() {
  const sent: OrganizationalModel[] = [];
  const refused: OrganizationalModel[] = [];
  // Replaced with each request, so `end` settles the latest one.
  let answer = { accept: () => {}, refuse: () => {} };
  const saver = makeModelSaver('locations-zones', {
    send(model) {
      sent.push(model);
      return new Promise<void>(
        (accept, refuse) => (answer = { accept, refuse: () => refuse(new Error('No')) }),
      );
    },
    onRefused: accepted => refused.push(accepted),
  });
  const end = async (kind: 'accept' | 'refuse') => {
    answer[kind]();
    // The timer fires after all waiting promise callbacks, so by then the saver has handled the
    // answer and started its next request, if any.
    await new Promise(done => setTimeout(done));
  };
  return { saver, sent, refused, end };
}

it('sends nothing for an undone choice, and only the latest one after a pending request', async () => {
  const { saver, sent, end } = start();
  saver.choose('teams-users');
  saver.choose('locations-zones');
  // The wanted model is again the accepted one, so the loop in `save` never starts.
  await saver.save();
  expect(sent).toEqual([]);

  saver.choose('teams-users');
  void saver.save();
  saver.choose('locations-zones');
  saver.choose('users-devices');
  // The service now has "teams-users" and the user wants "users-devices". The "locations-zones"
  // chosen in between is skipped.
  await end('accept');
  expect(sent).toEqual(['teams-users', 'users-devices']);
});

it('goes back to the saved choice only if the latest one is refused', async () => {
  const { saver, sent, refused, end } = start();
  saver.choose('teams-users');
  void saver.save();
  saver.choose('users-devices');
  // A newer choice is waiting, so this refusal is not reported and "users-devices" is sent next.
  // Only when that is refused too does the saver report "locations-zones", the last accepted
  // model.
  await end('refuse');
  expect([sent, refused]).toEqual([['teams-users', 'users-devices'], []]);
  await end('refuse');
  expect(refused).toEqual(['locations-zones']);
});

it('reads other combinations of names as locations and zones', () =>
  expect(findOrganizationalModel({ zone: 'user', location: 'location' })).toBe('locations-zones'));
