/*
 * Supplies the description, buttons, links and lock reason of a guide step. The main hook gathers
 * the user, navigation and import launcher, and returns a function that builds the action for a
 * step id on each call. Steps that create a station, playlist or schedule go through
 * `useCreation`, which lets one creation run at a time and then opens the new item. Its `busyStep`
 * flows back into the buttons as their loading state.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import type { CreateKind } from '../../../src/bridgeTypes';
import { selectUser } from '../../core/auth/authSelectors';
import { isGranted, selectHasPermission, selectMayAddLocations } from '../../core/auth/permissions';
import { AppConfig, isDesktopApp } from '../../core/config';
import type { GuideStepId } from '../../core/guide/guideTypes';
import { logError } from '../../core/log';
import { openGetAppPage } from '../../core/pages/outsideLinks';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { mainStore } from '../../core/store/mainStore';
import { showErrorToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { makeNewItem } from '../../content/create/newItems';
import { usePlaylistImportLauncher } from '../../content/import/usePlaylistImportLauncher';
import { startPlayingContext } from '../../playback/start/startOperations';
import { GUIDE_STEPS, guideStepKey } from './guideSteps';

export type GuideCta = {
  /** Text key of the label. */
  key: string;
  label: string;
  onClick: () => void;
  variant?: 'ai' | 'spotify' | 'deezer';
  /**
   * True for all buttons of the step that is creating an item, not just for the clicked one.
   */
  loading: boolean;
};

/** Opens in a new window. */
export type GuideLink = { label: string; href: string };

export type GuideStepAction = {
  descriptionKey: string;
  /** Why the user can't do this step; `undefined` if nothing prevents it. */
  disabledReason?: string;
  ctas?: GuideCta[];
  secondary?: GuideLink[];
};

const STORES: GuideLink[] = [
  { label: 'App Store', href: AppConfig.APPLE_STORE_URL },
  { label: 'Google Play', href: AppConfig.GOOGLE_STORE_URL },
];

/** Returns texts and buttons of each step. Only one item can be created at a time. */
export function useGuideStepActions(): (id: GuideStepId) => GuideStepAction {
  const { t } = useTranslation('guide');
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const mayAddLocations = useAppSelector(selectMayAddLocations);
  const { openCreateAndImportModal } = usePlaylistImportLauncher();
  const { busyStep, create } = useCreation();

  const playFirstStation = () => {
    // Read from the store at the time of the click, so the page doesn't render again when the
    // library changes. An empty list leads to the search page instead.
    const [station] = mainStore().getState().yourLibrary.myStations;
    if (!station) return void navigate(ROUTES.SEARCH);
    void dispatch(startPlayingContext({ mediaToPlay: { id: station.id, type: 'station' } }));
  };

  return id => {
    const key = guideStepKey(id);
    // Builds a button whose label key is the step's own unless `more` names another. For
    // `import_playlist`, the first button gets "GUIDE_STEP_IMPORT_PLAYLIST_CTA" and the second
    // "GUIDE_STEP_IMPORT_PLAYLIST_DEEZER". The keys also serve as React keys, so they must differ
    // within a step.
    const cta = (onClick: () => void, more: Pick<Partial<GuideCta>, 'key' | 'variant'> = {}): GuideCta => {
      const labelKey = more.key ?? `${key}_CTA`;
      return { key: labelKey, label: t(labelKey), onClick, loading: busyStep === id, ...more };
    };
    const open = (path: string) => () => void navigate(path);

    // The `Record` type makes the compiler demand an entry for every `GuideStepId`, even an empty
    // one.
    const actions: Record<GuideStepId, Partial<GuideStepAction>> = {
      setup_complete: { ctas: [cta(open(ROUTES.USER_PROFILE))] },
      play_music: { ctas: [cta(playFirstStation)] },
      create_ai_station: { ctas: [cta(() => void create(id, 'station'), { variant: 'ai' })] },
      import_playlist: {
        ctas: [
          cta(() => void openCreateAndImportModal('spotify'), { variant: 'spotify' }),
          cta(() => void openCreateAndImportModal('deezer'), { variant: 'deezer', key: `${key}_DEEZER` }),
        ],
      },
      create_playlist: { ctas: [cta(() => void create(id, 'playlist'))] },
      create_schedule: { ctas: [cta(() => void create(id, 'schedule'))] },
      explicit_configured: {},
      get_app: { ctas: [cta(openGetAppPage)], secondary: STORES },
      download_offline: isDesktopApp()
        ? { ctas: [cta(open(ROUTES.MY_LIBRARY))] }
        : {
            ctas: [cta(openGetAppPage, { key: `${key}_CTA_WEB` })],
            descriptionKey: `${key}_DESCRIPTION_WEB`,
          },
      invite_colleague: { ctas: [cta(() => void dispatch(uiActions.openLocationOptionsModal()))] },
    };

    const { permission } = GUIDE_STEPS[id];
    // Inviting depends on `mayAddLocations` for every role. The other permissions are checked only
    // for location admins: without "playlist:create", both `import_playlist` and `create_playlist`
    // are locked, while `get_app` names no permission and stays open.
    const isRefused =
      (id === 'invite_colleague' && !mayAddLocations) ||
      (user?.role === 'location-admin' && permission && !isGranted(user, permission));
    // The step's own entry is spread last so that it can replace the defaults, as
    // `download_offline` does with its description outside the desktop app.
    return {
      descriptionKey: `${key}_DESCRIPTION`,
      disabledReason: isRefused ? t('GUIDE_STEP_NO_PERMISSION') : undefined,
      ...actions[id],
    };
  };
}

function useCreation() {
  const { t } = useTranslation('guide');
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  // Drives the loading state of the buttons. The ref below does the guarding, since it changes at
  // once and not with the next render.
  const [busyStep, setBusyStep] = useState<GuideStepId | null>(null);
  /** The step that is creating an item, `false` if there is none, `null` after the user has left the page. */
  const running = useRef<GuideStepId | false | null>(null);
  useEffect(() => {
    // Set here rather than as the initial value, so that the hook works again if React runs the
    // cleanup and then the effect once more, as Strict Mode does in development.
    running.current = false;
    return () => {
      running.current = null;
    };
  }, []);

  const create = async (step: GuideStepId, kind: CreateKind) => {
    // Ignores clicks while an item is being created, from whichever step, and when the page isn't
    // mounted.
    if (running.current !== false) return;
    running.current = step;
    setBusyStep(step);
    try {
      const path = await dispatch(makeNewItem(kind));
      // The user may have opened another page meanwhile.
      if (running.current !== step) return;
      // Read after the item was created, so the permission is current at the moment of opening it.
      const showAiCreate = selectHasPermission(mainStore().getState(), 'ai:station-suggest');
      // The state is an object only for stations; for playlists and schedules the expression
      // yields `false`.
      await navigate(path, { state: kind === 'station' && { showAiCreate, opensAiCreate: true } });
    } catch (error) {
      logError(`Error creating a ${kind}:`, error);
      showErrorToast(t('GUIDE_ACTION_ERROR'));
    } finally {
      // Frees the guard only if this run still holds it. After the user has left, the ref is null
      // and must stay so.
      if (running.current === step) running.current = false;
      setBusyStep(null);
    }
  };
  return { busyStep, create };
}
