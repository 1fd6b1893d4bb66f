// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import type { Alert } from '../../core/alerts/alertTypes';
import { refuse } from '../../core/store/testStore';
import { draw, press, rest } from '../../zones/zoneTesting';
import { toAlertFields } from './alertRules';
import { AlertsPage } from './AlertsPage';

/**
 * Has to begin with the configured `SLACK_HOOKS_URL`, or the form would refuse it.
 */
const HOOK = 'https://hooks.slack.com/services/A/B/c';

/**
 * Builds a complete alert, by e-mail on Mondays; `more` overrides single fields.
 */
const alert = (id: string, more: Partial<Alert>): Alert => ({
  id,
  type: 'stop-playing-zones',
  channels: ['email'],
  daysOfWeek: [1],
  slackHooks: [],
  ...more,
});

it('lists the days of an alert, or "Every day"', async () => {
  const alerts = [
    alert('a', { daysOfWeek: [0, 6] }),
    alert('b', { daysOfWeek: [1, 2, 3, 4, 5, 6, 0], slackHooks: [HOOK] }),
  ];
  draw(<AlertsPage />, { answers: { 'GET /alerts': alerts } });
  await screen.findByText('Every day');
  // The first row is the table header.
  const rows = screen.getAllByRole('row').slice(1);
  // `textContent` joins the cells without spaces: number, type, channels, days and count of
  // webhooks. The final "0" in "Sun, Sat0" is therefore the count, not part of the day.
  expect(rows.map(row => row.textContent)).toEqual([
    '1Stop Playing zonesEMAILSun, Sat0',
    '2Stop Playing zonesEMAILEvery day1',
  ]);
});

it('offers a retry if the alerts fail to load', async () => {
  // The answer is read anew at each request, so the assignment below makes the retry succeed.
  let answer: unknown = refuse(500);
  draw(<AlertsPage />, { answers: { 'GET /alerts': () => answer } });
  await screen.findByText('Something went wrong. Please try again.');
  expect(screen.queryByText('No alerts configured yet')).toBeNull();
  answer = [];
  await press('Try again');
  await screen.findByText('No alerts configured yet');
});

it('accepts only Slack webhooks, one per line', async () => {
  const { sentTo } = draw(<AlertsPage />, {
    answers: {
      'GET /alerts': [alert('a', { channels: ['slack'], slackHooks: [HOOK] })],
      'PUT /alerts/a': refuse(500),
    },
  });
  await act(async () => fireEvent.click(await screen.findByRole('button', { name: /stop playing/i })));
  // Replaces the whole text and submits. The pause is there because antd validates asynchronously.
  const submit = async (text: string) => {
    fireEvent.change(screen.getByLabelText(/Slack Webhook URLs/), { target: { value: text } });
    await press('Update Alert');
    await rest(20);
  };
  await submit(' \n ');
  await screen.findByText('Please enter at least one Slack webhook URL');
  // One wrong line is enough to refuse the whole text, although the first line is valid.
  await submit(`${HOOK}\nhttps://example.com/`);
  await screen.findByText('Please enter valid Slack webhook URLs');
  // Neither of the two refused texts may have caused a request.
  expect(sentTo('PUT /alerts/a')).toHaveLength(0);

  // The service refuses this alert, so the form must keep the text.
  await submit(`\n ${HOOK} \n\n${HOOK}d`);
  // The text has four lines, of which two are blank. The blank ones are dropped and the spaces
  // around the first webhook are trimmed, which leaves two.
  expect(sentTo('PUT /alerts/a')[0]?.body).toMatchObject({ slackHooks: [HOOK, `${HOOK}d`] });
  expect(screen.getByLabelText(/Slack Webhook URLs/).textContent).toContain(`${HOOK}d`);
});

it('a late response does not close the form of another alert', async () => {
  let answer = () => {};
  // Keeps the response pending until the test calls `answer`. The promise runs its callback at
  // once, so `answer` is already replaced when the page is drawn.
  const saved = new Promise<Alert>(resolve => (answer = () => resolve(alert('a', {}))));
  draw(<AlertsPage />, {
    answers: {
      'GET /alerts': [alert('a', {})],
      'PUT /alerts/a': () => saved,
    },
  });
  await act(async () => fireEvent.click(await screen.findByRole('button', { name: /stop playing/i })));
  await press('Update Alert');
  await press('Cancel');
  await press('Create Alert');
  // The first save ends only now, when its form is gone and the form for a new alert is open. Its
  // success message must still appear, but calling `onClose` would clear `currentAlert` and so
  // close the new form.
  await act(async () => answer());
  await screen.findByText('Alert updated successfully');
  expect(screen.getByRole('dialog', { name: 'Create Alert' })).toBeTruthy();
});

it('removes the webhooks of an alert without Slack', () => {
  // Takes out the id, which `toAlertFields` doesn't return. The remaining `fields` have an empty
  // `slackHooks`, the expected result even though a webhook is passed in.
  const { id: _, ...fields } = alert('a', {});
  expect(toAlertFields({ ...fields, slackHooks: HOOK })).toEqual(fields);
});
