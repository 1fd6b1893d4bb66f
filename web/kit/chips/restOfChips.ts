import { stopEvent } from '../screen/stopEvent';

/** For the chip that counts those without room: not only the mouse learns their names. */
export function restOfChips(names: readonly string[]) {
  const text = `+${names.length}`;
  const tooltip = names.join(', ');
  return { text, tooltip, ariaLabel: `${text} ${tooltip}`, onClick: stopEvent };
}
