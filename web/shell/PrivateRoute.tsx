import { Navigate, useLocation } from 'react-router';
import { ROUTES } from '../core/pages/routes';
import { useAppSelector } from '../core/store/hooks';
import { Spinner } from '../kit/waiting/Spinner';
import { loadedComponent } from './loadedPage';
import { frame, lazy } from './modules';
import { isImpersonationLink } from './sessionDecision';

const Frame = loadedComponent(frame, { whileLoading: <Spinner loading />, isFrame: true });
const Tours = loadedComponent(
  lazy(() => import('../monitoring/tours/ProductTour'), 'ProductTour'),
  { isQuiet: true },
);

/** Shows signed-in users the page, and sends everybody else to the sign-in form. */
export function PrivateRoute() {
  const location = useLocation();
  const isSignedIn = useAppSelector(state => state.auth.user !== null);
  const isRequesting = useAppSelector(state => state.auth.requesting);
  if (isImpersonationLink(location.pathname) || (!isSignedIn && isRequesting)) return <Spinner loading />;
  if (isSignedIn) {
    return (
      <>
        <Frame />
        <Tours />
      </>
    );
  }
  return <Navigate to={ROUTES.LOGIN} replace state={{ from: location }} />;
}
