import { useState } from 'react';
import type { User } from '../../core/auth/authTypes';
import { hasEdits } from '../../core/requests/edits';
import { toChoice } from './detailsValues';
import { useSpecialties } from './useSpecialties';

/** The business type that is selected in the form. When the saved one changes, it replaces the selection. */
export function useBusinessChoice(user: User) {
  const stored = toChoice(user);
  const [held, setHeld] = useState(stored);
  const [chosen, choose] = useState(stored);
  if (hasEdits(held, stored)) {
    setHeld(stored);
    choose(stored);
  }
  const { specialties } = useSpecialties(chosen.type);
  // A specialty that is no longer offered is shown as "Other", but that is no unsaved change.
  const isOffered = specialties.length === 0 || specialties.some(({ key }) => key === chosen.specialty);
  const choice = isOffered ? chosen : { ...chosen, specialty: null };
  return { choice, choose, isChanged: hasEdits(stored, chosen) };
}
