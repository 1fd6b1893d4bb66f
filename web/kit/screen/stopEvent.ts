/** For a part of something that can be pressed as a whole. */
export const stopEvent = (event: { stopPropagation: () => void }) => event.stopPropagation();

/** For an event that nobody may answer any more, the browser included. */
export function cancelEvent(event: { stopPropagation: () => void; preventDefault: () => void }) {
  event.preventDefault();
  event.stopPropagation();
}
