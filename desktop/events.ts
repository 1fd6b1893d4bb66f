/** An event whose listener may say no, as the platform hands it out. */
export const cancelableEvent = <Fields extends object>(fields?: Fields) => ({
  ...(fields as Fields),
  defaultPrevented: false,
  preventDefault() {
    this.defaultPrevented = true;
  },
});
