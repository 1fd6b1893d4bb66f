import { useEffect } from 'react';
import { mainStore } from '../../core/store/mainStore';
import { startCast } from './castConnection';

/** Mounted while a user is signed in. */
export function CastProvider() {
  useEffect(() => startCast(mainStore()), []);
  return null;
}
