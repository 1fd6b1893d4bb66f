/*
 * Draws the side panel for zones: the current zone on top, the other zones as buttons, and a
 * button that adds a zone. The parts read the store themselves, so the panel passes no zone down
 * to them. A click on another zone closes the panel and hands over to `switchZone`; the new
 * current zone then comes back through the selectors, which moves it from the list to the header.
 * A new zone goes through `useAddZone` and belongs to the location of the current zone.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { useLabelPreferences } from '../../core/labels';
import { isMediaListLoading } from '../../core/library/isMediaListLoading';
import { selectLibraryItemByMedia } from '../../core/library/librarySelectors';
import { mediaToRoute } from '../../core/mediaKinds';
import { ANCHORS } from '../../core/pages/anchors';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { findLocationNameIfSeveral, selectLocationNames } from '../../core/zones/zoneNames';
import { isZoneAvailableOffline } from '../../core/zones/zoneRules';
import { selectCurrentZone, selectOtherZones } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { SpeakerIcon } from '../../kit/icons/playerIcons';
import { PlayingBars } from '../../kit/icons/PlayingBars';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { mediaTypeIcon } from '../../kit/icons/sourceIcons';
import { lockedBy } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { DeviceSourceBadge } from '../../playback/bar/DeviceSourceBadge';
import { useDeviceBadge } from '../../playback/device/useDeviceBadge';
import { selectIsDeviceOnline } from '../../playback/state/playerSelectors';
import { NowPlayingLayout } from '../../playback/rightPanel/NowPlayingLayout';
import { useZonesRemotePolling } from '../../playback/zoneRemote/useZonesRemotePolling';
import { useOfflineReason } from '../useOfflineReason';
import { useAddZone } from '../newZone/useAddZone';
import { switchZone } from '../switchZone';
import { ZoneActionsMenu } from '../zoneMenu/ZoneActionsMenu';
import { withColon } from '../../texts/formats';
import './ZonesPanel.css';

/** Shows the current zone, and lets the user switch to another one. */
export const ZonesPanel = memo(function ZonesPanel() {
  const { tLabel } = useLabelPreferences();
  // Called once for the panel and not in each row, so the number of zones doesn't multiply it.
  useZonesRemotePolling(true);
  return (
    <NowPlayingLayout id={ANCHORS.zonesSection} title={tLabel('Switch {{zone}}')}>
      <div className="zones-panel">
        <CurrentZoneHeader />
        <ZoneList />
        <AddZoneSection />
      </div>
    </NowPlayingLayout>
  );
});

function CurrentZoneHeader() {
  const { t } = useTranslation('playingBar');
  const zone = useAppSelector(selectCurrentZone);
  // `playing` can still be set while the player is stalled, so both are checked; the bars would
  // otherwise move without sound.
  const isPlaying = useAppSelector(({ player }) => player.playing && !player.isStalled);
  if (!zone) return null;
  return (
    <header className="zones-panel-current">
      <div className="zones-panel-line">
        {isPlaying && (
          // Animated with CSS transforms: an animated image would make the browser repaint all day.
          <span role="img" aria-label={t('Now playing')}>
            <PlayingBars />
          </span>
        )}
        <strong title={zone.name}>{zone.name}</strong>
      </div>
      <ZoneLocation zone={zone} />
      <ZoneMedia zone={zone} />
      <ZoneDeviceBadge zone={zone} />
    </header>
  );
}

/** The zone's location, on a line of its own, because there is too little space beside the zone's name. */
function ZoneLocation({ zone }: { zone: Zone }) {
  const location = useAppSelector(state => findLocationNameIfSeveral(zone, selectLocationNames(state)));
  return location ? (
    <span className="zones-panel-location" title={location}>
      {location}
    </span>
  ) : null;
}

/** The media that the zone plays. If they aren't in the library, the zone's description. */
function ZoneMedia({ zone }: { zone: Zone }) {
  const { t } = useTranslation('locations');
  const item = useAppSelector(state => selectLibraryItemByMedia(state, zone.mediaToPlay));
  const isLoading = useAppSelector(state => isMediaListLoading(state, zone.mediaToPlay));
  const route = mediaToRoute(zone.mediaToPlay);
  // A known item wins over the loading state, so a list that is loading again doesn't replace a
  // visible link with placeholders. Without a route there is nothing to link to, and the cases
  // below apply.
  if (item && route) {
    // The lower-case type serves both as the translation key and as the key of the icon.
    const type = item.type.toLowerCase();
    return (
      <Tooltip title={`${withColon(t(type))} ${item.name}`} placement="bottom">
        <Link to={route} className="zones-panel-line">
          {mediaTypeIcon(type, { size: 14 })}
          <span>{item.name}</span>
        </Link>
      </Tooltip>
    );
  }
  // Comes before the description, which would otherwise show briefly and then be replaced by the
  // link.
  if (isLoading) {
    return (
      <div className="zones-panel-line">
        <Skeleton width={14} height={14} radius={3} />
        <Skeleton width={140} height={14} />
      </div>
    );
  }
  return zone.description ? <p>{zone.description}</p> : null;
}

function ZoneDeviceBadge({ zone }: { zone: Zone }) {
  const { t } = useTranslation('playingBar');
  const online = useAppSelector(state => selectIsDeviceOnline(state, zone));
  const badge = useDeviceBadge(zone);
  // No badge means that there is nothing to show for this zone, in the header as well as in the
  // list.
  if (!badge) return null;
  const { label } = badge;
  // Only an exact `false` adds the note that the device is offline. Any other value of `online`
  // leaves the plain label.
  return (
    <DeviceSourceBadge
      {...badge}
      online={online}
      tooltipTitle={online === false ? `${label} — ${t('Device offline')}` : label}
    />
  );
}

function ZoneList() {
  const { tLabel } = useLabelPreferences();
  const zones = useAppSelector(selectOtherZones);
  // Drops the heading too if the current zone is the only one. The button for a new zone is
  // separate and stays.
  if (zones.length === 0) return null;
  return (
    <section id={ANCHORS.zonesListContainer}>
      <h3 className="playing-section-title">{tLabel('Select another zone', { ns: 'playingBar' })}</h3>
      {zones.map(zone => (
        <ZoneListItem key={zone.id} zone={zone} />
      ))}
    </section>
  );
}

function ZoneListItem({ zone }: { zone: Zone }) {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  // Being offline replaces the check of `active` instead of adding to it. An active zone that uses
  // a streaming device can be chosen online, but is locked offline.
  const isAvailable = isOffline ? isZoneAvailableOffline(zone) : zone.active;
  const refusal = isOffline
    ? t('Zone unavailable offline', 'This zone uses a streaming device and is unavailable offline')
    : t('Inactive', { ns: 'locations' });
  // This one value decides both the tooltip and the lock: `undefined` means no hint and a button
  // that works. So a locked zone always comes with an explanation.
  const reason = isAvailable ? undefined : refusal;

  // Closes the panel and the tour at once and doesn't wait for the switch. If switching fails, the
  // panel stays closed and a toast tells the user. The promise can be ignored because `switchZone`
  // catches its own errors.
  const choose = () => {
    dispatch(uiActions.collapseZones());
    dispatch(uiActions.closeZoneSelectionTour());
    void dispatch(switchZone(zone));
  };
  // The menu opens with a right click, which leaves the normal click to the button. `lockedBy` is
  // spread after `onClick`, so that its props win over the handler; keep that order. The device
  // badge is outside the button and thus not part of its name.
  return (
    <ZoneActionsMenu zone={zone} trigger={['contextMenu']}>
      <div className="zones-panel-zone">
        <Tooltip title={reason} placement="left">
          <button type="button" onClick={choose} {...lockedBy(reason)}>
            <SpeakerIcon size={20} />
            <span title={zone.name}>
              {zone.name}
              <ZoneLocation zone={zone} />
            </span>
          </button>
        </Tooltip>
        <ZoneDeviceBadge zone={zone} />
      </div>
    </ZoneActionsMenu>
  );
}

/**
 * Separate from `AddZone` because hooks can't be called conditionally: `useAddZone` needs a
 * location, and without a current zone there is none.
 */
function AddZoneSection() {
  const locationId = useAppSelector(state => selectCurrentZone(state)?.locationId);
  return locationId ? <AddZone locationId={locationId} /> : null;
}

function AddZone({ locationId }: { locationId: string }) {
  const { tLabel } = useLabelPreferences();
  const lockReason = useOfflineReason();
  // `isBusy` covers loading the subscription level, and also creating the zone if that happens
  // without a dialog. Once the dialog is open, the button is no longer busy. If the answer has no
  // level, `createsWithoutLevel` makes the click create the zone directly, as there are no costs
  // to explain.
  const { askWithLevel, isBusy } = useAddZone(locationId);
  return (
    <footer className="zones-panel-add">
      <BaseButton
        size="small"
        icon={<PlusIcon />}
        title={tLabel('Add zone')}
        loading={isBusy}
        lockReason={lockReason}
        onClick={() => askWithLevel({ createsWithoutLevel: true })}
      />
    </footer>
  );
}
