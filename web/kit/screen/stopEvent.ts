/** For a part of something that can be pressed as a whole. */
export const stopEvent = (event: { stopPropagation: () => void }) => event.stopPropagation();
