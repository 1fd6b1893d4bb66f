/*
 * Shows a two-step tour while the current zone plays on a streaming device. `useStart` decides
 * when it opens: it waits for an anchor, notes the device type in `openedTours` and sets a flag in
 * the store. `RemoteDeviceTour` turns that flag into a `Panel`, or clears it once the zone, the
 * user's role or another tour rules the tour out. The panel supplies texts and buttons, and
 * `AnchoredTour` handles placement and focus.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin, selectUserId } from '../../core/auth/authSelectors';
import { isImpersonating } from '../../core/auth/impersonation';
import { playerName } from '../../core/config';
import { ANCHOR_CLASSES, ANCHORS } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { getZoneDeviceKind } from '../../core/zones/deviceCapabilities';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { DeviceKind, Zone } from '../../core/zones/zoneTypes';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import {
  NextIcon,
  PauseIcon,
  PlayIcon,
  PreviousIcon,
  StreamingDeviceIcon,
  VolumeIcon,
} from '../../kit/icons/playerIcons';
import { playingSourceIcon } from '../../kit/icons/sourceIcons';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { useDeviceBadge } from '../../playback/device/useDeviceBadge';
import { RichText, type Values } from '../../texts/RichText';
import { AnchoredTour } from './AnchoredTour';
import { awaitAnchor } from './awaitAnchor';
import { dismissRemoteDeviceTour, isRemoteDeviceTourDismissed, openedTours } from './tourDismissals';
import { TourLine } from './TourLine';

const TAG = [`#${ANCHORS.remoteDeviceTag}`];
/**
 * Ordered by preference, because the first visible match counts: the play controls come first, and
 * the whole playing bar is the last resort.
 */
const BUTTONS = [
  `.${ANCHOR_CLASSES.playingBarDesktop} .${ANCHOR_CLASSES.playControls}`,
  `.${ANCHOR_CLASSES.playControls}`,
  `#${ANCHORS.playbackControls}`,
  `.${ANCHOR_CLASSES.playingBarDesktop}`,
  `#${ANCHORS.playingBar}`,
];
const POLLING = { delayMs: 400, everyMs: 200, maxChecks: 16 };

/**
 * Explains that the music plays on a device, and what the user can control from here. The tour opens once per session
 * for each type of device.
 */
export function RemoteDeviceTour() {
  const isPhone = useIsMobile();
  const zone = useAppSelector(selectCurrentZone);
  // May be null, in which case the tour neither starts nor renders. Both the zone and the live
  // progress feed into it, so it can change while the zone stays the same.
  const kind = useAppSelector(({ player }) => getZoneDeviceKind(zone, player.remoteLiveProgress));
  const isOpen = useAppSelector(({ ui }) => ui.remoteDeviceTourOpen);
  // One boolean for all conditions, so the component renders again when the verdict flips and not
  // on each change behind it. The last two conditions give the other tours precedence over this
  // one.
  const isAllowed = useAppSelector(
    state =>
      isStreamingDeviceZone(selectCurrentZone(state)) &&
      !selectIsBrandAdmin(state) &&
      !state.ui.tourOpen &&
      !state.ui.zoneSelectionTourOpen,
  );
  // Passing null instead of the kind makes the effect run again and end a wait that is still going
  // on.
  useStart(isAllowed && !isPhone ? kind : null, zone?.id);

  const dispatch = useAppDispatch();
  // Hiding the panel would not be enough: with the flag still set, the tour would reappear as soon
  // as the other tour closes or the user returns to a device zone.
  useEffect(() => {
    if (isOpen && !isAllowed) dispatch(uiActions.closeRemoteDeviceTour());
  }, [dispatch, isOpen, isAllowed]);

  if (isPhone || !isOpen || !isAllowed || !zone || !kind) return null;
  // The key remounts the panel when the device type changes, so the tour for the new type begins
  // at its first step.
  return <Panel key={kind} kind={kind} zone={zone} />;
}

function useStart(kind: DeviceKind | null, zoneId: string | undefined) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  useEffect(() => {
    if (!userId || !kind || isImpersonating()) return;
    // Two separate memories: a dismissal is kept per user and device type and comes from the
    // "Don't show again" button, while `openedTours` also covers tours that were merely closed.
    if (isRemoteDeviceTourDismissed(userId, kind) || openedTours().has(kind)) return;
    // The return value serves as the effect's cleanup, so a change of user, device type or zone
    // ends the current wait. The type is noted in the callback and not before, so a wait that was
    // cut short leaves the tour free to start later.
    return awaitAnchor([...TAG, ...BUTTONS], POLLING, () => {
      // The tour also opens if no anchor was found, because some pages have no player.
      openedTours().add(kind);
      dispatch(uiActions.openRemoteDeviceTour());
    });
  }, [dispatch, userId, kind, zoneId]);
}

function Panel({ kind, zone }: { kind: DeviceKind; zone: Zone }) {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const [current, setCurrent] = useState(0);
  const device = useDevice(zone, kind);

  // The second step depends on the device type, the first one doesn't. Each lists both sets of
  // anchors in a different order: the first step prefers the device's tag and the second the
  // player buttons, and each falls back to the other set.
  const steps = [
    {
      title: t('Playing on a streaming device'),
      lines: [
        device.name ? (
          <Text
            textKey="This zone is linked to the device"
            values={{ device: device.name }}
            deviceIcon={device.icon}
          />
        ) : (
          t('This zone is linked to a streaming device.')
        ),
        <Text key="where" textKey="Music plays on the device itself — not in this browser tab." />,
      ],
      anchors: [...TAG, ...BUTTONS],
    },
    kind === 'devodozu'
      ? {
          title: t('DevodoZu controls'),
          lines: [
            <Text key="refresh" textKey="DevodoZu only supports refreshing content from this app." />,
            t(
              "To change what's playing, select a playlist, station, or schedule. That refreshes the content on the device.",
            ),
            <Text
              key="controls"
              textKey="Play, pause, skip, and volume are controlled on the DevodoZu device — those buttons stay disabled here."
            />,
          ],
          anchors: [...BUTTONS, ...TAG],
        }
      : {
          title: t(['dudezidControlsTitle', 'Orvalia Dudezid Player controls'], { playerName }),
          lines: [
            <Text key="controls" textKey="dudezidControls" values={{ playerName }} />,
            <Text
              key="progress"
              textKey="The progress bar reflects live playback on the device and can't be scrubbed from here."
            />,
          ],
          anchors: [...BUTTONS, ...TAG],
        },
  ];
  const isLast = current === steps.length - 1;
  const close = () => dispatch(uiActions.closeRemoteDeviceTour());
  // Records the dismissal before closing. Plain closing leaves no such record, so the tour may
  // come back in a later session.
  const dismiss = () => {
    if (userId) dismissRemoteDeviceTour(userId, kind);
    close();
  };
  // `actionsRender` replaces Ant Design's own buttons, so these have to change `current`
  // themselves. The button that leads on must stay last, because `AnchoredTour` focuses the last
  // button of the actions.
  return (
    <AnchoredTour
      className="remote-device-tour"
      current={current}
      steps={steps.map(({ title, lines, anchors }) => ({
        title,
        anchors,
        placement: 'top',
        description: (
          <TourLine icon={<StreamingDeviceIcon size={36} />}>
            {lines.map((line, index) => (
              <p key={index}>{line}</p>
            ))}
          </TourLine>
        ),
      }))}
      actionsRender={() => (
        <>
          <BaseButton size="small" title={t("Don't show again")} onClick={dismiss} />
          {current > 0 && (
            <BaseButton size="small" title={t('Back')} onClick={() => setCurrent(current - 1)} />
          )}
          <WhiteButton
            size="small"
            title={isLast ? t('Got it') : t('TOUR_NEXT', { ns: 'tour' })}
            onClick={() => (isLast ? close() : setCurrent(current + 1))}
          />
        </>
      )}
      onChange={setCurrent}
      onClose={close}
    />
  );
}

/** Name and icon of the device, as the zones panel shows them. */
function useDevice(zone: Zone, kind: DeviceKind): { name?: string; icon: ReactNode } {
  // The badge wins if there is one. Otherwise `||` skips an empty name as well as a missing one
  // and tries the serial number. If that is missing too, `name` stays empty and the panel uses its
  // sentence without a device name.
  const badge = useDeviceBadge(zone);
  if (badge) return { name: badge.label, icon: playingSourceIcon(badge.sourceIcon, true) };
  return {
    name: zone.device?.name || zone.device?.serialNumber,
    icon: playingSourceIcon(kind === 'devodozu' ? 'devodoZu' : 'dudezid', true),
  };
}

type TextProps = { textKey: string; values?: Values; deviceIcon?: ReactNode };

/**
 * `deviceIcon` matters just for texts with a `deviceChip`. The chip component is declared further
 * down, which works because it is first read when a `Text` renders.
 */
const Text = ({ textKey, values, deviceIcon }: TextProps) => (
  <RichText
    ns="playingBar"
    textKey={textKey}
    values={values}
    tags={{
      bold: <strong />,
      deviceChip: <RemoteDeviceTourChip icon={deviceIcon} />,
      playChip: <RemoteDeviceTourChip icon={<PlayIcon size={14} />} />,
      pauseChip: <RemoteDeviceTourChip icon={<PauseIcon size={14} />} />,
      prevChip: <RemoteDeviceTourChip icon={<PreviousIcon size={14} />} />,
      nextChip: <RemoteDeviceTourChip icon={<NextIcon size={14} />} />,
      volumeChip: <RemoteDeviceTourChip icon={<VolumeIcon size={14} />} />,
    }}
  />
);

/** A word of the text that looks like a button of the player or like the device's badge. */
const RemoteDeviceTourChip = ({ icon, children }: { icon: ReactNode; children?: ReactNode }) => (
  <span className="remote-device-tour-chip">
    <span className="remote-device-tour-chip-icon" aria-hidden>
      {icon}
    </span>
    <span className="remote-device-tour-chip-text">{children}</span>
  </span>
);
