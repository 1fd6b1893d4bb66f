import { useEffect } from 'react';
import type { CreateKind } from '../../../src/bridgeTypes';
import { requirePermission } from '../../core/auth/permissions';
import { signOut } from '../../core/auth/signOut';
import { isOwnKind } from '../../core/mediaKinds';
import { createNewItem } from '../../content/create/newItems';
import { pageHistory } from '../../core/pages/pageHistory';
import { leavePage } from '../../core/pages/unsavedWork';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { leaveSession } from '../../zones/dialogs/leaveSession';

/**
 * A menu shortcut repeats its command while its keys are held down. The first repetition comes after up to a second, so
 * a command that follows the previous one within this time is ignored.
 */
const REPEAT_MS = 1000;
const askedAt = new Map<CreateKind, number>();
const running = new Set<CreateKind>();

function isRepeated(kind: CreateKind) {
  const now = performance.now();
  const before = askedAt.get(kind) ?? -Infinity;
  askedAt.set(kind, now);
  return now - before < REPEAT_MS;
}

const createAndOpen =
  (kind: CreateKind): AppThunk<Promise<void>> =>
  async dispatch => {
    if (isRepeated(kind) || running.has(kind)) return;
    running.add(kind);
    const path = await dispatch(createNewItem(kind));
    running.delete(kind);
    if (path) leavePage(() => pageHistory.push(path));
  };

/** Handles the menu commands that open pages, create items and sign out. */
export function useDesktopMenuNavigation() {
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);

  useEffect(() => {
    const host = window.desktopPlayback;
    if (!host || !isSignedIn) return undefined;
    const stops = [
      host.onNavigate((_, path, kind) => {
        if (kind === 'navigate') leavePage(() => pageHistory.push(path));
        else if (isOwnKind(kind))
          requirePermission(`${kind}:create`, () => void dispatch(createAndOpen(kind)));
      }),
      host.onLogout(() => leaveSession(() => dispatch(signOut()))),
    ];
    return () => stops.forEach(stop => stop());
  }, [dispatch, isSignedIn]);
}
