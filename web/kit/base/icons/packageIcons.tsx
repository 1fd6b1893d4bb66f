import type { ComponentType } from 'react';
import type { AntdIconProps } from '@ant-design/icons/lib/components/AntdIcon';
import BankOutlined from '@ant-design/icons/BankOutlined';
import ClusterOutlined from '@ant-design/icons/ClusterOutlined';
import DashboardFilled from '@ant-design/icons/DashboardFilled';
import DashboardOutlined from '@ant-design/icons/DashboardOutlined';
import FlagOutlined from '@ant-design/icons/FlagOutlined';
import SyncOutlined from '@ant-design/icons/SyncOutlined';
import TeamOutlined from '@ant-design/icons/TeamOutlined';
import UserSwitchOutlined from '@ant-design/icons/UserSwitchOutlined';
import { iconClass, type IconProps } from './Icon';

/** Glyphs of the component library; they touch the edges of their box, where our drawings leave a rim. */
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

export const ZonesSectionIcon = (props: IconProps) => <PackageIcon {...props} glyph={DashboardOutlined} />;
export const ZonesSectionActiveIcon = (props: IconProps) => (
  <PackageIcon {...props} glyph={DashboardFilled} active />
);
export const ClusterIcon = (props: IconProps) => <PackageIcon {...props} glyph={ClusterOutlined} />;
export const CompanyIcon = (props: IconProps) => <PackageIcon {...props} glyph={BankOutlined} />;
export const ClientsIcon = (props: IconProps) => <PackageIcon {...props} glyph={TeamOutlined} />;
export const ImpersonateIcon = (props: IconProps) => <PackageIcon {...props} glyph={UserSwitchOutlined} />;
export const SyncIcon = (props: IconProps) => <PackageIcon {...props} glyph={SyncOutlined} />;
export const ReportIcon = (props: IconProps) => <PackageIcon {...props} glyph={FlagOutlined} />;
