import type { GuideStepId, Id, OnboardingGuide } from './records';
import type { World } from './world';

const STEPS: GuideStepId[] = [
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
];

export function guideOf(world: World, userId: Id): OnboardingGuide {
  const known = world.guides.get(userId);
  if (known) return known;
  const guide = { dismissed: false, steps: STEPS.map(id => ({ id, completed: false, dismissed: false })) };
  world.guides.set(userId, guide);
  return guide;
}

export function completeStep(world: World, userId: Id, id: GuideStepId) {
  const step = guideOf(world, userId).steps.find(step => step.id === id);
  if (step) step.completed = true;
}
