import type { Loads } from '../store/followLoad';

/** In display order. */
export const GUIDE_STEP_IDS = [
  'setup_complete',
  'play_music',
  'create_ai_station',
  'import_playlist',
  'create_playlist',
  'create_schedule',
  'explicit_configured',
  'get_app',
  'download_offline',
  'invite_colleague',
] as const;

export type GuideStepId = (typeof GUIDE_STEP_IDS)[number];

export type GuideStep = { id: GuideStepId; completed: boolean; dismissed: boolean };

export type OnboardingGuide = {
  dismissed: boolean;
  steps: GuideStep[]; // newer versions of the service may send unknown steps
};

/** A pending edit: the user has hidden or restored a step or, if `step` is missing, the whole guide. */
export type GuideMark = { requestId: string; step?: GuideStepId; dismissed: boolean };

export type OnboardingGuideState = {
  guide: OnboardingGuide | null; // the service's latest response
  marks: GuideMark[]; // pending edits, oldest first
  ownerUserId: string | null;
  fetching: boolean;
  loaded: boolean;
  error: boolean; // the last load failed and there is no guide to show
  loads: Loads<'guide'>;
};
