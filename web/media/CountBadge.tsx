/*
 * Shows a count with a fitting word, such as "3 songs", or a given text instead of both.
 */
import type { CSSProperties } from 'react';
import { useLabelPreferences } from '../core/labels';
import './CountBadge.css';

type CountBadgeProps = {
  count?: number;
  /** Replaces count and label. */
  text?: string;
  label?: string;
  singularLabel?: string;
  pluralLabel?: string;
  /** Adds the account's own word for zones or locations to the count. */
  labelType?: 'zone' | 'location';
  size?: 'default' | 'compact' | 'section';
  className?: string;
  style?: CSSProperties;
  wrapperStyle?: CSSProperties;
};

export function CountBadge({
  count = 0,
  text,
  label,
  singularLabel,
  pluralLabel,
  labelType,
  size = 'default',
  className = 'count-badge',
  style,
  wrapperStyle,
}: CountBadgeProps) {
  const words = useLabelPreferences();
  // Needs both forms, otherwise neither is used. Only a count of 1 takes the singular, so 0 takes
  // the plural.
  const ownWord = singularLabel && pluralLabel && (count === 1 ? singularLabel : pluralLabel);
  const getWord = { zone: words.getZoneLabel, location: words.getLocationLabel };
  // `label` wins over the pair of forms, and that over `labelType`. With none of them, the badge
  // shows the bare number.
  const counted = label ?? (ownWord || (labelType && getWord[labelType](count)));
  const badge = (
    <span className={`${className} is-${size}`} style={style}>
      {text ?? [count, counted].filter(part => part !== undefined).join(' ')}
    </span>
  );
  return wrapperStyle ? <span style={wrapperStyle}>{badge}</span> : badge;
}
