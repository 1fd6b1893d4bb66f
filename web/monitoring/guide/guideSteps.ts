import type { ReactElement } from 'react';
import type { Permission } from '../../core/auth/authTypes';
import type { GuideStepId } from '../../core/guide/guideTypes';
import { guideIcons } from './guideIcons';

/** The groups of steps, in the order of the page. Text keys of the namespace "guide". */
export const GUIDE_CATEGORIES = [
  {
    id: 'essentials',
    titleKey: 'GUIDE_CATEGORY_ESSENTIALS_TITLE',
    subtitleKey: 'GUIDE_CATEGORY_ESSENTIALS_SUBTITLE',
  },
  { id: 'music', titleKey: 'GUIDE_CATEGORY_MUSIC_TITLE', subtitleKey: 'GUIDE_CATEGORY_MUSIC_SUBTITLE' },
  {
    id: 'workspace',
    titleKey: 'GUIDE_CATEGORY_WORKSPACE_TITLE',
    subtitleKey: 'GUIDE_CATEGORY_WORKSPACE_SUBTITLE',
  },
] as const;

type GuideStepLook = {
  icon: ReactElement;
  category: (typeof GUIDE_CATEGORIES)[number]['id'];
  /** Location admins need this permission for the step. */
  permission?: Permission;
};

/** The service also sends the last three, which the guide never shows. */
type ListedStepId = GuideStepId | 'choose_plan' | 'add_location' | 'add_zone';

export const GUIDE_STEPS: Record<ListedStepId, GuideStepLook> = {
  setup_complete: { icon: guideIcons.person, category: 'essentials' },
  play_music: { icon: guideIcons.play, category: 'essentials' },
  choose_plan: { icon: guideIcons.star, category: 'essentials' },
  create_ai_station: { icon: guideIcons.sparkle, category: 'music', permission: 'station:create' },
  import_playlist: { icon: guideIcons.import, category: 'music', permission: 'playlist:create' },
  create_playlist: { icon: guideIcons.playlist, category: 'music', permission: 'playlist:create' },
  create_schedule: { icon: guideIcons.calendar, category: 'music', permission: 'schedule:create' },
  explicit_configured: { icon: guideIcons.shield, category: 'music' },
  get_app: { icon: guideIcons.phone, category: 'workspace' },
  download_offline: { icon: guideIcons.download, category: 'workspace' },
  invite_colleague: { icon: guideIcons.invite, category: 'workspace' },
  add_location: { icon: guideIcons.invite, category: 'workspace' },
  add_zone: { icon: guideIcons.invite, category: 'workspace', permission: 'zone:create' },
};

/** Start of the step's text keys, such as "GUIDE_STEP_GET_APP_TITLE". */
export const guideStepKey = (id: string) => `GUIDE_STEP_${id.toUpperCase()}`;
