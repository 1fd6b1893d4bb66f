import { useEffect } from 'react';
import { mainStore } from '../../core/store/mainStore';
import { startCast } from './castConnection';

/** For as long as somebody is signed in. */
export function CastProvider() {
  useEffect(() => startCast(mainStore()), []);
  return null;
}
