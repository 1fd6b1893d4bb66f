/** An event that listeners can cancel by `preventDefault`, like Electron's. */
export const cancelableEvent = <Fields extends object>(fields?: Fields) => ({
  ...(fields as Fields),
  defaultPrevented: false,
  preventDefault() {
    this.defaultPrevented = true;
  },
});
