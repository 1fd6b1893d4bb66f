import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import type { GuideStepId, OnboardingGuide } from './guideTypes';

/** Every response contains the whole guide; `steps` may be missing. */
const readGuide = async (answer: Promise<Partial<OnboardingGuide> | undefined>): Promise<OnboardingGuide> => {
  const { dismissed = false, steps } = (await answer) ?? {};
  return { dismissed, steps: Array.isArray(steps) ? steps : [] };
};

export const onboardingGuideApi = {
  getGuide: () => readGuide(apiClient.get('/onboarding-guide')),
  dismissGuide: () => readGuide(apiClient.post('/onboarding-guide/dismiss')),
  restoreGuide: () => readGuide(apiClient.delete('/onboarding-guide/dismiss')),
  dismissStep: (id: GuideStepId) => readGuide(apiClient.post(apiPath`/onboarding-guide/steps/${id}/dismiss`)),
  restoreStep: (id: GuideStepId) =>
    readGuide(apiClient.delete(apiPath`/onboarding-guide/steps/${id}/dismiss`)),
};
