import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate, useParams } from 'react-router';
import type { TokenData } from '../core/auth/authTypes';
import { isDesktopApp } from '../core/config';
import { ROUTES, stripTrailingSlash } from '../core/pages/routes';
import { readSession } from '../core/service/session';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { Spinner } from '../kit/waiting/Spinner';
import { confirmAccountSwitch } from './confirmAccountSwitch';
import { getPostLoginDestination } from './destination';
import { proposeLanguage } from './language';
import { preload, frame as signedInFrame } from './modules';
import { SignInFrame } from './publicPages/SignInFrame';
import {
  getSignInFormUrl,
  resolveRedirectId,
  storeRedirectId,
  type SignInMessage,
} from './publicPages/signInForm';
import { LoginHero } from './publicPages/LoginHero';
import { PublicPage } from './publicPages/PublicPage';
import { useSignInFrame } from './publicPages/useSignInFrame';
import { replacesSession } from './sessionDecision';
import { signIn } from './signIn';
import { forgetSsoFragment, readSsoFragment } from './ssoSession';
import './LoginPage.css';

/**
 * Shows the sign-in and sign-up forms, and handles single sign-on: the redirect to the organisation and the way back.
 */
export function LoginPage() {
  const { slug } = useParams();
  // Read only once, because `forgetSsoFragment` deletes the fragment.
  const [{ session, isOurs, redirectId }] = useState(() => resolveRedirectId(readSsoFragment()));
  useLayoutEffect(forgetSsoFragment, []);
  if (session && isOurs) return <HandOver session={session} />;
  // Single sign-on can't return to the desktop application.
  if (slug && !session && !isDesktopApp()) return <SsoRedirect slug={slug} redirectId={redirectId} />;
  return <Forms redirectId={redirectId} hasFragment={session !== null} />;
}

/** Signs in and opens the page that the user wanted to see. */
function useSignIn() {
  const { search } = useLocation();
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  return (session: TokenData) => {
    dispatch(signIn(session));
    void navigate(getPostLoginDestination(new URLSearchParams(search)), { replace: true });
  };
}

/**
 * Signs in with the session that single sign-on has returned. Any site can start a single sign-on with a link, so a
 * user who is signed in to another account has to confirm.
 */
function HandOver({ session }: { session: TokenData }) {
  const signInWith = useSignIn();
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  const isDone = useRef(false);
  useLayoutEffect(() => {
    if (isDone.current) return;
    isDone.current = true;
    if (!replacesSession(readSession('token'), session)) return signInWith(session);
    void dispatch(confirmAccountSwitch({ session, path: ROUTES.HOME })).then(canSwitch =>
      canSwitch ? signInWith(session) : navigate(ROUTES.HOME, { replace: true }),
    );
  });
  return <Spinner loading />;
}

/** Opens the organisation's sign-in page in the whole window. */
function SsoRedirect({ slug, redirectId }: { slug: string; redirectId: string }) {
  const { search } = useLocation();
  const language = useAppSelector(state => state.language.language);
  useLayoutEffect(() => {
    storeRedirectId(redirectId);
    const query = new URLSearchParams(search);
    location.assign(getSignInFormUrl({ form: 'signin', slug, redirectId, language, query }));
    // oxlint-disable-next-line react/exhaustive-deps -- once for each organisation
  }, [slug]);
  return null;
}

/**
 * `hasFragment`: the URL contained a session that this page did not request. In that case the form can't start a single
 * sign-on.
 */
function Forms({ redirectId, hasFragment }: { redirectId: string; hasFragment: boolean }) {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const signInWith = useSignIn();
  const isLanguageKnown = useLanguageProposal();
  const { t } = useTranslation('home');

  const form = stripTrailingSlash(pathname) === ROUTES.SIGNUP ? '' : 'signin';
  const name = form ? t('Log In') : t('Sign Up');
  const show = (route: string) => void navigate({ pathname: route, search });

  const follow = (message: SignInMessage) => {
    if (message.type === 'signedIn') signInWith(message.session);
    if (message.type === 'navigate') show(message.form ? ROUTES.LOGIN : ROUTES.SIGNUP);
    if (message.type === 'authorize' && !hasFragment) {
      storeRedirectId(redirectId);
      location.assign(message.url);
    }
  };
  const { isOnboarding, ...frame } = useSignInFrame({ form, redirectId, onMessage: follow });

  // Preloads the layout of the signed-in pages while the user fills in the form.
  useEffect(() => {
    if (!frame.isLoading) preload(signedInFrame);
  }, [frame.isLoading]);

  return (
    <PublicPage
      className="login-page"
      header={{ formType: form, onToggleForm: () => show(form ? ROUTES.SIGNUP : ROUTES.LOGIN) }}
      hasFooter={!isOnboarding}
    >
      {!form && !isOnboarding && <LoginHero />}
      <section
        className="login-page-card"
        data-layout={isOnboarding ? 'onboarding' : 'auth'}
        aria-label={name}
      >
        {isLanguageKnown && <SignInFrame {...frame} title={name} />}
      </section>
    </PublicPage>
  );
}

/**
 * Returns whether the browser's languages have been checked. Before that, the form would load in the wrong language.
 */
function useLanguageProposal(): boolean {
  const dispatch = useAppDispatch();
  const [isKnown, setIsKnown] = useState(false);
  useLayoutEffect(() => {
    const proposal = new AbortController();
    dispatch(proposeLanguage(proposal.signal));
    // oxlint-disable-next-line react/set-state-in-effect -- before anything is painted
    setIsKnown(true);
    return () => proposal.abort();
  }, [dispatch]);
  return isKnown;
}
