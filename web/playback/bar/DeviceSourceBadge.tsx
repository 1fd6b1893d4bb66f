/*
 * Draws an icon with an optional label, status dot and offline text for whatever plays a zone. The
 * status has three values: true and false both show a dot, only false adds the offline text, and
 * undefined shows neither. The component keeps no state, so the caller supplies the status and the
 * texts.
 */
import type { CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { playingSourceIcon } from '../../kit/icons/sourceIcons';
import { Tooltip } from '../../kit/hints/Tooltip';
import './DeviceSourceBadge.css';

type DeviceSourceBadgeProps = {
  /** What plays the zone: "web", "sonos", "dudezid", … */
  sourceIcon: string;
  /**
   * Not rendered for "sonos", so there the name has to be part of tooltipTitle if it should appear
   * as text.
   */
  label: string;
  /** If undefined, the badge shows no status. */
  online?: boolean;
  className?: string;
  labelClassName?: string;
  /**
   * If set, it replaces the label's own title attribute, so that two hints don't appear at once.
   */
  tooltipTitle?: string;
  style?: CSSProperties;
  /**
   * Also used as the test id.
   */
  id?: string;
};

export function DeviceSourceBadge({
  sourceIcon,
  label,
  online,
  className = '',
  labelClassName = 'device-source-label',
  tooltipTitle,
  style,
  id,
}: DeviceSourceBadgeProps) {
  const { t } = useTranslation('playingBar');
  // Compares with undefined, because a plain truth test would treat an offline device like one
  // without a status.
  const isKnown = online !== undefined;
  // The logo of Sonos already contains the name.
  const hasLabel = sourceIcon !== 'sonos';
  return (
    <Tooltip title={tooltipTitle} zIndex={1200}>
      <span
        id={id}
        data-testid={id}
        data-online={online ?? 'unknown'}
        className={`device-source ${online === false ? 'is-offline' : ''} ${className}`}
        style={style}
      >
        <span className={`device-source-icon ${isKnown ? 'has-status' : ''}`}>
          {playingSourceIcon(sourceIcon, true)}
        </span>
        {isKnown && (
          <span
            role="img"
            className={`device-source-status-dot ${online ? 'is-online' : 'is-offline'}`}
            aria-label={t(online ? 'Device online' : 'Device offline')}
            title={t(online ? 'Device online' : 'Device offline')}
          />
        )}
        {hasLabel && (
          <span className={labelClassName} title={tooltipTitle ? undefined : label}>
            {label}
          </span>
        )}
        {online === false && <span className="device-source-status">{t('Offline')}</span>}
      </span>
    </Tooltip>
  );
}
