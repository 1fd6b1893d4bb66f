import { Route, Routes } from 'react-router';
import { AppConfig, isDesktopApp } from '../core/config';
import { isLocalHost } from '../core/pages/openPage';
import { ROUTES } from '../core/pages/routes';
import { useAppSelector } from '../core/store/hooks';
import { Spinner } from '../kit/waiting/Spinner';
import { loadedComponent } from './loadedPage';
import { lazy } from './modules';
import { OpenInAppRedirect } from './OpenInAppRedirect';
import { PageRouter } from './PageRouter';
import { PrivateRoute } from './PrivateRoute';
import { PublicModals } from './PublicModals';
import { PageSEO } from './usePageSEO';
import { useStartupEffects } from './useStartupEffects';

const PUBLIC_PAGE = { whileLoading: <Spinner loading /> };
const LoginPage = loadedComponent(
  lazy(() => import('./LoginPage'), 'LoginPage'),
  PUBLIC_PAGE,
);
const GetAppPage = loadedComponent(
  lazy(() => import('./GetAppPage'), 'GetAppPage'),
  PUBLIC_PAGE,
);
const PublicPricingPage = loadedComponent(
  lazy(() => import('./PublicPricingPage'), 'PublicPricingPage'),
  PUBLIC_PAGE,
);

/**
 * Cast devices load the audio themselves: they can't reach `localhost` or the `file:` URLs of the desktop application.
 */
const canCast = AppConfig.CAST_RECEIVER_ID !== '' && !isDesktopApp() && !isLocalHost(location.hostname);

const SIGN_IN_PATHS = [ROUTES.LOGIN, ROUTES.SIGNIN, ROUTES.SIGNUP, ROUTES.SSO];

/** For components that render nothing: if one fails to load, there is no error message. */
const QUIET = { isQuiet: true };
const MediaSession = loadedComponent(
  lazy(() => import('./SystemControls'), 'MediaSession'),
  QUIET,
);
const Shortcuts = loadedComponent(
  lazy(() => import('./SystemControls'), 'Shortcuts'),
  QUIET,
);
const CastProvider = loadedComponent(
  lazy(() => import('../playback/cast/CastProvider'), 'CastProvider'),
  QUIET,
);
const DesktopBridge = loadedComponent(
  lazy(() => import('./desktop/DesktopBridge'), 'DesktopBridge'),
  QUIET,
);

/** Lets developers send review invitations; only in development builds. */
const ReviewTest = import.meta.env.DEV
  ? loadedComponent(
      lazy(() => import('../account/invitations/TrustpilotTestModal'), 'TrustpilotTestModal'),
      QUIET,
    )
  : () => null;

/** The main window. */
export function App() {
  const isSignedIn = useAppSelector(state => state.auth.user !== null);

  return (
    <PageRouter>
      <StartupEffects />
      <PublicModals />
      <PageSEO />
      <OpenInAppRedirect />
      {isSignedIn && (
        <>
          <MediaSession />
          <Shortcuts />
          {canCast && <CastProvider />}
          <ReviewTest />
        </>
      )}
      {isDesktopApp() && <DesktopBridge />}
      <Routes>
        {SIGN_IN_PATHS.map(path => (
          <Route key={path} path={path} element={<LoginPage />} />
        ))}
        <Route path={ROUTES.GET_APP} element={<GetAppPage />} />
        <Route path={ROUTES.PUBLIC_PRICING} element={<PublicPricingPage />} />
        <Route path="*" element={<PrivateRoute />} />
      </Routes>
    </PageRouter>
  );
}

/** A component of its own, so that its state changes don't re-render the pages. */
function StartupEffects() {
  useStartupEffects();
  return null;
}
