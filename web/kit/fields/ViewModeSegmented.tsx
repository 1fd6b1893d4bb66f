/*
 * Draws a segmented switch whose value the parent holds, and prepares options for it.
 * `buildViewModeOptions` turns modes with a tooltip and an icon into the `options` of
 * `ViewModeSegmented`; options with other labels can be passed directly. Alignment and visibility
 * are classes of the wrapper, and the remaining props go to Ant Design.
 */
import type { ReactNode } from 'react';
import { Segmented } from 'antd';
import { Tooltip } from '../hints/Tooltip';
import './ViewModeSegmented.css';

type ViewModeOption<Value extends string> = { value: Value; label: ReactNode };

type ViewModeSegmentedProps<Value extends string> = {
  label: string;
  value: Value;
  onChange: (value: Value) => void;
  options: ViewModeOption<Value>[];
  disabled?: boolean;
  align?: 'start' | 'end';
  /**
   * Only adds a class; the switch is rendered all the same.
   */
  hideOnMobile?: boolean;
  className?: string;
};

export const ViewModeSegmented = <Value extends string>({
  label,
  align = 'end',
  hideOnMobile,
  className = '',
  ...props
}: ViewModeSegmentedProps<Value>) => (
  <div className={`viewmode-segmented-wrapper ${align} ${hideOnMobile ? 'mobile-hidden' : ''} ${className}`}>
    {/* The radio buttons get the focus. Without `tabIndex` the group would be another tab stop, where no key works. */}
    <Segmented className="viewmode-segmented" aria-label={label} tabIndex={-1} {...props} />
  </div>
);

type ViewMode<Value extends string> = { value: Value; tooltip: string; icon: ReactNode };

/**
 * The tooltip's text is also the label of the icon, which would otherwise give its radio button no
 * name.
 */
export const buildViewModeOptions = <Value extends string>(modes: ViewMode<Value>[]) =>
  modes.map(({ value, tooltip, icon }): ViewModeOption<Value> => ({
    value,
    label: (
      <Tooltip title={tooltip}>
        <span role="img" aria-label={tooltip} className="viewmode-segmented-icon">
          {icon}
        </span>
      </Tooltip>
    ),
  }));
