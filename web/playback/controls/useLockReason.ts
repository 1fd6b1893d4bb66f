/*
 * Turns the lock that a selector finds into a translated text. Without a lock the result is
 * undefined, so callers can use it to tell whether there is a reason to show.
 */
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { selectLockReason, type selectNextLock, type selectPreviousLock } from './controlSelectors';

type Lock = ReturnType<typeof selectNextLock | typeof selectPreviousLock>;

/**
 * The key type makes the compiler demand a text for each lock that the selectors can return.
 */
const REASONS: Record<NonNullable<Lock>, string> = {
  noMusic: 'Choose some music first',
  offline: 'Device offline',
  device: 'Steered on the device itself',
  end: 'The queue is empty',
  beginning: 'No recent activity',
};

/** Why a button of the players is disabled, in the language of the page. */
export function useLockReason(selectLock: (state: RootState) => Lock = selectLockReason): string | undefined {
  const { t } = useTranslation(['controls', 'playingBar', 'search']);
  const lock = useAppSelector(selectLock);
  return lock ? t(REASONS[lock]) : undefined;
}
