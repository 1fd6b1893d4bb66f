// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { Route, Routes } from 'react-router';
import { expect, it } from 'vitest';
import { pageHistory } from '../../core/pageHistory';
import { draw, press, rest } from '../zoneTesting';
import { useAddZone } from './useAddZone';

function AddButton({ to }: { to: string }) {
  const { askWithLevel } = useAddZone(to);
  return (
    <button type="button" onClick={() => askWithLevel()}>
      {to}
    </button>
  );
}

it.each([
  { who: 'presses twice', page: '/', questions: 1 },
  { who: 'leaves the page', page: '/elsewhere', questions: 0 },
])('asks whoever $who meanwhile $questions times', async ({ page, questions }) => {
  let answer = (_level: object) => {};
  const level = new Promise<object>(resolve => (answer = resolve));
  const list = ['Harbour', 'Old Town'].map(name => <AddButton key={name} to={name} />);
  draw(
    <Routes>
      <Route path="/" element={list} />
      <Route path="*" />
    </Routes>,
    {
      answers: { 'GET /billing/subscription-level': () => level },
      state: { auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } } },
    },
  );
  await press('Harbour');
  await press('Old Town');
  act(() => pageHistory.replace(page));
  answer({ level: 'brand-admin' });
  await rest(10);
  expect(screen.queryAllByRole('dialog')).toHaveLength(questions);
});
