import { selectUserId } from '../auth/authSelectors';
import { inOrder } from '../requests/inOrder';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { GuideStepId, OnboardingGuide } from './guideTypes';
import { onboardingGuideApi } from './onboardingGuideApi';

/**
 * Requests run one after another: each response contains the whole guide, and an older one must not replace a newer
 * one.
 */
const sendInOrder = (request: () => Promise<OnboardingGuide>) => inOrder('onboardingGuide', request);

export const fetchOnboardingGuide = createAppAsyncThunk(
  'onboardingGuide/fetch',
  async (_: { force?: boolean } | undefined, { getState }) => {
    const ownerUserId = selectUserId(getState());
    return { guide: await sendInOrder(onboardingGuideApi.getGuide), ownerUserId };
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
  sendInOrder(onboardingGuideApi.dismissGuide),
);
export const restoreOnboardingGuide = createAppAsyncThunk('onboardingGuide/restore', () =>
  sendInOrder(onboardingGuideApi.restoreGuide),
);
export const dismissOnboardingGuideStep = createAppAsyncThunk(
  'onboardingGuide/dismissStep',
  (id: GuideStepId) => sendInOrder(() => onboardingGuideApi.dismissStep(id)),
);
export const restoreOnboardingGuideStep = createAppAsyncThunk(
  'onboardingGuide/restoreStep',
  (id: GuideStepId) => sendInOrder(() => onboardingGuideApi.restoreStep(id)),
);
