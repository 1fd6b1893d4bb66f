// @vitest-environment happy-dom
import { fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { draw, rest } from '../../zones/zoneTesting';
import { SubscriptionTab } from './SubscriptionTab';

it("reloads when the user comes back from the portal in the system's browser", async () => {
  // Both globals have to be set before drawing, because the tab checks for an outside portal in an
  // effect when it mounts.
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  vi.stubGlobal('IS_MAC', true);
  let due = 2;
  // A function rather than a fixed answer, so each request reads the current value of `due`.
  const subscriptions = () => ({
    brandAdminSubscriptions: [{ id: 's1', planId: 'meadow-eur', currency: 'eur', due_invoices_count: due }],
  });
  draw(<SubscriptionTab />, {
    answers: {
      'GET /billing/subscriptions': subscriptions,
      'GET /billing/seat-changes': [],
      'GET /billing/subscription-level': { level: 'brand-admin' },
    },
    state: { auth: { user: { id: 'u1', email: '', role: 'brand-admin' }, hasSuperAdminLoading: false } },
  });
  await rest(10);
  // The screen goes from 2 unpaid invoices to 1 and then to 0. The second round shows that the
  // focus listener still works after a reload.
  for (const left of [1, 0]) {
    expect(screen.queryByText(new RegExp(`Unpaid invoices: ${due}`))).toBeTruthy();
    due = left;
    fireEvent.focus(window);
    await rest(10);
  }
  expect(screen.queryByText(/Unpaid invoices/)).toBeNull();
  vi.unstubAllGlobals();
});
