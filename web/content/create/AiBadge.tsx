/*
 * Draws a small sparkle icon followed by the given text.
 */
import { AiSparkleIcon } from '../../kit/icons/AiSparkleIcon';
import './AiBadge.css';

export const AiBadge = ({ text }: { text: string }) => (
  <span className="ai-badge">
    <AiSparkleIcon size={12} />
    {text}
  </span>
);
