import { memo, useState } from 'react';
import { useAppSelector } from '../../core/hooks';
import { IconButton } from '../../kit/base/buttons/IconButton';
import { CastIcon } from '../../kit/base/icons/playerIcons';
import { selectSoundSource } from '../state/playerSelectors';
import { useCastToggle } from './castConnection';

/** Nothing where speakers on the network can't be reached. */
export const CastButton = memo(function CastButton() {
  const toggle = useCastToggle();
  const isCasting = useAppSelector(state => selectSoundSource(state) === 'cast');
  const [isConnecting, setIsConnecting] = useState(false);
  if (!toggle) return null;

  const press = async () => {
    setIsConnecting(true);
    await toggle();
    setIsConnecting(false);
  };
  return (
    <IconButton
      label={isCasting ? 'Disconnect from cast device' : 'Connect to cast device'}
      icon={<CastIcon size={19} active={isCasting} />}
      active={isCasting}
      disabled={isConnecting}
      onClick={() => void press()}
    />
  );
});
