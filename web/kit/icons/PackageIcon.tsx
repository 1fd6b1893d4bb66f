import type { ComponentType } from 'react';
import type { AntdIconProps } from '@ant-design/icons/lib/components/AntdIcon';
import { iconClass, type IconProps } from './Icon';

/** Renders an icon of Ant Design. These icons fill their whole box, so padding makes them as large as ours. */
export const PackageIcon = ({
  glyph: Glyph,
  size = 20,
  active,
  className,
  style,
}: IconProps & { glyph: ComponentType<AntdIconProps> }) => (
  <Glyph
    className={iconClass(active, className)}
    style={{ fontSize: (size * 5) / 6, padding: size / 12, ...style }}
    aria-hidden
    aria-label={undefined}
    role={undefined}
  />
);
