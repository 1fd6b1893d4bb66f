import { useSyncExternalStore } from 'react';
import { Route, Router, Routes } from 'react-router';
import { ROUTES } from '../core/routes';
import { Spinner } from '../kit/base/Spinner';
import { loadedComponent } from './loadedPage';
import { lazy } from './modules';
import { pageHistory } from './pageHistory';
import { PrivateRoute } from './PrivateRoute';

const PUBLIC_PAGE = { whileLoading: <Spinner loading /> };
const LoginPage = loadedComponent(
  lazy(() => import('./LoginPage'), 'LoginPage'),
  PUBLIC_PAGE,
);

const SIGN_IN_PATHS = [ROUTES.LOGIN, ROUTES.SIGNIN, ROUTES.SIGNUP, ROUTES.SSO];

/** The main window. */
export function App() {
  const location = useSyncExternalStore(pageHistory.subscribe, pageHistory.getLocation);
  return (
    <Router location={location} navigator={pageHistory}>
      <Routes>
        {SIGN_IN_PATHS.map(path => (
          <Route key={path} path={path} element={<LoginPage />} />
        ))}
        <Route path="*" element={<PrivateRoute />} />
      </Routes>
    </Router>
  );
}
