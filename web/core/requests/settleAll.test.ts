// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { setServiceUnreachable, trackRequest } from '../service/network';
import { startSession } from '../service/session';
import { settleAll } from './settleAll';

/** Only responds when `answer` is called. `waiting` contains the pending requests. */
function createService() {
  const waiting: (() => void)[] = [];
  return {
    waiting,
    async ask(item: string) {
      await trackRequest(new Promise(answer => waiting.push(() => answer(new Response()))));
      return item;
    },
    async answer() {
      waiting.shift()?.();
      await new Promise(resolve => setTimeout(resolve));
    },
  };
}

const items = (name: string) => Array.from({ length: 8 }, (_, at) => `${name}${at}`);

it('bulk requests leave connections free for other requests', async () => {
  const { waiting, ask, answer } = createService();
  const sent: string[] = [];
  const send = (item: string) => {
    sent.push(item);
    return ask(item);
  };
  const jobs = Promise.all([settleAll(items('a'), send), settleAll(items('b'), send)]);
  await vi.waitFor(() => expect(waiting).toHaveLength(4));
  await answer();
  expect(waiting).toHaveLength(4);

  // The user opens a page.
  for (let question = 0; question < 6; question++) void ask('page');
  for (let answers = 0; answers < 4; answers++) await answer();
  expect(waiting).toHaveLength(6 + 1);
  for (let answers = 0; answers < 6 + 1; answers++) await answer();
  expect(waiting).toHaveLength(4);
  expect(sent).toContain('b2');

  while (waiting.length > 0) await answer();
  const outcomes = await jobs;
  expect(outcomes.map(job => job.map(each => each.status === 'fulfilled' && each.value))).toEqual([
    items('a'),
    items('b'),
  ]);
});

it('waits until an outage is over', async () => {
  const sent: string[] = [];
  setServiceUnreachable(true);
  const job = settleAll(items('a'), async item => sent.push(item));
  await new Promise(resolve => setTimeout(resolve));
  expect(sent).toEqual([]);
  setServiceUnreachable(false);
  await job;
  expect(sent).toEqual(items('a'));
});

it('continues after a failure, but not after another user has signed in', async () => {
  startSession('a');
  const sent: number[] = [];
  const outcomes = await settleAll([...Array(500).keys()], async id => {
    sent.push(id);
    await Promise.resolve();
    if (id === 1) throw new Error('refused');
    if (id === 9) startSession('b');
  });
  expect(sent.length).toBeLessThan(20);
  expect(outcomes.slice(0, 3).map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
  expect(outcomes).toHaveLength(500);
  expect(outcomes.at(-1)?.status).toBe('rejected');
});
