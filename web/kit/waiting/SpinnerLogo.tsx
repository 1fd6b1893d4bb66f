/*
 * Plays the logo animation once per mount: two timers started together move `phase` from
 * "spinning" to "stopping" and then "full", and the class names follow it.
 */
import { useEffect, useState } from 'react';
import { FULL_LOGO_URL, LOGO_MARK_DATA_URI } from '../pictures/logo';

/**
 * Both times count from the mount, so the full logo comes one second after the stop begins.
 */
const STOP_MS = 2500;
const FULL_LOGO_MS = 3500;

/** The mark turns, comes to rest and becomes the full logo. */
export function SpinnerLogo() {
  const [phase, setPhase] = useState<'spinning' | 'stopping' | 'full'>('spinning');
  useEffect(() => {
    const timers = [setTimeout(setPhase, STOP_MS, 'stopping'), setTimeout(setPhase, FULL_LOGO_MS, 'full')];
    return () => timers.forEach(clearTimeout);
  }, []);
  return (
    <>
      <img className={`spinner__logo spinner__logo--${phase}`} src={LOGO_MARK_DATA_URI} alt="" />
      {phase === 'full' && (
        <span className="spinner__wordmark">
          <img className="spinner__full-logo" src={FULL_LOGO_URL} alt="" />
        </span>
      )}
    </>
  );
}
