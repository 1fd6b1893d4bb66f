import { BaseButton, type BaseButtonProps } from './BaseButton';
import { AiSparkleIcon } from '../icons/AiSparkleIcon';
import './AiActionButton.css';

type AiActionButtonProps = BaseButtonProps & {
  /** Turns off the hover effect, for a button whose parent already has one. */
  noHover?: boolean;
};

export const AiActionButton = ({ noHover, className = '', ...props }: AiActionButtonProps) => (
  <BaseButton
    icon={<AiSparkleIcon />}
    {...props}
    className={`ai-action-button ${noHover ? 'is-still' : ''} ${className}`}
  />
);
