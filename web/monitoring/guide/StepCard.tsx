/*
 * Renders one guide step as a list item, in one of three forms: open, skipped or done. `StepCard`
 * picks the form: `onRestore` marks a skipped step, and a completed step without it becomes a
 * collapsible `DoneCard`. Texts, links, buttons and the lock reason arrive in `action`, so the
 * card itself decides only on layout and button style. Open and done cards share `StepLinks` and
 * `StepButtons`.
 */
import { useId, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { GuideStep } from '../../core/guide/guideTypes';
import { OUTSIDE } from '../../core/pages/siteLinks';
import { AiActionButton } from '../../kit/buttons/AiActionButton';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { DeezerButton, SpotifyButton } from '../../kit/buttons/serviceButtons';
import { ExternalLinkIcon, MoreIcon } from '../../kit/icons/actionIcons';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { ExplicitSwitch } from './ExplicitSwitch';
import { CheckMarkIcon } from './guideIcons';
import { GUIDE_STEPS, guideStepKey } from './guideSteps';
import type { GuideCta, GuideStepAction } from './useGuideStepActions';

/**
 * Button component for each `variant` of a `GuideCta`. A new variant needs an entry here as well.
 */
const VARIANTS = { ai: AiActionButton, spotify: SpotifyButton, deezer: DeezerButton };

type StepCardProps = {
  step: GuideStep;
  action: GuideStepAction;
  isNext?: boolean;
  onDismiss?: (step: GuideStep) => void;
  /** Only for skipped steps. */
  onRestore?: (step: GuideStep) => void;
};

export function StepCard({ step, action, isNext = false, onDismiss, onRestore }: StepCardProps) {
  const { t } = useTranslation('guide');
  const title = t(`${guideStepKey(step.id)}_TITLE`);
  // A skipped step keeps the full card even if it is completed, because `DoneCard` has no button
  // to restore it.
  if (step.completed && !onRestore) return <DoneCard step={step} action={action} title={title} />;

  // Controls the highlight, the tag and the button style together. A skipped step is never marked,
  // whatever `isNext` says.
  const isMarked = isNext && !onRestore;
  return (
    <li className={`guide-step ${isMarked ? 'is-next' : ''}`}>
      <span className="guide-step-icon">{GUIDE_STEPS[step.id].icon}</span>
      <div className="guide-step-text">
        <h3>
          {title}
          {isMarked && <span className="guide-step-tag">{t('GUIDE_NEXT_STEP')}</span>}
        </h3>
        <p>{t(action.descriptionKey)}</p>
        {!onRestore && <StepLinks action={action} />}
      </div>
      {onRestore ? (
        <div className="guide-step-buttons">
          <BaseButton size="small" title={t('GUIDE_RESTORE_STEP')} onClick={() => onRestore(step)} />
        </div>
      ) : (
        <StepButtons step={step} action={action} isNext={isMarked}>
          {onDismiss && (
            <ActionMenuDropdown
              trigger={['click']}
              placement="bottomRight"
              items={[{ key: 'skip', label: t('GUIDE_SKIP_STEP'), onClick: () => onDismiss(step) }]}
            >
              <IconButton label={t('GUIDE_STEP_OPTIONS', { step: title })} icon={<MoreIcon size={20} />} />
            </ActionMenuDropdown>
          )}
        </StepButtons>
      )}
    </li>
  );
}

type DoneCardProps = Pick<StepCardProps, 'step' | 'action'> & { title: string };

/** A completed step, collapsed to one line. Users can expand it to do the step again. */
function DoneCard({ step, action, title }: DoneCardProps) {
  const { t } = useTranslation('guide');
  // Local to the card, so the step is collapsed again after the card was unmounted, for example by
  // a filter that hides it.
  const [isExpanded, setIsExpanded] = useState(false);
  // Links the toggle to its details for screen readers. `aria-controls` is set only while
  // expanded, since the element with this id doesn't exist otherwise.
  const detailsId = useId();
  return (
    <li className={`guide-step is-done ${isExpanded ? 'is-expanded' : ''}`}>
      <button
        type="button"
        className="guide-step-toggle"
        aria-expanded={isExpanded}
        aria-controls={isExpanded ? detailsId : undefined}
        onClick={() => setIsExpanded(!isExpanded)}
      >
        <span className="guide-step-icon">
          <CheckMarkIcon />
        </span>
        <span className="guide-step-title">{title}</span>
        <span className="guide-step-state">
          {t('GUIDE_STEP_DONE')}
          <CaretDownIcon size={16} />
        </span>
      </button>
      {isExpanded && (
        <div id={detailsId} className="guide-step-details">
          <div className="guide-step-text">
            <p>{t(action.descriptionKey)}</p>
            <StepLinks action={action} />
          </div>
          {step.id !== 'play_music' && <StepButtons step={step} action={action} />}
        </div>
      )}
    </li>
  );
}

/**
 * Shows nothing if the step has no links or is locked. Unlike the buttons, which stay visible with
 * the lock reason, the links disappear.
 */
function StepLinks({ action: { secondary, disabledReason } }: Pick<StepCardProps, 'action'>) {
  if (!secondary || disabledReason) return null;
  return (
    <div className="guide-step-links">
      {secondary.map(({ label, href }) => (
        <a key={href} href={href} {...OUTSIDE}>
          {label}
          <ExternalLinkIcon size={14} />
        </a>
      ))}
    </div>
  );
}

type StepButtonsProps = Pick<StepCardProps, 'step' | 'action' | 'isNext'> & { children?: ReactNode };

/**
 * `ctas` defaults to an empty list because a step may come without buttons, as
 * `explicit_configured` does; its control is the switch below. `children` holds the options menu
 * of open cards.
 */
function StepButtons({ step, action: { ctas = [], disabledReason }, isNext, children }: StepButtonsProps) {
  const buttonOf = ({ key, label, variant, loading, onClick }: GuideCta) => {
    // White makes the next step stand out, but a variant wins over it. `create_ai_station` has the
    // variant "ai", so it keeps the `AiActionButton` even when it is next.
    const plain = isNext ? WhiteButton : BaseButton;
    const Button = variant ? VARIANTS[variant] : plain;
    return (
      <Button
        key={key}
        size="small"
        title={label}
        loading={loading}
        lockReason={disabledReason}
        onClick={onClick}
      />
    );
  };
  return (
    <div className="guide-step-buttons">
      {step.id === 'explicit_configured' && <ExplicitSwitch lockReason={disabledReason} />}
      {ctas.map(buttonOf)}
      {children}
    </div>
  );
}
