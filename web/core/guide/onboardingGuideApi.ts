import { apiClient } from '../apiClient';
import { apiPath } from '../apiPath';
import type { GuideStepId, OnboardingGuide } from './guideTypes';

/** Every answer is the whole guide as it is now. */
export const onboardingGuideApi = {
  getGuide: () => apiClient.get<OnboardingGuide>('/onboarding-guide'),
  dismissGuide: () => apiClient.post<OnboardingGuide>('/onboarding-guide/dismiss'),
  restoreGuide: () => apiClient.delete<OnboardingGuide>('/onboarding-guide/dismiss'),
  dismissStep: (id: GuideStepId) =>
    apiClient.post<OnboardingGuide>(apiPath`/onboarding-guide/steps/${id}/dismiss`),
  restoreStep: (id: GuideStepId) =>
    apiClient.delete<OnboardingGuide>(apiPath`/onboarding-guide/steps/${id}/dismiss`),
};
