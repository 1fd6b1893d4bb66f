import { Icon, type IconProps } from '../../kit/icons/Icon';

export const GuideGlyph = (props: IconProps) => (
  <Icon {...props}>
    <path d="m4 7 1.8 1.8L9 5.5M4 16.5l1.8 1.8L9 15M12.5 7H20M12.5 16.5H20" />
  </Icon>
);
