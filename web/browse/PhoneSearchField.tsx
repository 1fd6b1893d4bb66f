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
 * Shows the results of what is typed letter by letter. The browse page and the results have one each: the
 * one that comes goes on where the other was left.
 */
export function PhoneSearchField() {
  const { t } = useTranslation('navbar');
  const searched = useSearchText();
  const location = useLocation();
  // Not for those who come back to it, whose keyboard would cover the results.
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
    // The address follows the typing, not the other way round.
    if (!isFocused) setText(searched);
  }

  useLayoutEffect(() => {
    if (!isTyping) return;
    // oxlint-disable-next-line react/set-state-in-effect -- the other field may just have got a letter
    setText(readTyped(pageHistory.getLocation()) ?? '');
    field.current?.focus({ cursor: 'end', preventScroll: true });
    // oxlint-disable-next-line react/exhaustive-deps -- only when the page opens
  }, []);

  // All that is typed makes one entry in the history. The next letter may come before the page of the last.
  const hasEntry = useRef(isTyping);
  useLayoutEffect(() => {
    hasEntry.current = isTyping;
  }, [location.key, isTyping]);

  const change = (value: string) => {
    setText(value);
    const wanted = value.trim();
    const replace = hasEntry.current;
    hasEntry.current = true;
    const state: TypingState = { typed: value, goesOn: replace };
    void navigate(wanted ? searchPath(wanted) : ROUTES.SEARCH, { replace, state });
  };
  /** Shows the results without the keyboard over them, and asks again for what failed. */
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
