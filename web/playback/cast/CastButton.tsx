/*
 * Shows a button that connects to a cast device or disconnects from it, depending on the current
 * source of sound.
 */
import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/store/hooks';
import { IconButton } from '../../kit/buttons/IconButton';
import { CastIcon } from '../../kit/icons/playerIcons';
import { selectSoundSource } from '../state/playerSelectors';
import { useCastToggle } from './castConnection';

/** Renders nothing in browsers that can't cast. */
export const CastButton = memo(function CastButton() {
  const { t } = useTranslation('controls');
  const toggle = useCastToggle();
  const isCasting = useAppSelector(state => selectSoundSource(state) === 'cast');
  // Covers disconnecting as well: the button is disabled while toggle is pending, so a second
  // press can't start another change.
  const [isConnecting, setIsConnecting] = useState(false);
  // Comes after the hooks, since their number must not change when toggle becomes available.
  if (!toggle) return null;

  const press = async () => {
    setIsConnecting(true);
    await toggle();
    setIsConnecting(false);
  };
  return (
    <IconButton
      label={isCasting ? t('Disconnect from cast device') : t('Connect to cast device')}
      icon={<CastIcon size={19} active={isCasting} />}
      active={isCasting}
      disabled={isConnecting}
      onClick={() => void press()}
    />
  );
});
