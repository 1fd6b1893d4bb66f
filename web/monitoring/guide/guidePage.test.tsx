// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import type { GuideStep } from '../../core/guide/guideTypes';
import { draw } from '../../library/rows/rowTesting';
import { reportPlay } from '../../playback/reports/reportOperations';
import { startTexts } from '../../texts/language';
import { GuidePage } from './GuidePage';

startTexts();

it('marks the first music as done when the play was reported', async () => {
  // The fake route returns this same object on each request, so changing it later changes the next
  // answer.
  const step: GuideStep = { id: 'play_music', completed: false, dismissed: false };
  const { store } = draw(
    <GuidePage container={{ current: null }} />,
    {},
    { 'GET /onboarding-guide': () => ({ dismissed: false, steps: [step] }) },
  );
  // Matches the toggle of a done card, whose accessible name joins the step title and the state
  // text.
  const isDone = () => screen.queryByRole('button', { name: /Play your first music.*Completed/ }) !== null;
  await screen.findByRole('button', { name: 'Play now' });
  expect(isDone()).toBe(false);

  step.completed = true;
  // Stands for a reported play without playing music; the page then has to fetch the guide by
  // itself.
  act(() => void store.dispatch(reportPlay.fulfilled(undefined, '', undefined)));
  await expect.poll(isDone).toBe(true);
});
