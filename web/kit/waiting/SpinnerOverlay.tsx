/*
 * Covers the page while anything holds the global loading count, and decides how it goes away. The
 * count arrives as a boolean from the `loading` store, and `useOverlayState` turns it into
 * "hidden", "visible" or "leaving". Since the logo is mounted with the overlay, the time since it
 * was shown also tells how far its animation has come.
 */
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { isGlobalLoading, subscribeGlobalLoading } from './loading';
import { SpinnerLogo } from './SpinnerLogo';
import './SpinnerOverlay.css';

/**
 * Bridges short gaps: when loading starts again within this time, the timer is cleared and the
 * overlay never flickers.
 */
const HIDE_DELAY_MS = 150;
/**
 * Up to here the mark in `SpinnerLogo` is still spinning, so nothing is cut off.
 */
const QUICK_HIDE_LIMIT_MS = 2500;
/**
 * The full logo appears after 3500 ms, which leaves it half a second before the fade.
 */
const MINIMUM_FULL_SHOW_MS = 4000;
const FADE_OUT_MS = 400;

/** The loading indicator for the whole page; mounted once. */
export function SpinnerOverlay() {
  const { t } = useTranslation('controls');
  const state = useOverlayState(useSyncExternalStore(subscribeGlobalLoading, isGlobalLoading));
  if (state === 'hidden') return null;
  const isLeaving = state === 'leaving';
  return (
    <div className={`spinner-overlay ${isLeaving ? 'spinner-overlay--leaving' : ''}`} aria-hidden={isLeaving}>
      <div
        className="spinner-overlay__content"
        role="status"
        aria-label={isLeaving ? undefined : t('Loading')}
      >
        <SpinnerLogo />
      </div>
    </div>
  );
}

/**
 * After a short wait the overlay disappears at once. After a longer one it stays until the logo animation has ended.
 */
function useOverlayState(isWanted: boolean) {
  const [state, setState] = useState<'hidden' | 'visible' | 'leaving'>(isWanted ? 'visible' : 'hidden');
  const shownSince = useRef<number>(undefined);
  // Set while rendering, so that React renders again at once instead of first committing a state
  // without the overlay.
  if (isWanted && state !== 'visible') setState('visible');

  useEffect(() => {
    if (state === 'hidden') {
      shownSince.current = undefined;
      return;
    }
    // Kept while the state goes from "leaving" back to "visible", because the logo does not
    // restart then either.
    const since = (shownSince.current ??= performance.now());
    if (isWanted) return;

    // Runs again at the end of the minimum: after 3150 ms it waits another 850.
    const decide = () => {
      const shown = performance.now() - since;
      if (shown < QUICK_HIDE_LIMIT_MS) setState('hidden');
      else if (shown < MINIMUM_FULL_SHOW_MS) timer = setTimeout(decide, MINIMUM_FULL_SHOW_MS - shown);
      else setState('leaving');
    };
    let timer =
      state === 'leaving' ? setTimeout(setState, FADE_OUT_MS, 'hidden') : setTimeout(decide, HIDE_DELAY_MS);
    // `decide` may have replaced `timer`, so this clears whichever is pending.
    return () => clearTimeout(timer);
  }, [isWanted, state]);

  return state;
}
