import { createSelector } from '@reduxjs/toolkit';
import type { RootState } from '../rootState';
import { GUIDE_STEP_IDS, type GuideStep } from './guideTypes';

export const selectOnboardingGuide = ({ onboardingGuide }: RootState) => onboardingGuide.guide;

export const selectOnboardingGuideStatus = createSelector(
  [
    ({ onboardingGuide }: RootState) => onboardingGuide.loaded,
    ({ onboardingGuide }: RootState) => onboardingGuide.error,
  ],
  (loaded, error) => ({ loaded, error }),
);

export const selectIsOnboardingGuideDismissed = (state: RootState) =>
  Boolean(selectOnboardingGuide(state)?.dismissed);

export const selectKnownOnboardingGuideSteps = createSelector(
  [selectOnboardingGuide, ({ auth }: RootState) => auth.user?.role === 'brand-admin'],
  (guide, isBrandAdmin): GuideStep[] =>
    GUIDE_STEP_IDS.filter(id => id !== 'explicit_configured' || isBrandAdmin).flatMap(
      id => guide?.steps.find(step => step.id === id) ?? [],
    ),
);

export const selectVisibleOnboardingGuideSteps = createSelector([selectKnownOnboardingGuideSteps], steps =>
  steps.filter(({ dismissed }) => !dismissed),
);

export const selectDismissedOnboardingGuideSteps = createSelector([selectKnownOnboardingGuideSteps], steps =>
  steps.filter(({ dismissed }) => dismissed),
);

export const selectOnboardingGuideProgress = createSelector([selectVisibleOnboardingGuideSteps], steps => ({
  completed: steps.filter(({ completed }) => completed).length,
  total: steps.length,
}));

export const selectNextOnboardingGuideStep = (state: RootState) =>
  selectVisibleOnboardingGuideSteps(state).find(({ completed }) => !completed) ?? null;

export const selectShouldShowOnboardingGuide = (state: RootState) =>
  !selectIsOnboardingGuideDismissed(state) && selectNextOnboardingGuideStep(state) !== null;
