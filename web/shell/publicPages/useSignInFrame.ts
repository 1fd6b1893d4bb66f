/*
 * Builds the URL of the sign-in form, follows whether that URL has loaded and whether the form is
 * in its onboarding, and handles the messages in both directions. Layout messages end here as
 * state; all others go to `onMessage`. The caller must attach `frame`, `url` and `onLoad` to the
 * iframe: without them no language message can be sent, and `isLoading` stays true.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { useAppSelector } from '../../core/store/hooks';
import {
  getSignInFormOrigin,
  getSignInFormUrl,
  readSignInMessage,
  type SignInMessage,
  type FormType,
} from './signInForm';

type SignInFrameOptions = {
  form: FormType;
  redirectId: string;
  onMessage: (message: Exclude<SignInMessage, { type: 'layout' }>) => void;
};

/** Exchanges messages with the sign-in form in the frame. */
export function useSignInFrame({ form, redirectId, onMessage }: SignInFrameOptions) {
  const { search } = useLocation();
  const language = useAppSelector(state => state.language.language);
  const frame = useRef<HTMLIFrameElement>(null);
  const [frameLanguage, setFrameLanguage] = useState(language);
  // URLs instead of booleans, so that a new URL resets both states.
  const [loadedUrl, setLoadedUrl] = useState<string>();
  const [onboardingUrl, setOnboardingUrl] = useState<string>();

  const url = useMemo(
    () => getSignInFormUrl({ form, redirectId, language: frameLanguage, query: new URLSearchParams(search) }),
    [form, redirectId, frameLanguage, search],
  );
  const isOnboarding = onboardingUrl === url;
  // A reload would lose the steps of the onboarding, so the frame gets the new language in a message.
  if (!isOnboarding && frameLanguage !== language) setFrameLanguage(language);

  // The effect also runs when the onboarding or the id changes, and must then send nothing. The
  // language is noted even if no message goes out, because outside the onboarding the new URL
  // carries it.
  const sentLanguage = useRef(language);
  useEffect(() => {
    if (sentLanguage.current === language) return;
    sentLanguage.current = language;
    const origin = getSignInFormOrigin();
    const message = JSON.stringify({ type: 'host-language', language, redirectId });
    if (isOnboarding && origin) frame.current?.contentWindow?.postMessage(message, origin);
  }, [language, isOnboarding, redirectId]);

  // Without a dependency list, the listener is replaced after every render. So it sees the current
  // `url`, `redirectId` and `onMessage`, and callers need not memoize their callback.
  useEffect(() => {
    const listen = (event: MessageEvent<unknown>) => {
      const message = readSignInMessage(event, redirectId);
      if (message?.type === 'layout') setOnboardingUrl(message.isOnboarding ? url : undefined);
      else if (message) onMessage(message);
    };
    addEventListener('message', listen);
    return () => removeEventListener('message', listen);
  });

  return { frame, url, isOnboarding, isLoading: loadedUrl !== url, onLoad: () => setLoadedUrl(url) };
}
