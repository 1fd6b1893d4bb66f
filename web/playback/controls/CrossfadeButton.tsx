/*
 * Renders a toggle that shows whether crossfade is on and switches it in the page's own player
 * state or on the zone's device. The target depends on whether that device supports the
 * `set_crossfade` command. Without the permission, or while a device plays that lacks the command,
 * nothing is rendered.
 */
import { memo, type MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { isGranted } from '../../core/auth/permissions';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { IconButton } from '../../kit/buttons/IconButton';
import { CrossfadeIcon } from '../../kit/icons/playerIcons';
import { setRemoteCrossfade } from '../commands/commandOperations';
import { setCrossfadeEnabled } from '../state/playerChanges';
import { isRemoteOnline, isRemotePlaybackActive, remoteSupportsCommand } from '../state/playerSelectors';

/**
 * A shorter duration of the page is not sent to a device: `DEFAULT_S` takes its place.
 */
const MIN_DEVICE_CROSSFADE_S = 3;
const DEFAULT_S = 6;

/** Switches the crossfade of this page or of the zone's device. A double click opens its settings. */
export const CrossfadeButton = memo(function CrossfadeButton() {
  const { t } = useTranslation(['account', 'playingBar']);
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  const isAllowed = useAppSelector(({ auth }) => isGranted(auth.user, 'crossfade:reproduce'));
  const isRemote = useAppSelector(state => remoteSupportsCommand(state, 'set_crossfade'));
  const isOnline = useAppSelector(isRemoteOnline);
  const onDevice = useAppSelector(({ player }) => player.remoteCrossfade);
  const isOnHere = useAppSelector(({ player }) => player.crossfadeEnabled);
  const durationHere = useAppSelector(({ player }) => player.crossfadeDuration);
  const isControllable = useAppSelector(state => isRemote || !isRemotePlaybackActive(state));
  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // on each render.
  if (!isAllowed || !isControllable) return null;

  // Until the device has reported its crossfade, the page's setting stands in for it.
  const known = isRemote ? onDevice : null;
  const isOn = known?.enabled ?? isOnHere;
  const click = ({ detail }: MouseEvent) => {
    // Used only if the device has reported no duration: 8 s here is sent as 8, but 2 s becomes 6.
    const usual = durationHere >= MIN_DEVICE_CROSSFADE_S ? durationHere : DEFAULT_S;
    if (isRemote) void dispatch(setRemoteCrossfade({ enabled: !isOn, durationS: known?.durationS ?? usual }));
    else dispatch(setCrossfadeEnabled(!isOn));
    // `detail` counts quick successive clicks. Both clicks of a double click also toggle, since
    // the dispatch above runs for each.
    const isDoubleClick = detail === 2;
    if (isDoubleClick) void navigate(`${ROUTES.USER_PROFILE}?tab=advanced`);
  };
  return (
    <IconButton
      className={`crossfade-button ${isOn ? 'active-icon-button' : ''}`}
      label={t('Crossfade')}
      icon={<CrossfadeIcon size={19} />}
      active={isOn}
      disabled={isRemote && !isOnline}
      tooltip={isRemote && !isOnline ? t('Device offline') : undefined}
      data-each-click
      onClick={click}
    />
  );
});
