/*
 * Shows a switch and a slider for the crossfade and sends changes either to the remote device or
 * to this player and the user's settings. What is shown comes from the store, and handlers update
 * it there before the delayed save where they can. Saves go through one debounced function, so a
 * quick series of changes ends in a single command or request with the last value.
 */
import { Slider, Switch } from 'antd';
import { useTranslation } from 'react-i18next';
import { userApi } from '../../core/auth/userApi';
import { logError } from '../../core/log';
import { inOrder } from '../../core/requests/inOrder';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { description } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { CrossfadeIcon } from '../../kit/icons/playerIcons';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { setRemoteCrossfade } from '../../playback/commands/commandOperations';
import {
  applyRemoteCrossfade,
  setCrossfadeDuration,
  setCrossfadeEnabled,
} from '../../playback/state/playerChanges';
import type { RemoteCrossfade } from '../../playback/state/playerTypes';
import { isRemoteOnline, remoteSupportsCommand } from '../../playback/state/playerSelectors';
import { useDebouncedSave } from './useDebouncedSave';
import './CrossfadeSection.css';

/**
 * In seconds. The default must lie between the limits, because it is used as a length without
 * another check.
 */
const [MIN_S, DEFAULT_S, MAX_S] = [3, 6, 12];

/**
 * For example, 2 becomes 3, 20 becomes 12, and 8 stays 8.
 */
const withinLimits = (seconds: number) => Math.min(Math.max(seconds, MIN_S), MAX_S);

/** Never rejects: the player uses the new length even if it could not be saved. */
const save = (seconds: number) =>
  inOrder('crossfade', () => userApi.updateUserSettings({ crossFadeDuration: seconds })).catch(error =>
    logError('Failed to save the crossfade:', error),
  );

/** Crossfade of this player, or of the current zone's device. */
export function CrossfadeSection() {
  const { t } = useTranslation(['account', 'playingBar']);
  const dispatch = useAppDispatch();
  const isRemote = useAppSelector(state => remoteSupportsCommand(state, 'set_crossfade'));
  const isOnline = useAppSelector(isRemoteOnline);
  const onDevice = useAppSelector(({ player }) => player.remoteCrossfade);
  const isOnHere = useAppSelector(({ player }) => player.crossfadeEnabled);
  const secondsHere = useAppSelector(({ player }) => player.crossfadeDuration);
  // Null for this player, and also for a device whose crossfade is not in the store yet. In both
  // cases the values of this player are shown.
  const known = isRemote ? onDevice : null;
  const isOn = known ? known.enabled : isOnHere;
  const shown = known ? known.durationS : secondsHere;
  // A length of 0 stands for "off", so it becomes the default of 6 here rather than the minimum of
  // 3.
  const seconds = withinLimits(shown || DEFAULT_S);
  // Only a remote device can be offline here. This player's own crossfade can always be changed.
  const isDisabled = isRemote && !isOnline;
  const lockReason = isDisabled ? t('Device offline', { ns: 'playingBar' }) : undefined;

  // A waiting change keeps the `isRemote` of the render in which it was made, so it still goes to
  // the right target if the user switches zones before the delay ends. The user's settings hold a
  // single number, in which 0 means off. A device gets the flag and the length separately.
  const keep = useDebouncedSave(({ enabled, durationS }: RemoteCrossfade) => {
    if (isRemote) void dispatch(setRemoteCrossfade({ enabled, durationS }));
    else void save(enabled ? durationS : 0);
  });
  const toggle = (enabled: boolean) => {
    if (isRemote) {
      // The device keeps its length when it is switched on or off, except that one below the
      // minimum, such as 0, is sent as 6. The delay of 0 also cancels a slider change that is
      // still waiting, so that the older value can't follow the switch.
      keep({ enabled, durationS: shown < MIN_S ? DEFAULT_S : shown }, 0);
      return;
    }
    // This player does not remember its former length: switching off stores 0, and switching on
    // starts again at 6 seconds.
    dispatch(setCrossfadeEnabled(enabled));
    dispatch(setCrossfadeDuration(enabled ? DEFAULT_S : 0));
    keep({ enabled, durationS: DEFAULT_S }, 0);
  };
  const slide = (value: number) => {
    const durationS = withinLimits(value);
    const crossfade = { enabled: true, durationS };
    // The store changes at once, since the slider takes its value from there and would otherwise
    // jump back during the delay.
    dispatch(isRemote ? applyRemoteCrossfade(crossfade) : setCrossfadeDuration(durationS));
    keep(crossfade);
  };

  return (
    <SettingsSection title={t('Crossfade')} subtitle={t('CrossfadeSubtitle')} collapsible={false}>
      <Tooltip title={lockReason}>
        <div className={`settings-box crossfade-box ${isDisabled ? 'is-disabled' : ''}`}>
          <div className="settings-row">
            <CrossfadeIcon size={20} />
            <span className="crossfade-name">{t('Crossfade duration')}</span>
            <span aria-live="polite">{isOn && !isDisabled && `${seconds}s`}</span>
            <Switch
              {...description(lockReason)}
              aria-label={t('Crossfade')}
              checked={isOn}
              disabled={isDisabled}
              onChange={toggle}
            />
          </div>
          {isOn && (
            <Slider
              min={MIN_S}
              max={MAX_S}
              value={seconds}
              disabled={isDisabled}
              marks={{ [MIN_S]: `${MIN_S}s`, [MAX_S]: `${MAX_S}s` }}
              tooltip={{ formatter: value => `${value}s` }}
              ariaLabelForHandle={t('Crossfade duration')}
              onChange={slide}
            />
          )}
        </div>
      </Tooltip>
    </SettingsSection>
  );
}
