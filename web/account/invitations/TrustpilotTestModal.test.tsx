// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { draw, press } from '../../zones/zoneTesting';
import { TrustpilotTestModal } from './TrustpilotTestModal';

it('sends invitations to the platform, and does not log the address', async () => {
  const log = vi.spyOn(console, 'info').mockReturnValue();
  const tp = vi.fn();
  const user = { id: 'u1', email: 'a@x.test', role: 'location' as const };
  draw(<TrustpilotTestModal />, { state: { auth: { user } } });
  await press('⭐');
  // `tp` isn't on the window yet, so this attempt has to end in the error text.
  await press(/Schedule Created/);
  expect(screen.getByText(/tp\(\) is not available/)).toBeTruthy();

  // `tp` is looked up at each send, so it can be added after the component was drawn.
  vi.stubGlobal('tp', tp);
  await press(/First AI Station/);
  // The user has no first or last name, which is why the name falls back to "Tester".
  const invitation = { recipientEmail: 'a@x.test', recipientName: 'Tester', tags: ['ai_station'] };
  expect(tp).toHaveBeenCalledWith('createInvitation', expect.objectContaining(invitation));
  expect(JSON.stringify(log.mock.calls)).not.toContain('a@x.test');
  const commands: { send: (email: string) => void } = Reflect.get(window, '__testTrustpilot');
  // No trigger is given, so the command uses its default, `schedule_created`.
  act(() => commands.send('b@x.test'));
  expect(tp.mock.lastCall?.[1]).toMatchObject({ recipientEmail: 'b@x.test', tags: ['schedule_created'] });
});
