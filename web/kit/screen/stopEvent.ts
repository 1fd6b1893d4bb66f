/** For a control inside a clickable element, such as a row. */
export const stopEvent = (event: { stopPropagation: () => void }) => event.stopPropagation();

/** Also prevents the browser's default action. */
export function cancelEvent(event: { stopPropagation: () => void; preventDefault: () => void }) {
  event.preventDefault();
  event.stopPropagation();
}
