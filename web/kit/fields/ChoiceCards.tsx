/*
 * Draws a button with the role `radio` for each choice, while the parent holds the chosen value: a
 * click only reports through `onChoose`, and the card is checked once `value` changes. A single
 * card is a tab stop, and key presses in the group go to `moveFocusByArrows`.
 */
import type { ReactNode } from 'react';
import { CheckCircleIcon } from '../icons/actionIcons';
import { moveFocusByArrows } from '../screen/arrowKeys';
import './ChoiceCards.css';

type Choice<Value extends string> = { value: Value; content: ReactNode };

type ChoiceCardsProps<Value extends string> = {
  /** The name of the radio group for screen readers. */
  label: string;
  choices: Choice<Value>[];
  /**
   * With `undefined`, or a value that none of the choices has, no card is checked.
   */
  value: Value | undefined;
  /**
   * Not called for the card that is already chosen.
   */
  onChoose: (value: Value) => void;
  disabled?: boolean;
  className?: string;
};

/** A radio group with a card for each choice. */
export function ChoiceCards<Value extends string>({
  label,
  choices,
  value,
  onChoose,
  disabled,
  className = '',
}: ChoiceCardsProps<Value>) {
  // The card that Tab reaches. If none is chosen, it is the first one; otherwise each card would
  // have the `tabIndex` -1 and Tab would skip the group.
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
          // A click with the mouse doesn't move the focus.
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
