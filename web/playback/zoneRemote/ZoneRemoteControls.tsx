import { Popover } from 'antd';
import {
  memo,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  type KeyboardEvent,
  type ReactNode,
} from 'react';
import { useTranslation } from 'react-i18next';
import { formatDuration } from '../../core/playback/formatDuration';
import { useAppSelector } from '../../core/store/hooks';
import { getZoneDeviceCapabilities } from '../../core/zones/deviceCapabilities';
import { isDeviceTransitioningState } from '../../core/zones/deviceRules';
import type { Zone, ZoneCommandType } from '../../core/zones/zoneTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { NextIcon, PauseIcon, PlayIcon, PreviousIcon, VolumeLevelIcon } from '../../kit/icons/playerIcons';
import { VolumeSlider } from '../../kit/fields/VolumeSlider';
import { MenuShade } from '../../kit/menus/MenuShade';
import { returnFocus } from '../../kit/screen/keepFocus';
import { stopEvent } from '../../kit/screen/stopEvent';
import '../controls/PlaybackProgressBar.css';
import { selectIsDeviceOnline } from '../state/playerSelectors';
import { useZoneButtons, useZoneVolume } from './useZoneRemote';
import './ZoneRemoteControls.css';

const CLOCK_TICK_MS = 250;

type Variant = 'default' | 'header' | 'nowPlaying' | 'card';

type ZoneRemoteControlsProps = {
  zone: Zone;
  variant?: Variant;
  /** Smaller buttons, for the variant "header" only. */
  compact?: boolean;
};

/** Controls the device of any zone. Renders nothing if the device accepts no commands. */
export const ZoneRemoteControls = memo(function ZoneRemoteControls(props: ZoneRemoteControlsProps) {
  const capabilities = getZoneDeviceCapabilities(props.zone);
  if (!capabilities?.remoteControls) return null;
  return <Controls key={props.zone.id} {...props} commands={capabilities.commands} />;
});

const LOOKS: Record<Variant, { row: string; button: string }> = {
  default: { row: '', button: '' },
  header: { row: 'zone-header-remote-controls', button: 'zone-header-remote-btn' },
  nowPlaying: { row: 'zone-now-playing-remote-controls__buttons', button: '' },
  card: { row: '', button: 'zone-card-remote-control' },
};

function Controls({
  zone: record,
  variant = 'default',
  compact,
  commands,
}: ZoneRemoteControlsProps & { commands: readonly ZoneCommandType[] }) {
  const { t } = useTranslation(['locations', 'playingBar', 'playlist', 'controls']);
  const online = useAppSelector(state => selectIsDeviceOnline(state, record));
  const zone = { ...record, online };
  const { send, pending, isPlaying } = useZoneButtons(zone);
  const { durationMs = 0, positionMs = 0, volume = 0, state } = zone.playing?.metadata ?? {};
  const isTransitioning = isDeviceTransitioningState(state);
  const isLocked = zone.online !== true || pending !== null;
  const look = LOOKS[variant];
  const tooltip = zone.online === true ? undefined : t('Device offline');

  const playLabel = isPlaying ? 'Pause' : 'Play';
  const play = commands.includes('pause') && (
    <IconButton
      className={`${look.button} ${variant === 'header' ? 'zone-header-remote-btn--primary' : ''}`}
      label={t(playLabel)}
      icon={
        isTransitioning || pending === 'pause' || pending === 'resume' ? (
          <Busy />
        ) : isPlaying ? (
          <PauseIcon />
        ) : (
          <PlayIcon />
        )
      }
      disabled={isLocked || isTransitioning}
      tooltip={tooltip}
      onClick={() => void send(isPlaying ? 'pause' : 'resume')}
    />
  );
  const skip = (type: 'next' | 'previous', label: string, icon: ReactNode) =>
    commands.includes(type) && (
      <IconButton
        className={look.button}
        label={t(label)}
        icon={pending === type ? <Busy /> : icon}
        disabled={isLocked}
        tooltip={tooltip}
        data-each-click
        onClick={() => void send(type)}
      />
    );
  const isRoomy = variant === 'header' || variant === 'nowPlaying';
  const previous = isRoomy && skip('previous', 'Previous', <PreviousIcon />);

  return (
    // A click must not reach the card or row around the buttons.
    <div
      role="presentation"
      className={variant === 'nowPlaying' ? 'zone-now-playing-remote-controls' : ''}
      onClick={stopEvent}
    >
      <div
        className={`zone-remote-controls ${look.row} ${compact && variant === 'header' ? 'zone-header-remote-controls--compact' : ''}`}
      >
        {variant === 'nowPlaying' && previous}
        {play}
        {variant !== 'nowPlaying' && previous}
        {skip('next', 'Next', <NextIcon />)}
        {commands.includes('set_volume') && (
          <ZoneVolume zone={zone} deviceVolume={volume / 100} className={look.button} />
        )}
      </div>
      {variant === 'nowPlaying' && durationMs > 0 && (
        <ZoneProgress
          durationMs={durationMs}
          positionMs={Math.max(0, positionMs)}
          isRunning={zone.online === true && isPlaying && !isTransitioning}
          reason={tooltip ?? t('Steered on the device itself')}
        />
      )}
    </div>
  );
}

const Busy = () => <span className="zone-remote-busy" />;

type ZoneVolumeProps = { zone: Zone; deviceVolume: number; className: string };

function ZoneVolume({ zone, deviceVolume, className }: ZoneVolumeProps) {
  const { t } = useTranslation(['locations', 'playingBar', 'playlist', 'controls']);
  const { volume, move, send } = useZoneVolume(zone, deviceVolume);
  const [isOpen, setIsOpen] = useState(false);
  const isOnline = zone.online === true;
  return (
    <>
      {isOpen && isOnline && <MenuShade onClose={() => setIsOpen(false)} />}
      <Popover
        trigger="click"
        placement="topRight"
        arrow={false}
        destroyOnHidden
        open={isOpen && isOnline}
        onOpenChange={setIsOpen}
        content={
          <FocusedSlider onLeave={() => setIsOpen(false)}>
            <VolumeSlider
              isEnabled={isOnline}
              value={volume}
              ariaLabel={t('Volume')}
              onChange={move}
              onChangeEnd={send}
            />
          </FocusedSlider>
        }
      >
        <span className="zone-remote-volume-button">
          <IconButton
            className={className}
            label={t('Volume')}
            icon={<VolumeLevelIcon volume={volume} />}
            disabled={!isOnline}
            tooltip={isOnline ? undefined : t('Device offline')}
          />
        </span>
      </Popover>
    </>
  );
}

/**
 * Popovers are rendered at the end of the page, so Tab doesn't lead from a button to its popover. Instead, this one
 * gets the focus when it opens, and Tab closes it.
 */
function FocusedSlider({ onLeave, children }: { onLeave: () => void; children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const giveBack = returnFocus();
    box.current?.querySelector<HTMLElement>('[role="slider"]')?.focus({ preventScroll: true });
    return giveBack;
  }, []);
  const pressKey = (event: KeyboardEvent) => {
    if (event.key !== 'Tab') return;
    event.preventDefault();
    onLeave();
  };
  return (
    <div ref={box} role="presentation" className="zone-remote-volume" onKeyDown={pressKey}>
      {children}
    </div>
  );
}

type ZoneProgressProps = { durationMs: number; positionMs: number; isRunning: boolean; reason: string };

/** The playback position. Between two reports of the device it advances by itself. */
function ZoneProgress({ durationMs, positionMs, isRunning, reason }: ZoneProgressProps) {
  const { t } = useTranslation(['locations', 'playingBar', 'playlist', 'controls']);
  const [clock, setClock] = useState({ from: positionMs, passed: 0 });
  if (clock.from !== positionMs) setClock({ from: positionMs, passed: 0 });
  const position = Math.min(positionMs + clock.passed, durationMs);
  useEffect(() => {
    if (!isRunning) return;
    const advance = () => setClock(({ from, passed }) => ({ from, passed: passed + CLOCK_TICK_MS }));
    const timer = setInterval(advance, CLOCK_TICK_MS);
    return () => clearInterval(timer);
  }, [isRunning]);

  return (
    <div className="zone-now-playing-progress song-progress-bar song-progress-bar--disabled">
      <span>{formatDuration(position / 1_000)}</span>
      <VolumeSlider
        isEnabled={false}
        reason={reason}
        value={position / durationMs}
        ariaLabel={t('Playback progress')}
        valueText={formatDuration(position / 1_000)}
        onChange={() => {}}
      />
      <span>{formatDuration(durationMs / 1_000)}</span>
    </div>
  );
}
