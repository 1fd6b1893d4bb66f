import { createSlice, isAnyOf, isFulfilled, isPending, isRejected } from '@reduxjs/toolkit';
import { followLoad } from '../store/followLoad';
import type { OnboardingGuideState } from './guideTypes';
import {
  dismissOnboardingGuide,
  dismissOnboardingGuideStep,
  fetchOnboardingGuide,
  restoreOnboardingGuide,
  restoreOnboardingGuideStep,
} from './onboardingGuideOperations';

const initialState: OnboardingGuideState = {
  guide: null,
  marks: [],
  ownerUserId: null,
  fetching: false,
  loaded: false,
  error: false,
  loads: {},
};

const EDITS = [
  dismissOnboardingGuide,
  restoreOnboardingGuide,
  dismissOnboardingGuideStep,
  restoreOnboardingGuideStep,
] as const;

const isDismissal = isAnyOf(dismissOnboardingGuide.pending, dismissOnboardingGuideStep.pending);

export const onboardingGuideSlice = createSlice({
  name: 'onboardingGuide',
  initialState,
  reducers: { resetOnboardingGuide: () => initialState },
  extraReducers(builder) {
    followLoad(builder, fetchOnboardingGuide, 'guide', {
      flag: 'fetching',
      fulfilled: (state, { payload }) => void Object.assign(state, payload, { loaded: true, error: false }),
      rejected(state) {
        state.error = !state.guide;
      },
    });
    builder
      .addMatcher(isPending(...EDITS), (state, action) => {
        const { requestId, arg: step } = action.meta;
        state.marks.push({ requestId, step: step ?? undefined, dismissed: isDismissal(action) });
      })
      .addMatcher(isFulfilled(...EDITS), (state, { payload }) => {
        state.guide = payload;
      })
      // A mark shows an edit before the service has saved it. It is also removed if the edit fails, so that the guide
      // shows the service's state again.
      .addMatcher(isAnyOf(isFulfilled(...EDITS), isRejected(...EDITS)), (state, { meta }) => {
        state.marks = state.marks.filter(({ requestId }) => requestId !== meta.requestId);
      });
  },
});

export const onboardingGuideActions = onboardingGuideSlice.actions;
