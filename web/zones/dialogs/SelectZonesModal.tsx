/*
 * Lets the user tick zones that have a remote device and assign one item to all of them. The slice
 * supplies the item, and the picker keeps the ticks, reducing them on each render to zones that
 * are still available. "Play now" goes through the permission check to `play`, which reports
 * progress per zone and closes the dialog only on success. An error leaves the picker mounted with
 * its ticks, so the user can try again.
 */
import { Button } from 'antd';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { EQUALIZER_IMAGE } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import { MEDIA_KINDS } from '../../core/mediaKinds';
import type { SelectZonesMedia } from '../../core/modals/modalTypes';
import { selectZonesModalActions } from '../../core/modals/selectZonesModalSlice';
import { followProgress } from '../../core/requests/progress';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { selectLocationNames } from '../../core/zones/zoneNames';
import { selectZones } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';
import { PlayIcon } from '../../kit/icons/playerIcons';
import { toggled } from '../../kit/lists/toggled';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import { deviceSourceBadge } from '../../playback/device/deviceLabels';
import { useDeviceBadge } from '../../playback/device/useDeviceBadge';
import { assignMediaToZones, useRemotePlayTargets } from '../../playback/playTo/playTo';
import { compareTexts, groupByLocation } from './zoneGroups';
import { ZoneGroupList } from './ZoneGroupList';
import { DialogItem, ZonesDialog } from './ZonesDialog';
import { Picture } from '../../kit/pictures/Picture';
import './SelectZonesModal.css';

/** Lets the user select zones with a streaming device that should play an item. */
export function SelectZonesModal() {
  const { t } = useTranslation('zones');
  const dispatch = useAppDispatch();
  const { open, media } = useAppSelector(state => state.selectZonesModal);
  const close = () => dispatch(selectZonesModalActions.close());
  // The key gives each item its own picker, so ticks and a pending `play` never carry over to the
  // next one. The type belongs to it because an id alone needn't tell two kinds of media apart.
  return (
    <ZonesDialog title={t('Select zones to play')} open={open} onClose={close}>
      {media && <ZonePicker key={`${media.type} ${media.id}`} media={media} onClose={close} />}
    </ZonesDialog>
  );
}

/**
 * The text by which zones are sorted: the device's label, or the zone's name if there is no badge.
 */
const labelOf = (zone: Zone) => deviceSourceBadge(zone)?.label ?? zone.name;

type ZonePickerProps = { media: SelectZonesMedia; onClose: () => void };

function ZonePicker({ media, onClose }: ZonePickerProps) {
  const { t } = useTranslation(['zones', 'playlist']);
  const { zoneLabelSingular, zoneLabelPlural } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const zones = useAppSelector(selectZones);
  const { remoteZones } = useRemotePlayTargets();
  const locationNames = useAppSelector(selectLocationNames);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // The raw ticks, which may include zones that have since lost their device. Read `ticked` below
  // instead.
  const [tickedIds, setTickedIds] = useState<string[]>([]);
  const [isBusy, setIsBusy] = useState(false);

  // The user may have closed the dialog and opened it for another item.
  const isMounted = useIsMounted();

  const groups = useMemo(
    () => groupByLocation(remoteZones, locationNames, (a, b) => compareTexts(labelOf(a), labelOf(b))),
    [remoteZones, locationNames],
  );
  // Headings appear if at least two groups have a location name. Harbour plus a group without a
  // location counts as one, so that list gets none.
  const hasHeadings = isBrandAdmin && groups.filter(({ locationName }) => locationName).length > 1;

  // A zone can lose its device while it is selected.
  const remoteIds = new Set(remoteZones.map(({ id }) => id));
  // With "a" and "b" ticked and only "b" still available, this holds just "b". The id "a" stays in
  // the state, so that zone is ticked again if its device returns.
  const ticked = new Set(tickedIds.filter(id => remoteIds.has(id)));
  // Comparing sizes is enough because `ticked` is a subset of `remoteIds`. Both are 0 without any
  // remote zone, but then the checkbox isn't rendered.
  const areAllTicked = ticked.size === remoteIds.size;
  const toggle = (id: string) => setTickedIds(ids => toggled(ids, id));

  // Works with the ticks of the render in which the button was clicked; ticks changed while it
  // runs don't alter the zones being assigned.
  const play = async () => {
    setIsBusy(true);
    try {
      const options = { zones, isBrandAdmin, mediaName: media.name, zoneLabelSingular, zoneLabelPlural };
      // The total is the number of ticked zones, and `onZoneSettled` is handed on so that progress
      // can be counted zone by zone.
      await followProgress(`zones that play ${media.id}`, ticked.size, onZoneSettled =>
        assignMediaToZones(dispatch, [...ticked], media, { ...options, onZoneSettled }),
      );
      // `onClose` closes whatever the dialog shows now, so a picker that has been replaced must
      // not call it.
      if (isMounted.current) onClose();
    } catch {
      // `assignMediaToZones` has shown the error. The dialog stays open for a retry.
    }
    // Reached after an error too, so the button is usable for the retry.
    setIsBusy(false);
  };

  // The upper checkbox is true with all zones ticked, "mixed" with some and false with none; a
  // click on "mixed" ticks the rest.
  return (
    <>
      <DialogItem
        kind={t(MEDIA_KINDS[media.type].name, { ns: 'playlist' })}
        name={media.name}
        cover={media.coverImage}
      />
      {remoteZones.length > 0 ? (
        <>
          <button
            type="button"
            role="checkbox"
            aria-checked={areAllTicked || (ticked.size > 0 && 'mixed')}
            className="zone-picker-all"
            onClick={() => setTickedIds(areAllTicked ? [] : [...remoteIds])}
          >
            <span className="zone-picker-box" />
            {t(areAllTicked ? 'Deselect All' : 'Select All', { ns: 'playlist' })}
          </button>
          <ZoneGroupList
            groups={groups}
            hasHeadings={hasHeadings}
            renderZone={(zone, locationName) => (
              <ZoneOption
                zone={zone}
                locationName={locationName}
                media={media}
                isTicked={ticked.has(zone.id)}
                onToggle={() => toggle(zone.id)}
              />
            )}
          />
        </>
      ) : (
        <p className="zone-picker-empty">{t('No remote devices available')}</p>
      )}
      <div className="zone-picker-buttons">
        <Button onClick={onClose}>{t('Cancel', { ns: 'playlist' })}</Button>
        <Button
          type="primary"
          icon={<PlayIcon size={14} />}
          disabled={ticked.size === 0}
          loading={isBusy}
          onClick={() => requirePermission('zone:edit', () => void play())}
        >
          {t('Play now')}
        </Button>
      </div>
    </>
  );
}

type ZoneOptionProps = {
  zone: Zone;
  /**
   * Undefined for a zone without a known location.
   */
  locationName: string | undefined;
  media: SelectZonesMedia;
  isTicked: boolean;
  onToggle: () => void;
};

/**
 * The location is in the row as hidden text, so screen readers get it even when the list has no
 * headings. "Offline" needs an explicit false, so a zone whose state is unknown isn't marked.
 */
function ZoneOption({ zone, locationName, media, isTicked, onToggle }: ZoneOptionProps) {
  const { t } = useTranslation(['zones', 'locations']);
  const { name, online, mediaToPlay } = zone;
  // Rendered only if it differs from the zone's name, which would otherwise appear twice.
  const device = useDeviceBadge(zone)?.label;
  // Ids and types must both match. Without `mediaToPlay` the first comparison is false, so its
  // type isn't read. This only marks the row and doesn't tick it.
  const isAssigned = mediaToPlay?.id === media.id && mediaToPlay.type === media.type;
  return (
    <button
      type="button"
      role="checkbox"
      aria-checked={isTicked}
      className="zone-picker-zone"
      onClick={onToggle}
    >
      <span className="zone-picker-box" />
      <span className="zone-picker-names">
        <span className="zone-picker-device">
          {device && device !== name && <span title={device}>{device}</span>}
          {online === false && <em>{t('offline', { ns: 'locations' })}</em>}
        </span>
        <strong title={name}>{name}</strong>
        <span style={VISUALLY_HIDDEN_STYLE}>{locationName}</span>
      </span>
      {isAssigned && (
        <span className="zone-picker-assigned">
          <Picture src={media.coverImage} standIn={null} />
          {t('Already assigned')}
          <img src={EQUALIZER_IMAGE} alt="" width={18} height={18} />
        </span>
      )}
    </button>
  );
}
