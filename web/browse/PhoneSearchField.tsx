import { useLayoutEffect, useRef, useState } from 'react';
import { Input, type InputRef } from 'antd';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate, useNavigationType, type Location } from 'react-router';
import { pageHistory } from '../core/pages/pageHistory';
import { ROUTES } from '../core/pages/routes';
import { SearchIcon } from '../kit/icons/navigationIcons';
import { MAX_SEARCH_LENGTH, searchPath, useGoTo, useSearchText, type TypingState } from './searchAddress';
import './PhoneSearchField.css';

const readTyped = ({ state }: Location) => (state as TypingState | null)?.typed;

/**
 * Searches while the user types. The browse page and the results have a field each: the first letter opens the results,
 * whose field takes over the text and the focus.
 */
export function PhoneSearchField() {
  const { t } = useTranslation('navbar');
  const searched = useSearchText();
  const location = useLocation();
  // No focus after Back: the on-screen keyboard would cover the results.
  const isReturn = useNavigationType() === 'POP';
  const isTyping = !isReturn && readTyped(location) !== undefined;
  const navigate = useNavigate();
  const goTo = useGoTo();
  const field = useRef<InputRef>(null);
  const [text, setText] = useState(searched);
  const [isFocused, setIsFocused] = useState(isTyping);

  const [known, setKnown] = useState(searched);
  if (searched !== known) {
    setKnown(searched);
    // While the user types, the URL follows the text, not the other way round.
    if (!isFocused) setText(searched);
  }

  useLayoutEffect(() => {
    if (!isTyping) return;
    // oxlint-disable-next-line react/set-state-in-effect -- the URL may be newer than the rendered text
    setText(readTyped(pageHistory.getLocation()) ?? '');
    field.current?.focus({ cursor: 'end', preventScroll: true });
    // oxlint-disable-next-line react/exhaustive-deps -- only on mount
  }, []);

  // All typed letters share one history entry. A ref, because the next letter may come before the page has rendered.
  const hasEntry = useRef(isTyping);
  useLayoutEffect(() => {
    hasEntry.current = isTyping;
  }, [location.key, isTyping]);

  const change = (value: string) => {
    setText(value);
    const wanted = value.trim();
    const replace = hasEntry.current;
    hasEntry.current = true;
    const state: TypingState = { typed: value, isContinued: replace };
    void navigate(wanted ? searchPath(wanted) : ROUTES.SEARCH, { replace, state });
  };
  /** Closes the on-screen keyboard. Opening the same URL again retries failed requests. */
  const submit = () => {
    field.current?.blur();
    if (text.trim()) goTo(searchPath(text.trim()));
  };
  const placeholder = t('SearchPlaceholder');
  return (
    <Input
      ref={field}
      className="phone-search"
      allowClear
      prefix={<SearchIcon size={18} />}
      placeholder={placeholder}
      aria-label={placeholder}
      enterKeyHint="search"
      maxLength={MAX_SEARCH_LENGTH}
      value={text}
      onFocus={() => setIsFocused(true)}
      onBlur={() => setIsFocused(false)}
      onChange={event => change(event.target.value)}
      onPressEnter={submit}
    />
  );
}
