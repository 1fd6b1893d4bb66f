import { BaseButton, type BaseButtonProps } from './BaseButton';
import { AiSparkleIcon } from '../icons/AiSparkleIcon';
import './AiActionButton.css';

type AiActionButtonProps = BaseButtonProps & {
  /** For a button inside something that answers the pointer itself. */
  noHover?: boolean;
};

export const AiActionButton = ({ noHover, className = '', ...props }: AiActionButtonProps) => (
  <BaseButton
    icon={<AiSparkleIcon />}
    {...props}
    className={`ai-action-button ${noHover ? 'is-still' : ''} ${className}`}
  />
);
