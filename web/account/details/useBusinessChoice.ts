import { useState } from 'react';
import type { User } from '../../core/auth/authTypes';
import { hasEdits } from '../../core/requests/edits';
import { toChoice } from './detailsValues';
import { useSpecialties } from './useSpecialties';

/** What is chosen but not yet saved, as long as nobody saves something else. */
export function useBusinessChoice(user: User) {
  const stored = toChoice(user);
  const [held, setHeld] = useState(stored);
  const [chosen, choose] = useState(stored);
  if (hasEdits(held, stored)) {
    setHeld(stored);
    choose(stored);
  }
  const { specialties } = useSpecialties(chosen.type);
  // A specialty that is no longer offered counts as none, which is no change of the user's.
  const isOffered = specialties.length === 0 || specialties.some(({ key }) => key === chosen.specialty);
  const choice = isOffered ? chosen : { ...chosen, specialty: null };
  return { choice, choose, isChanged: hasEdits(stored, chosen) };
}
