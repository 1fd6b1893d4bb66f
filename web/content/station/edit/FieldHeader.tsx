/*
 * Puts a label, an optional info tip and an optional hint above a field.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { InfoTip } from '../../../kit/hints/InfoTip';
import { useTipBeside } from '../../../kit/hints/useTipBeside';
import './FieldHeader.css';

type FieldHeaderProps = {
  /**
   * Also goes into the label of the tip, so that the tips of several fields can be told apart.
   */
  label: string;
  subtitle?: string;
  /** Text of the info tooltip. */
  help?: string;
  /**
   * The label above is plain text without a link to the field, so the field needs its own
   * `aria-label`.
   */
  children?: ReactNode;
};

export function FieldHeader({ label, subtitle, help, children }: FieldHeaderProps) {
  const { t } = useTranslation('controls');
  const placement = useTipBeside();
  return (
    <div className="field-with-header">
      <div className="field-header">
        <span className="field-header-label">{label}</span>
        {help && (
          <InfoTip text={help} label={t('Help for field', { label })} size={14} placement={placement} />
        )}
      </div>
      {subtitle && <p className="field-header-hint">{subtitle}</p>}
      {children}
    </div>
  );
}
