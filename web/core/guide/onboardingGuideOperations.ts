import { selectUserId } from '../auth/authSelectors';
import { createAppAsyncThunk } from '../createAppAsyncThunk';
import type { GuideStepId } from './guideTypes';
import { onboardingGuideApi } from './onboardingGuideApi';

export const fetchOnboardingGuide = createAppAsyncThunk(
  'onboardingGuide/fetch',
  async (_: { force?: boolean } | undefined, { getState }) => {
    const ownerUserId = selectUserId(getState());
    return { guide: await onboardingGuideApi.getGuide(), ownerUserId };
  },
  {
    condition: (options, { getState }) => {
      const { loads, loaded } = getState().onboardingGuide;
      if (!selectUserId(getState()) || loads.guide?.awaited) return false;
      return options?.force || !loaded;
    },
  },
);

export const dismissOnboardingGuide = createAppAsyncThunk('onboardingGuide/dismiss', () =>
  onboardingGuideApi.dismissGuide(),
);
export const restoreOnboardingGuide = createAppAsyncThunk('onboardingGuide/restore', () =>
  onboardingGuideApi.restoreGuide(),
);
export const dismissOnboardingGuideStep = createAppAsyncThunk(
  'onboardingGuide/dismissStep',
  (id: GuideStepId) => onboardingGuideApi.dismissStep(id),
);
export const restoreOnboardingGuideStep = createAppAsyncThunk(
  'onboardingGuide/restoreStep',
  (id: GuideStepId) => onboardingGuideApi.restoreStep(id),
);
