import { createSlice, isAnyOf } from '@reduxjs/toolkit';
import { followLoad } from '../followLoad';
import type { GuideStepId, OnboardingGuideState } from './guideTypes';
import {
  dismissOnboardingGuide,
  dismissOnboardingGuideStep,
  fetchOnboardingGuide,
  restoreOnboardingGuide,
  restoreOnboardingGuideStep,
} from './onboardingGuideOperations';

const initialState: OnboardingGuideState = {
  guide: null,
  ownerUserId: null,
  fetching: false,
  loaded: false,
  error: false,
  loads: {},
};

function markGuide({ guide }: OnboardingGuideState, dismissed: boolean) {
  if (guide) guide.dismissed = dismissed;
}

function markStep({ guide }: OnboardingGuideState, id: GuideStepId, dismissed: boolean) {
  const step = guide?.steps.find(known => known.id === id);
  if (step) step.dismissed = dismissed;
}

export const onboardingGuideSlice = createSlice({
  name: 'onboardingGuide',
  initialState,
  reducers: { resetOnboardingGuide: () => initialState },
  // Edits show at once and are taken back when the service refuses. An aborted one belongs to a
  // session that is over.
  extraReducers(builder) {
    followLoad(builder, fetchOnboardingGuide, 'guide', {
      flag: 'fetching',
      answered: (state, { payload }) => void Object.assign(state, payload, { loaded: true, error: false }),
      failed(state) {
        state.error = !state.guide;
      },
    });
    builder
      .addCase(dismissOnboardingGuide.pending, state => markGuide(state, true))
      .addCase(dismissOnboardingGuide.rejected, (state, { meta }) => {
        if (!meta.aborted) markGuide(state, false);
      })
      .addCase(restoreOnboardingGuide.pending, state => markGuide(state, false))
      .addCase(restoreOnboardingGuide.rejected, (state, { meta }) => {
        if (!meta.aborted) markGuide(state, true);
      })
      .addCase(dismissOnboardingGuideStep.pending, (state, { meta }) => markStep(state, meta.arg, true))
      .addCase(dismissOnboardingGuideStep.rejected, (state, { meta }) => {
        if (!meta.aborted) markStep(state, meta.arg, false);
      })
      .addCase(restoreOnboardingGuideStep.pending, (state, { meta }) => markStep(state, meta.arg, false))
      .addCase(restoreOnboardingGuideStep.rejected, (state, { meta }) => {
        if (!meta.aborted) markStep(state, meta.arg, true);
      })
      .addMatcher(
        isAnyOf(
          dismissOnboardingGuide.fulfilled,
          restoreOnboardingGuide.fulfilled,
          dismissOnboardingGuideStep.fulfilled,
          restoreOnboardingGuideStep.fulfilled,
        ),
        (state, { payload }) => {
          state.guide = payload;
        },
      );
  },
});

export const onboardingGuideActions = onboardingGuideSlice.actions;
