import { useEffect, useEffectEvent } from 'react';

const forms = new Set<() => boolean>();
let ask = (leave: () => void) => leave();

/** The question that whoever leaves is asked, and that calls `leave` after a yes. */
export const setLeaveQuestion = (question: typeof ask) => void (ask = question);

export const hasUnsavedWork = () => [...forms].some(isUnsaved => isUnsaved());

/** For whoever leaves for good, such as a page that has become another user's. */
export const dropUnsavedWork = () => forms.clear();

/** For forms that take more than a moment to fill in: nobody loses them by a press beside them, Back or a reload. */
export function useUnsavedWork(isUnsaved: () => boolean) {
  const check = useEffectEvent(isUnsaved);
  useEffect(() => {
    const form = () => check();
    const confirmUnload = (event: Event) => forms.has(form) && form() && event.preventDefault();
    forms.add(form);
    addEventListener('beforeunload', confirmUnload);
    return () => {
      forms.delete(form);
      removeEventListener('beforeunload', confirmUnload);
    };
  }, []);
}

export function leavePage(leave: () => void) {
  if (!hasUnsavedWork()) return leave();
  ask(() => {
    dropUnsavedWork();
    leave();
  });
}
