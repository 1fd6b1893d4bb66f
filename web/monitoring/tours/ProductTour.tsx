import { useEffect, useRef } from 'react';
import { patchUser } from '../../core/auth/authActions';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import type { ProductTours } from '../../core/auth/authTypes';
import { isImpersonating } from '../../core/auth/impersonation';
import { userApi } from '../../core/auth/userApi';
import { logError } from '../../core/log';
import { useLoad } from '../../core/requests/useLoad';
import { currentSession } from '../../core/service/session';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { loadModule } from '../../texts/loadModule';

export type TourName = keyof ProductTours;

const loadPanel = async () => (await loadModule(() => import('./ProductTourPanel'))).ProductTourPanel;

/** The tour of the application. It opens automatically until the user has finished or closed it once. */
export function ProductTour() {
  const dispatch = useAppDispatch();
  const isPhone = useIsMobile();
  const userId = useAppSelector(selectUserId);
  const name: TourName = useAppSelector(state => selectUser(state)?.isBrandAdmin && !isPhone)
    ? 'admin-dashboard'
    : 'web';
  const isDone = useAppSelector(state => Boolean(selectUser(state)?.productTours?.[name]));
  const isOpen = useAppSelector(({ ui }) => ui.tourOpen);
  const panel = useLoad(isOpen && !isPhone ? 'panel' : null, loadPanel);
  /** Tours that the user has closed in this session. A response that is already pending may not contain them yet. */
  const closed = useRef(new Set<string>());

  useEffect(() => {
    if (userId && !isDone && !isImpersonating() && !closed.current.has(`${name} ${currentSession()}`))
      dispatch(uiActions.openTour());
  }, [dispatch, userId, name, isDone]);

  const close = () => {
    closed.current.add(`${name} ${currentSession()}`);
    dispatch(uiActions.closeTour());
    if (!isImpersonating()) dispatch(rememberTour(name));
  };
  if (!userId || !isOpen || isPhone || panel.status !== 'answered') return null;
  return <panel.answer key={name} name={name} onClose={close} />;
}

/** The service replaces all of `productTours`, so the other tours are sent, too. */
const rememberTour =
  (name: TourName): AppThunk =>
  (dispatch, getState) => {
    const productTours = { ...selectUser(getState())?.productTours, [name]: true };
    dispatch(patchUser({ productTours }));
    userApi
      .updateUserSettings({ productTours })
      .catch((error: unknown) => logError('The finished tour could not be stored:', error));
  };
