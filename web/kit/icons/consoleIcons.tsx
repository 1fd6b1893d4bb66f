/*
 * Supplies icons for money, places and warnings from two sources. Ant Design's glyphs go through
 * `PackageIcon`, which scales them to the size of our own drawings, and the others are drawn in
 * `Icon`. Both kinds take the same `IconProps`, so callers can treat them alike.
 */
import DatabaseOutlined from '@ant-design/icons/DatabaseOutlined';
import EuroOutlined from '@ant-design/icons/EuroOutlined';
import PercentageOutlined from '@ant-design/icons/PercentageOutlined';
import RiseOutlined from '@ant-design/icons/RiseOutlined';
import SlackOutlined from '@ant-design/icons/SlackOutlined';
import { Icon, type IconProps } from './Icon';
import { PackageIcon } from './PackageIcon';

// Only pages for brands and resellers show these.

export const CostIcon = (props: IconProps) => <PackageIcon {...props} glyph={DatabaseOutlined} />;
export const RevenueIcon = (props: IconProps) => <PackageIcon {...props} glyph={EuroOutlined} />;
export const MarginIcon = (props: IconProps) => <PackageIcon {...props} glyph={RiseOutlined} />;
export const PercentIcon = (props: IconProps) => <PackageIcon {...props} glyph={PercentageOutlined} />;
export const SlackIcon = (props: IconProps) => <PackageIcon {...props} glyph={SlackOutlined} />;

export const PinIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M12 20.5c-4.300-4-6.500-7.200-6.500-10a6.500 6.500 0 0 1 13 0c0 2.800-2.200 6-6.500 10z" />
    <circle cx="12" cy="10.500" r="2.300" />
  </Icon>
);

/**
 * Cutting 4.7 units off each corner of a 16-unit square leaves sides of 6.6 and slanted sides of
 * about 6.65, so the octagon looks regular.
 */
export const StopSignIcon = (props: IconProps) => (
  <Icon {...props}>
    <path d="M8.700 4h6.600L20 8.700v6.600L15.300 20H8.700L4 15.300V8.700zM8.500 12h7" />
  </Icon>
);
