import { Icon, type IconProps } from './Icon';

type DownloadIconProps = IconProps & {
  /** Colour of the arrow and the circle. */
  color?: string;
  /** Fills the circle, which then has no outline. */
  backgroundColor?: string;
};

export function DownloadIcon({
  size = 30,
  color,
  backgroundColor = 'none',
  style,
  ...props
}: DownloadIconProps) {
  const isFilled = backgroundColor !== 'none';
  return (
    <Icon size={size} style={{ color, ...style }} {...props}>
      <circle
        cx="12"
        cy="12"
        r={isFilled ? 11 : 9.5}
        fill={backgroundColor}
        stroke={isFilled ? 'none' : undefined}
      />
      <path d="M12 7v10m0 0 4-4m-4 4-4-4" />
    </Icon>
  );
}
