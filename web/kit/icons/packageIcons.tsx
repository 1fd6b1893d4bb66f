/*
 * Gives glyphs of Ant Design the names and properties of our own icons. `PackageIcon` does the
 * scaling: at size 24 the glyph is 20 pixels with 2 pixels of padding on each side, 24 in all.
 */
import BankOutlined from '@ant-design/icons/BankOutlined';
import ClusterOutlined from '@ant-design/icons/ClusterOutlined';
import DashboardOutlined from '@ant-design/icons/DashboardOutlined';
import FlagOutlined from '@ant-design/icons/FlagOutlined';
import SyncOutlined from '@ant-design/icons/SyncOutlined';
import TeamOutlined from '@ant-design/icons/TeamOutlined';
import UserSwitchOutlined from '@ant-design/icons/UserSwitchOutlined';
import type { IconProps } from './Icon';
import { PackageIcon } from './PackageIcon';

/**
 * Here and below, `glyph` follows the spread, so properties from a caller can't exchange the
 * picture.
 */
export const ZonesSectionIcon = (props: IconProps) => <PackageIcon {...props} glyph={DashboardOutlined} />;
export const ClusterIcon = (props: IconProps) => <PackageIcon {...props} glyph={ClusterOutlined} />;
export const CompanyIcon = (props: IconProps) => <PackageIcon {...props} glyph={BankOutlined} />;
export const ClientsIcon = (props: IconProps) => <PackageIcon {...props} glyph={TeamOutlined} />;
export const ImpersonateIcon = (props: IconProps) => <PackageIcon {...props} glyph={UserSwitchOutlined} />;
/**
 * Stands still: `PackageIcon` doesn't pass on `spin`, so any rotation has to come from a class or
 * style.
 */
export const SyncIcon = (props: IconProps) => <PackageIcon {...props} glyph={SyncOutlined} />;
export const ReportIcon = (props: IconProps) => <PackageIcon {...props} glyph={FlagOutlined} />;
