/*
 * Chooses the buttons at the right of the playing bar from two conditions: whether the bar is for
 * an admin, and whether a device plays the zone. The queue and zones buttons are defined here;
 * they read the panel state from the store and dispatch a toggle, so they also follow changes made
 * elsewhere, for instance by a tour. Their ids serve as anchors for the tour.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useLabelPreferences } from '../../core/labels';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { IconButton } from '../../kit/buttons/IconButton';
import { ZonesIcon } from '../../kit/icons/navigationIcons';
import { QueueIcon } from '../../kit/icons/playerIcons';
import { CastButton } from '../cast/CastButton';
import { CrossfadeButton } from '../controls/CrossfadeButton';
import { VolumeStrip } from '../controls/VolumeStrip';
import { FullScreenButton } from '../fullScreen/FullScreenButton';
import { MiniPlayerButton } from '../miniPlayer/MiniPlayerButton';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import './PlayingBarExtras.css';
import { StreamingDeviceTag } from './StreamingDeviceTag';

/**
 * Shared by the queue and zones buttons, so that their icons match.
 */
const ICON_SIZE = 19;

/** The buttons at the right of the playing bar. */
export const PlayingBarExtras = memo(function PlayingBarExtras({ forAdmin = false }: { forAdmin?: boolean }) {
  const isDeviceZone = useAppSelector(isRemotePlaybackActive);
  // A user without a device zone gets seven controls, from casting to full screen. With a device
  // zone, zones, crossfade, volume and the device tag remain. An admin gets volume and full
  // screen, or volume alone in a device zone.
  return (
    <div className="playing-bar-extras">
      {!forAdmin && !isDeviceZone && <CastButton />}
      {!forAdmin && !isDeviceZone && <QueueButton />}
      {!forAdmin && <ZonesButton />}
      {!forAdmin && <CrossfadeButton />}
      <VolumeStrip />
      {!forAdmin && !isDeviceZone && <MiniPlayerButton />}
      {!isDeviceZone && <FullScreenButton />}
      {!forAdmin && isDeviceZone && <StreamingDeviceTag />}
    </div>
  );
});

function QueueButton() {
  const { t } = useTranslation(['playingBar', 'controls']);
  const dispatch = useAppDispatch();
  // Selects a boolean and not the queue itself, so the button redraws when the queue becomes empty
  // or filled, not for each track.
  const isEmpty = useAppSelector(({ player }) => player.queue.length === 0);
  // The panel's flag can still say open when the last track has left the queue. The button is then
  // disabled and must not look active.
  const isOpen = useAppSelector(({ ui }) => !ui.queueCollapsed) && !isEmpty;
  return (
    <IconButton
      id={ANCHORS.playbackQueueButton}
      className={isOpen ? 'active-icon-button' : ''}
      label={t('Queue')}
      icon={<QueueIcon size={ICON_SIZE} active={isOpen} />}
      active={isOpen}
      disabled={isEmpty}
      tooltip={isEmpty ? t('The queue is empty') : undefined}
      onClick={() => dispatch(uiActions.toggleQueue())}
    />
  );
}

/**
 * Unlike the queue button, it is never disabled, and its class hides it on tablets. The label goes
 * through tLabel because accounts can have their own word for a zone.
 */
function ZonesButton() {
  const { tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(({ ui }) => !ui.zonesCollapsed);
  return (
    <IconButton
      id={ANCHORS.zonesButton}
      className={`tablet-hidden ${isOpen ? 'active-icon-button' : ''}`}
      label={tLabel('Switch {{zone}}')}
      icon={<ZonesIcon size={ICON_SIZE} active={isOpen} />}
      active={isOpen}
      onClick={() => dispatch(uiActions.toggleZones())}
    />
  );
}
