/*
 * Renders one zone as a clickable row that is also the target of a context menu. The zone passed
 * in is the source for the name, the status, the current track, the source and the default media,
 * which are mostly drawn by components that get the whole zone. Clicks bubble up to the row, which
 * navigates to the zone's page, so the controls with a purpose of their own hand their click to
 * stopEvent first. Selection is owned by the parent: the row only shows it and reports the zone's
 * id.
 */
import { Checkbox } from 'antd';
import { memo } from 'react';
import { Link, useNavigate } from 'react-router';
import { useLabelPreferences } from '../../core/labels';
import { ANCHORS } from '../../core/pages/anchors';
import type { Zone } from '../../core/zones/zoneTypes';
import { stopEvent } from '../../kit/screen/stopEvent';
import { ZoneRemoteControls } from '../../playback/zoneRemote/ZoneRemoteControls';
import { ZoneMediaSelector } from '../defaultMedia/ZoneMediaSelector';
import { ZoneActionsMenu } from '../zoneMenu/ZoneActionsMenu';
import { ZoneMenuButton } from '../zoneMenu/ZoneMenuButton';
import { StatusDot } from '../zoneView/StatusDot';
import { useZonePath } from '../zoneView/useZonePath';
import { ZoneSourceChip } from '../zoneView/ZoneSourceChip';
import { getZoneStatus } from '../zoneView/zoneStatus';
import { ZoneNowPlaying } from './ZoneNowPlaying';
import './ZoneCard.css';

/**
 * The component is memoized, so the parent should pass the same onSelectionChange function on each
 * render. It receives the zone's id, so one function can serve all rows.
 */
type ZoneCardProps = {
  zone: Zone;
  /**
   * Read only by the checkbox, so it has no effect without onSelectionChange.
   */
  isSelected?: boolean;
  /** Without this function, the row has no checkbox. */
  onSelectionChange?: (zoneId: string) => void;
};

/** A zone as a row. A click on it opens the zone's page. */
export const ZoneCard = memo(function ZoneCard({
  zone,
  isSelected = false,
  onSelectionChange,
}: ZoneCardProps) {
  const { t } = useLabelPreferences();
  const navigate = useNavigate();
  // Shared by the row's click and the link on the name, so that mouse and keyboard lead to the
  // same page.
  const path = useZonePath(zone.id);
  // Used three times below: as the suffix of the CSS class, for the dot and as the key of the
  // translated text. A new status needs all three.
  const status = getZoneStatus(zone);
  return (
    <ZoneActionsMenu zone={zone} trigger={['contextMenu']}>
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions, jsx-a11y/click-events-have-key-events -- keyboard users have the link inside */}
      <div role="group" aria-label={zone.name} className="zone-row" onClick={() => void navigate(path)}>
        <div className="zone-row-name">
          {onSelectionChange && (
            <span role="presentation" onClick={stopEvent}>
              <Checkbox
                aria-label={zone.name}
                checked={isSelected}
                onChange={() => onSelectionChange(zone.id)}
              />
            </span>
          )}
          <div className="zone-row-texts">
            <Link id={ANCHORS.tourZoneNameLink} to={path} title={zone.name} onClick={stopEvent}>
              {zone.name}
            </Link>
            <span className={`zone-row-status is-${status}`}>
              <StatusDot status={status} />
              {t(status)}
            </span>
          </div>
        </div>
        <div className="zone-row-playing" id={ANCHORS.tourZoneNowPlaying}>
          <ZoneNowPlaying zone={zone} />
        </div>
        <div className="zone-row-source" id={ANCHORS.tourZoneDevice}>
          <ZoneSourceChip zone={zone} />
        </div>
        <div className="zone-row-end">
          <div className="zone-row-media" id={ANCHORS.tourZoneMediaSelector}>
            <ZoneMediaSelector zone={zone} size="middle" />
          </div>
          <div role="presentation" className="zone-row-actions" onClick={stopEvent}>
            <ZoneRemoteControls zone={zone} variant="card" />
            <ZoneMenuButton zone={zone} label={t('Menu')} />
          </div>
        </div>
      </div>
    </ZoneActionsMenu>
  );
});
