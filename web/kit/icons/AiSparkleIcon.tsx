/*
 * Draws a filled four-pointed star in the shared icon frame; a caller's class is added to its own
 * class, not replaced by it.
 */
import { Icon, type IconProps } from './Icon';
import './AiSparkleIcon.css';

export const AiSparkleIcon = ({ size = 18, className = '', ...props }: IconProps) => (
  <Icon size={size} className={`edit-station-ai-sparkle ${className}`} {...props}>
    <path
      className="icon-solid"
      d="M12 2.5c.9 5.3 3.9 8.4 9.5 9.5-5.6 1.1-8.6 4.2-9.5 9.5-.9-5.3-3.9-8.4-9.5-9.5 5.6-1.1 8.6-4.2 9.5-9.5z"
    />
  </Icon>
);
