/*
 * Puts a streaming service's icon on the base button; a caller's own `icon` wins, because the
 * props are spread after it.
 */
import { BaseButton, type BaseButtonProps } from './BaseButton';
import { DeezerIcon, SpotifyIcon } from '../icons/brandIcons';

export const SpotifyButton = (props: BaseButtonProps) => <BaseButton icon={<SpotifyIcon />} {...props} />;
export const DeezerButton = (props: BaseButtonProps) => <BaseButton icon={<DeezerIcon />} {...props} />;
