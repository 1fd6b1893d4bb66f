import { createSelector } from '@reduxjs/toolkit';
import type { RootState } from '../store/rootState';
import { GUIDE_STEP_IDS, type GuideMark, type GuideStep, type OnboardingGuide } from './guideTypes';

const applyMark = (guide: OnboardingGuide, { step: id, dismissed }: GuideMark): OnboardingGuide =>
  id
    ? { ...guide, steps: guide.steps.map(step => (step.id === id ? { ...step, dismissed } : step)) }
    : { ...guide, dismissed };

/** The guide with all pending edits. */
export const selectOnboardingGuide = createSelector(
  [
    ({ onboardingGuide }: RootState) => onboardingGuide.guide,
    ({ onboardingGuide }: RootState) => onboardingGuide.marks,
  ],
  (guide, marks) => guide && marks.reduce(applyMark, guide),
);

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
