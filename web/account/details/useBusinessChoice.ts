import { useState } from 'react';
import { selectUser } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/store/hooks';
import type { BusinessChoice } from './detailsValues';

/** What is chosen but not yet saved, as long as nobody saves something else. */
export function useBusinessChoice() {
  const type = useAppSelector(state => selectUser(state)?.business_type ?? '');
  const specialty = useAppSelector(state => selectUser(state)?.sub_business_type ?? null);
  const [held, setHeld] = useState({ type, specialty });
  const [choice, setChoice] = useState<BusinessChoice>(held);
  if (held.type !== type || held.specialty !== specialty) {
    setHeld({ type, specialty });
    setChoice({ type, specialty });
  }
  return [choice, setChoice] as const;
}
