import { Icon, type IconProps } from '../../kit/icons/Icon';

export const NoNetworkIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M3 9.5a13 13 0 0 1 4-2.5M21 9.5A13 13 0 0 0 11 6M6.5 13.2a8 8 0 0 1 4-2M17.5 13.2a8 8 0 0 0-2-1.3M10 16.7a3 3 0 0 1 4 0M12 20v.1M4 3.5l16 16" />
  </Icon>
);
