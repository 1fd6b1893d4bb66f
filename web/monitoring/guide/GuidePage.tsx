/*
 * Draws the onboarding page: a header, then the guide, a skeleton or a load error, depending on
 * the load status in the store. The steps live in the store, and the page itself keeps just the
 * chosen filter. Edits such as skipping, restoring or hiding go out through `useGuideEdit`, and
 * the buttons of the cards come from `useGuideStepActions`. A separate hook fetches the guide on
 * mount and again on events that may have completed a step.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import type { GuideStep } from '../../core/guide/guideTypes';
import {
  dismissOnboardingGuideStep,
  fetchOnboardingGuide,
  restoreOnboardingGuide,
  restoreOnboardingGuideStep,
} from '../../core/guide/onboardingGuideOperations';
import {
  selectDismissedOnboardingGuideSteps,
  selectIsOnboardingGuideDismissed,
  selectNextOnboardingGuideStep,
  selectOnboardingGuideStatus,
  selectVisibleOnboardingGuideSteps,
} from '../../core/guide/onboardingGuideSelectors';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { Chip } from '../../kit/chips/Chip';
import { LoadError } from '../../kit/pageParts/EmptyState';
import type { PageHeaderRefs, PageProps } from '../../kit/pageParts/pageProps';
import { SectionHeader } from '../../kit/pageParts/SectionHeader';
import { CountBadge } from '../../media/CountBadge';
import { GuideHeader } from './GuideHeader';
import { GuideSkeleton } from './GuideSkeleton';
import { GUIDE_CATEGORIES, GUIDE_STEPS } from './guideSteps';
import { SideCards } from './SideCards';
import { StepCard } from './StepCard';
import { useGuideEdit } from './useGuideEdit';
import { useGuideStepActions } from './useGuideStepActions';
import './GuidePage.css';

/** The first steps with Orvalia, with a tour, an assistant and support beside them. */
export function GuidePage({ container }: PageProps) {
  const { t } = useTranslation('guide');
  // Wraps the whole page and goes to the header as its section container. The ref is null until
  // React has mounted the element.
  const page = useRef<HTMLDivElement>(null);
  const dispatch = useAppDispatch();
  const { loaded, error } = useAppSelector(selectOnboardingGuideStatus);
  useFreshGuide();

  const reload = () => void dispatch(fetchOnboardingGuide({ force: true }));
  // `loaded` is tested before `error`, so a guide that counts as loaded stays on screen even if a
  // later refresh sets an error. The skeleton covers the time when neither is set.
  const renderBody = () => {
    if (loaded) return <Guide />;
    if (!error) return <GuideSkeleton />;
    return (
      <div role="alert">
        <LoadError title={t('GUIDE_LOAD_ERROR_TITLE')} text={t('GUIDE_LOAD_ERROR')} onRetry={reload} />
      </div>
    );
  };
  return (
    <div ref={page} className="guide-page">
      <PageHead container={container} sectionContainer={page} />
      {renderBody()}
    </div>
  );
}

/**
 * Reloads the guide whenever the service may have marked a step as done: after music was played or a dialog was closed,
 * and when the user comes back to the window.
 */
function useFreshGuide() {
  const dispatch = useAppDispatch();
  const hasDialog = useAppSelector(
    ({ ui }) => ui.playlistImportModalOpen || ui.locationOptionsModalOpen || ui.inviteLocationModalOpen,
  );
  // Used only as a trigger: the effect runs again, and so fetches again, whenever this flag flips.
  const isPlayReported = useAppSelector(({ player }) => player.wasTracked);
  useEffect(() => {
    // While a dialog is open nothing is fetched and no focus listener is attached. Closing the
    // last of the three dialogs turns `hasDialog` false, which runs the effect again and refreshes
    // at once.
    if (hasDialog) return;
    const refresh = () => void dispatch(fetchOnboardingGuide({ force: true }));
    refresh();
    addEventListener('focus', refresh);
    return () => removeEventListener('focus', refresh);
  }, [dispatch, hasDialog, isPlayReported]);
}

function PageHead(containers: PageHeaderRefs) {
  const { t } = useTranslation(['guide', 'navbar']);
  const navigate = useNavigate();
  // `||` rather than `??`, so an empty first name also falls back to the company name. If both are
  // empty, the title without a name is used.
  const name = useAppSelector(state => selectUser(state)?.first_name || selectUser(state)?.company_name);
  const { loaded } = useAppSelector(selectOnboardingGuideStatus);
  const isHidden = useAppSelector(selectIsOnboardingGuideDismissed);
  // Without the length check, an empty list would count as done, because it has no next step
  // either. This matters before the guide is loaded and when no step is visible.
  const isAllDone = useAppSelector(
    state => selectVisibleOnboardingGuideSteps(state).length > 0 && !selectNextOnboardingGuideStep(state),
  );
  const { hideGuide } = useGuideEdit();

  const hide = async () => {
    // Leaves the page only if the hiding succeeded. After a failure the user stays here and sees
    // the toast from `useGuideEdit`.
    if (await hideGuide()) void navigate(ROUTES.HOME);
  };
  const openTitle = name ? t('GUIDE_TITLE_NAMED', { name }) : t('GUIDE_TITLE');
  return (
    <GuideHeader
      {...containers}
      title={isAllDone ? t('GUIDE_DONE_TITLE') : openTitle}
      compactTitle={t('Getting started', { ns: 'navbar' })}
      subtitle={t(isAllDone ? 'GUIDE_DONE_SUBTITLE' : 'GUIDE_SUBTITLE')}
      action={
        loaded &&
        !isHidden && (
          <BaseButton
            size="small"
            title={t(isAllDone ? 'GUIDE_HIDE_DONE' : 'GUIDE_HIDE')}
            onClick={() => void hide()}
          />
        )
      }
    />
  );
}

/**
 * Predicates behind the filter chips. The filter names are derived from these keys, and
 * `completed` also counts the finished steps of a category.
 */
const FILTERS = {
  all: () => true,
  pending: ({ completed }: GuideStep) => !completed,
  completed: ({ completed }: GuideStep) => completed,
};
type GuideFilter = keyof typeof FILTERS;

/**
 * The loaded guide: filters, one section per category, the skipped steps and the side cards.
 * Skipped steps come from their own selector, so the filter doesn't affect them.
 */
function Guide() {
  const { t } = useTranslation('guide');
  const [filter, setFilter] = useState<GuideFilter>('all');
  const steps = useAppSelector(selectVisibleOnboardingGuideSteps);
  const skipped = useAppSelector(selectDismissedOnboardingGuideSteps);
  // The filter may hide this step, as "completed" does while the step is open; then no card is
  // marked as next.
  const next = useAppSelector(selectNextOnboardingGuideStep);
  const isHidden = useAppSelector(selectIsOnboardingGuideDismissed);
  // Called once for all cards, so they share one creation guard: while one step creates an item,
  // the others can't start another.
  const getAction = useGuideStepActions();
  const { edit } = useGuideEdit();

  // A chip appears only if at least one step matches it, so "completed" is absent until a step is
  // done. Clicking the active chip returns to "all".
  const filterChip = (name: GuideFilter, textKey: string) =>
    steps.some(FILTERS[name]) && (
      <Chip
        text={t(textKey)}
        active={filter === name}
        ariaPressed={filter === name}
        onClick={() => setFilter(filter === name ? 'all' : name)}
      />
    );
  return (
    <div className="guide-body">
      <div className="guide-main">
        {isHidden && (
          <div className="guide-hidden" role="status">
            <p>{t('GUIDE_HIDDEN_BANNER')}</p>
            <WhiteButton
              size="small"
              title={t('GUIDE_SHOW_AGAIN')}
              onClick={() => void edit(restoreOnboardingGuide())}
            />
          </div>
        )}
        {steps.length > 0 && (
          <div className="guide-filters">
            {filterChip('all', 'GUIDE_FILTER_ALL')}
            {filterChip('pending', 'GUIDE_FILTER_PENDING')}
            {filterChip('completed', 'GUIDE_FILTER_COMPLETED')}
          </div>
        )}
        {GUIDE_CATEGORIES.map(({ id, titleKey, subtitleKey }) => {
          // The badge counts the whole category, not the filtered cards. With four steps, one of
          // them completed, the filter "pending" shows three cards and the badge still reads
          // "1/4".
          const all = steps.filter(step => GUIDE_STEPS[step.id].category === id);
          const shown = all.filter(FILTERS[filter]);
          // Drops the heading too when the filter leaves no card in the category.
          if (shown.length === 0) return null;
          return (
            <section key={id}>
              <SectionHeader
                title={<Heading text={t(titleKey)} />}
                chip={<Count text={`${all.filter(FILTERS.completed).length}/${all.length}`} />}
                chipPlacement="inline"
              />
              <p className="guide-section-subtitle">{t(subtitleKey)}</p>
              <ul className="guide-steps">
                {shown.map(step => (
                  <StepCard
                    key={step.id}
                    step={step}
                    action={getAction(step.id)}
                    isNext={step.id === next?.id}
                    onDismiss={() => void edit(dismissOnboardingGuideStep(step.id))}
                  />
                ))}
              </ul>
            </section>
          );
        })}
        {skipped.length > 0 && (
          <section>
            <SectionHeader
              title={<Heading text={t('GUIDE_SKIPPED_TITLE')} />}
              chip={<Count text={String(skipped.length)} />}
              chipPlacement="inline"
            />
            <ul className="guide-steps is-skipped">
              {skipped.map(step => (
                <StepCard
                  key={step.id}
                  step={step}
                  action={getAction(step.id)}
                  onRestore={() => void edit(restoreOnboardingGuideStep(step.id))}
                />
              ))}
            </ul>
          </section>
        )}
      </div>
      <SideCards />
    </div>
  );
}

const Count = ({ text }: { text: string }) => (
  <CountBadge size="compact" text={text} style={{ height: 18 }} />
);

/**
 * Gives the section title the role of a level 2 heading for screen readers, between the page's
 * `h1` and the `h3` of the open cards.
 */
const Heading = ({ text }: { text: string }) => (
  <span role="heading" aria-level={2}>
    {text}
  </span>
);
