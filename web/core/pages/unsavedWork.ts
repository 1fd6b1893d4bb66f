import { useEffect, useEffectEvent } from 'react';

const forms = new Set<() => boolean>();
let ask = (leave: () => void) => leave();

/** Sets how the user is asked before unsaved work is lost. If they confirm, `leave` is called. */
export const setLeaveQuestion = (question: typeof ask) => void (ask = question);

export const hasUnsavedWork = () => [...forms].some(isUnsaved => isUnsaved());

/** For when the page has to be left anyway, for example because another user has signed in. */
export const dropUnsavedWork = () => forms.clear();

/** For longer forms: asks the user before a click elsewhere, Back or a reload discards their input. */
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
