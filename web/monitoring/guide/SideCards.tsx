/*
 * Builds the column beside the guide steps, with cards for the product tour, the AI assistant and
 * support. The tour card depends on the screen width and the assistant card on the configuration,
 * while the support card is always there. The cards differ in their texts and click handlers and
 * share one layout component.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { isAiAssistantConfigured } from '../../core/config';
import { openHelpCentre } from '../../core/pages/outsideLinks';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { ExternalLinkIcon } from '../../kit/icons/actionIcons';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { startTour } from '../tours/startTour';
import { guideIcons } from './guideIcons';

export function SideCards() {
  // The tour explains parts of the page that phones don't show.
  const isPhone = useIsMobile();
  return (
    <aside className="guide-side">
      {!isPhone && <ProductTourCard />}
      {isAiAssistantConfigured() && <AiAssistantCard />}
      <SupportCard />
    </aside>
  );
}

function ProductTourCard() {
  const { t } = useTranslation(['guide', 'home']);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  // Goes to the home page and starts the tour. The navigation isn't awaited, so `startTour` is
  // dispatched right after the navigation was requested.
  const start = () => {
    void navigate(ROUTES.HOME);
    dispatch(startTour());
  };
  return (
    <SideCard
      icon={guideIcons.compass}
      title={t('Product Tour', { ns: 'home' })}
      text={t('GUIDE_TOUR_DESCRIPTION')}
      button={<BaseButton size="small" title={t('GUIDE_TOUR_CTA')} onClick={start} />}
    />
  );
}

function AiAssistantCard() {
  const { t } = useTranslation('guide');
  const dispatch = useAppDispatch();
  // Only dispatches a UI action; the assistant itself isn't rendered by this card.
  const ask = () => dispatch(uiActions.openAiAssistant());
  return (
    <SideCard
      icon={guideIcons.chat}
      title={t('GUIDE_AI_TITLE')}
      text={t('GUIDE_AI_DESCRIPTION')}
      button={<BaseButton size="small" title={t('GUIDE_AI_CTA')} onClick={ask} />}
    />
  );
}

function SupportCard() {
  // Keys without `ns` are looked up in "guide", the first namespace. The button label belongs to
  // "home" and has to name it.
  const { t } = useTranslation(['guide', 'home']);
  return (
    <SideCard
      icon={guideIcons.help}
      title={t('GUIDE_SUPPORT_TITLE')}
      text={t('GUIDE_SUPPORT_DESCRIPTION')}
      button={
        <BaseButton size="small" onClick={openHelpCentre}>
          {t('Help Center', { ns: 'home' })}
          <ExternalLinkIcon />
        </BaseButton>
      }
    />
  );
}

type SideCardProps = { icon: ReactNode; title: string; text: string; button: ReactNode };

/**
 * Shared frame of the cards. It holds no state, and the caller passes the finished button,
 * including its handler.
 */
const SideCard = ({ icon, title, text, button }: SideCardProps) => (
  <article className="guide-side-card">
    <span className="guide-step-icon">{icon}</span>
    <h2>{title}</h2>
    <p>{text}</p>
    <footer>{button}</footer>
  </article>
);
