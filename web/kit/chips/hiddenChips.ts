import { stopEvent } from '../screen/stopEvent';

/** Props for a chip such as "+3", which replaces the chips that don't fit. Its tooltip and label name them. */
export function hiddenChips(names: readonly string[]) {
  const text = `+${names.length}`;
  const tooltip = names.join(', ');
  return { text, tooltip, ariaLabel: `${text} ${tooltip}`, onClick: stopEvent };
}
