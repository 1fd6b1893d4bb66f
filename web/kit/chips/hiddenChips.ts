import { stopEvent } from '../screen/stopEvent';

/** Props for the chip "+3", which stands for the chips without room. Its tooltip and label name them. */
export function hiddenChips(names: readonly string[]) {
  const text = `+${names.length}`;
  const tooltip = names.join(', ');
  return { text, tooltip, ariaLabel: `${text} ${tooltip}`, onClick: stopEvent };
}
