import type { ReactNode } from 'react';
import { CheckCircleIcon } from '../icons/actionIcons';
import { moveFocusByArrows } from '../screen/arrowKeys';
import './ChoiceCards.css';

type Choice<Value extends string> = { value: Value; content: ReactNode };

type ChoiceCardsProps<Value extends string> = {
  /** What is chosen here. */
  label: string;
  choices: Choice<Value>[];
  value: Value | undefined;
  onChoose: (value: Value) => void;
  disabled?: boolean;
  className?: string;
};

/** One of several, each in a box of its own. */
export function ChoiceCards<Value extends string>({
  label,
  choices,
  value,
  onChoose,
  disabled,
  className = '',
}: ChoiceCardsProps<Value>) {
  const reached = choices.some(choice => choice.value === value) ? value : choices[0]?.value;
  return (
    <div
      className={`choice-cards ${className}`}
      role="radiogroup"
      tabIndex={-1}
      aria-label={label}
      onKeyDown={moveFocusByArrows}
    >
      {choices.map(choice => (
        <button
          key={choice.value}
          type="button"
          role="radio"
          aria-checked={choice.value === value}
          tabIndex={choice.value === reached ? 0 : -1}
          disabled={disabled}
          // A press of the mouse leaves the focus where it was.
          onMouseDown={event => event.preventDefault()}
          onClick={() => choice.value !== value && onChoose(choice.value)}
        >
          {choice.content}
          {choice.value === value && <CheckCircleIcon className="choice-cards-check" />}
        </button>
      ))}
    </div>
  );
}
