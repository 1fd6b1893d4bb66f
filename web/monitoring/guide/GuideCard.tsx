/*
 * Renders a small card with a progress ring, the title of the next open step, a button to the
 * guide page and a button that hides the guide. What it shows comes from the guide selectors in
 * the store, while hiding goes through `useGuideEdit`, which reports the outcome in toasts.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import {
  selectNextOnboardingGuideStep,
  selectOnboardingGuideProgress,
  selectShouldShowOnboardingGuide,
} from '../../core/guide/onboardingGuideSelectors';
import { ROUTES } from '../../core/pages/routes';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { ProgressRing } from '../../kit/waiting/ProgressRing';
import { guideStepKey } from './guideSteps';
import { useGuideEdit } from './useGuideEdit';
import './GuideCard.css';

/** Links to the guide until all of its steps are done or skipped, or the user closes this card. */
export function GuideCard() {
  const { t } = useTranslation('guide');
  const navigate = useNavigate();
  const isShown = useAppSelector(selectShouldShowOnboardingGuide);
  const next = useAppSelector(selectNextOnboardingGuideStep);
  // With 3 of 8 steps completed, the ring gets 0.375 and the text inside it reads "3/8".
  const { completed, total } = useAppSelector(selectOnboardingGuideProgress);
  const { hideGuide } = useGuideEdit();
  const isOffline = useIsOffline();
  // Must stay below the hooks, which React needs to run in the same order on each render. The
  // check of `next` also allows reading `next.id` for the title below.
  if (isOffline || !isShown || !next) return null;
  return (
    <section className="guide-card" aria-label={t('GUIDE_CARD_TITLE')}>
      <ProgressRing size={36} strokeWidth={3.5} value={completed / total}>
        <span role="img" aria-label={t('GUIDE_PROGRESS_A11Y', { completed, total })}>
          {`${completed}/${total}`}
        </span>
      </ProgressRing>
      <div className="guide-card-text">
        <h2>{t('GUIDE_CARD_TITLE')}</h2>
        <p>{t('GUIDE_CARD_NEXT', { step: t(`${guideStepKey(next.id)}_TITLE`) })}</p>
      </div>
      <WhiteButton
        size="small"
        title={t('GUIDE_CARD_CONTINUE')}
        onClick={() => void navigate(ROUTES.GUIDE)}
      />
      <IconButton
        label={t('GUIDE_CARD_DISMISS')}
        icon={<CloseIcon size={18} />}
        onClick={() => void hideGuide()}
      />
    </section>
  );
}
