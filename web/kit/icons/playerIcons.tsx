/*
 * Draws the icons of the player: playback, queue, volume, output devices and window modes. Most
 * are plain shapes in the frame of `Icon`. The volume icons are built in layers: a shared speaker
 * outline, a frame that adds waves to it, one component per level, and `VolumeLevelIcon`, which
 * picks the level from a number.
 */
import { Icon, type IconProps } from './Icon';

export const PlayIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      className="icon-solid"
      d="M5.8 4.3c0-.9 1-1.5 1.8-1l12 7.7c.7.5.7 1.5 0 2l-12 7.7c-.8.5-1.8-.1-1.8-1z"
    />
  </Icon>
);

/**
 * The bars span 5.5 to 10.1 and 13.9 to 18.5, so they are symmetrical around 12.
 */
export const PauseIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-solid" x="5.5" y="4" width="4.6" height="16" rx="1.3" />
    <rect className="icon-solid" x="13.9" y="4" width="4.6" height="16" rx="1.3" />
  </Icon>
);

export const PreviousIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      className="icon-solid"
      d="M19 5.6v12.8c0 .8-.9 1.3-1.6.8l-8.9-6.1v5.4a1.1 1.1 0 0 1-2.2 0v-13a1.1 1.1 0 0 1 2.2 0v5.4l8.9-6.1c.7-.5 1.6 0 1.6.8z"
    />
  </Icon>
);

/**
 * Mirror image of `PreviousIcon`: each x becomes 24 - x, so its edge at 19 is at 5 here. Change
 * both together, or the pair looks uneven beside the play button.
 */
export const NextIcon = (props: IconProps) => (
  <Icon {...props}>
    <path
      className="icon-solid"
      d="M5 5.6v12.8c0 .8.9 1.3 1.6.8l8.9-6.1v5.4a1.1 1.1 0 0 0 2.2 0v-13a1.1 1.1 0 0 0-2.2 0v5.4L6.6 4.8C5.9 4.3 5 4.8 5 5.6z"
    />
  </Icon>
);

export const ShuffleIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M3.5 7h3c5 0 5.5 10 10.5 10h3.5m0 0-2.7-2.7m2.7 2.7-2.7 2.7M3.5 17h3c1.7 0 2.9-1.2 3.9-2.8M13.6 9.8C14.6 8.2 15.5 7 17 7h3.5m0 0-2.7-2.7M20.5 7l-2.7 2.7" />
  </Icon>
);

export const QueueIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="4" y="4.5" width="16" height="5.5" rx="2.2" />
    <path d="M4 14.5h16M4 19h16" />
  </Icon>
);

export const CrossfadeIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4 6v12M20 6v12M7.5 8l9 8M7.5 16l9-8" />
  </Icon>
);

/**
 * Ends at x = 12, which leaves the right half of the box to the waves.
 */
const SPEAKER = 'M4 9.5v5h3.5L12 18.5v-13L7.5 9.5z';

/**
 * The speaker is the same at all levels, so only the waves change while the volume is adjusted.
 */
const VolumeFrame = ({ waves, ...props }: IconProps & { waves: string }) => (
  <Icon {...props}>
    <path className="icon-body" d={SPEAKER} />
    <path d={waves} />
  </Icon>
);

/**
 * Its inner arc equals the one of `VolumeMediumIcon`, so going from medium to high only adds the
 * outer arc.
 */
export const VolumeHighIcon = (props: IconProps) => (
  <VolumeFrame {...props} waves="M15.5 9.2a4 4 0 0 1 0 5.6M18 6.5a7.8 7.8 0 0 1 0 11" />
);

export const VolumeMediumIcon = (props: IconProps) => (
  <VolumeFrame {...props} waves="M15.5 9.2a4 4 0 0 1 0 5.6" />
);

export const VolumeLowIcon = (props: IconProps) => (
  <VolumeFrame {...props} waves="M15 10.8a1.8 1.8 0 0 1 0 2.4" />
);

/**
 * A cross takes the place of the waves, centred on 12 vertically as they are.
 */
export const VolumeMutedIcon = (props: IconProps) => (
  <VolumeFrame {...props} waves="m15.5 9.7 4.6 4.6m0-4.6-4.6 4.6" />
);

/** The speaker that fits a volume from 0 to 1. */
export function VolumeLevelIcon({ volume, ...props }: IconProps & { volume: number }) {
  // The checks run from loud to quiet, and each limit belongs to the louder icon: 0.7 is high,
  // 0.69 and 0.4 are medium, 0.39 is low.
  if (volume >= 0.7) return <VolumeHighIcon {...props} />;
  if (volume >= 0.4) return <VolumeMediumIcon {...props} />;
  // Any volume above zero, even 0.01, shows a wave. Zero, negative numbers and `NaN` all show the
  // muted icon.
  return volume > 0 ? <VolumeLowIcon {...props} /> : <VolumeMutedIcon {...props} />;
}

export const VolumeIcon = VolumeHighIcon;
/**
 * Always active, because `active` follows the spread; the look is otherwise that of the medium
 * volume.
 */
export const SpeakerIcon = (props: IconProps) => <VolumeMediumIcon {...props} active />;

export const DeviceSpeakerIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3.5" y="3.5" width="10.5" height="17" rx="2.5" />
    <circle className="icon-body" cx="8.75" cy="14.5" r="2.6" />
    <path d="M8.75 7.5v.1M17.5 9.5h1a2 2 0 0 1 2 2v7a2 2 0 0 1-2 2h-1" />
  </Icon>
);

/**
 * Both arcs are centred on the dot at (4, 19), with radii of 7 and 3.3, so they must move together
 * with it.
 */
export const CastIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M4 8.5V7a2 2 0 0 1 2-2h12a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2h-3M4 12a7 7 0 0 1 7 7M4 15.7A3.3 3.3 0 0 1 7.3 19M4 19v.1" />
  </Icon>
);

export const StreamingDeviceIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect className="icon-body" x="3.5" y="12" width="17" height="6.5" rx="2" />
    <path d="M9 8.3a4.3 4.3 0 0 1 6 0M6.7 5.5a7.6 7.6 0 0 1 10.6 0" />
  </Icon>
);

export const FullscreenIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M14 4.5h5.5V10M19 5l-5.5 5.5M10 19.5H4.5V14M5 19l5.5-5.5" />
  </Icon>
);

/**
 * The corners of these arrows lie near the centre, at (13.5, 10.5) and (10.5, 13.5); in
 * `FullscreenIcon` they lie at the outside.
 */
export const ExitFullscreenIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M19 10.5h-5.5V5m.5 5 5.5-5.5M5 13.5h5.5V19m-.5-5-5.5 5.5" />
  </Icon>
);

/**
 * The large frame is left open at the bottom right, from (20.5, 10) to (10, 18.5), so that its
 * outline doesn't touch the small window.
 */
export const MiniPlayerIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M20.5 10V7A2.5 2.5 0 0 0 18 4.5H6A2.5 2.5 0 0 0 3.5 7v9A2.5 2.5 0 0 0 6 18.5h4" />
    <rect className="icon-solid" x="13" y="12.5" width="8.5" height="7" rx="1.8" />
  </Icon>
);

export const WebIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3.5" y="5" width="17" height="14" rx="2.5" />
    <path d="M3.5 9.5h17M6.5 7.3v.1M9 7.3v.1" />
  </Icon>
);

export const PhoneIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="7" y="3.5" width="10" height="17" rx="2.5" />
    <path d="M11 17.5h2" />
  </Icon>
);

export const DesktopIcon = (props: IconProps) => (
  <Icon {...props}>
    <rect x="3.5" y="4.5" width="17" height="11.5" rx="2" />
    <path d="M9 20h6M12 16v4" />
  </Icon>
);
