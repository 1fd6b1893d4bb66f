/*
 * Draws the search field of the top bar with its dropdown, for users who have the permission to
 * search. The typed text is trimmed and handed to the quick results, which go on to the dropdown
 * while it is open. The focus stays in the field: arrow keys and Enter reach the list through the
 * `keys` ref, and the list reports the id of its active row back for screen readers. Submitting or
 * choosing a row closes the dropdown before the page changes. The path in turn can set the text,
 * but not while the user is in the field.
 */
import { useEffect, useEffectEvent, useRef, useState, type FocusEvent, type KeyboardEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { useHasPermission } from '../../core/auth/permissions';
import { detectOperatingSystem, isDesktopApp } from '../../core/config';
import { fetchRecentlyPlayed } from '../../core/home/homeOperations';
import { ANCHORS } from '../../core/pages/anchors';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch } from '../../core/store/hooks';
import { IconButton } from '../../kit/buttons/IconButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { MAX_SEARCH_LENGTH, readSearchText, searchPath, useGoTo } from '../searchAddress';
import { SearchDropdown } from './SearchDropdown';
import { HITS_ID, type HitKeys } from './SearchHits';
import { useQuickResults } from './useQuickResults';
import './Search.css';

/** The search box in the top bar. */
export function Search() {
  // A component of its own, so that none of the hooks of the box run for users without the
  // permission.
  return useHasPermission('track:search') && <SearchBox />;
}

/** Menus, dialogs and messages that a row has opened: clicks in them don't close the dropdown. */
const OWN_LAYERS =
  '.ant-dropdown, .menu-shade, .ant-modal-root, .ant-message, .ant-notification, [role="dialog"]';

function SearchBox() {
  const { t } = useTranslation(['navbar', 'search']);
  const { pathname } = useLocation();
  const goTo = useGoTo();
  const dispatch = useAppDispatch();
  const isMobile = useIsMobile();
  const box = useRef<HTMLDivElement>(null);
  const input = useRef<HTMLInputElement>(null);
  const keys = useRef<HitKeys>(null);

  const [text, setText] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  const [isOpen, setIsOpen] = useState(false);
  const [activeId, setActiveId] = useState<string>();
  const trimmed = text.trim();
  const quick = useQuickResults(trimmed, isOpen);

  // After Back, Forward or a click on a link, the box shows the search text in the new URL, if there is one.
  const [knownPath, setKnownPath] = useState<string>();
  // The state is set while rendering, so the old text isn't painted first. `knownPath` starts
  // undefined, so the first render also reads the URL. During typing the new path is noted but the
  // text stays; a path without a search text keeps it too.
  if (pathname !== knownPath) {
    setKnownPath(pathname);
    if (!isFocused) setText(readSearchText(pathname) ?? text);
  }

  const open = () => {
    setIsFocused(true);
    setIsOpen(true);
    void dispatch(fetchRecentlyPlayed());
  };
  // Hides the dropdown but leaves the browser's focus alone, for when the user has already gone
  // elsewhere. close() also takes the focus out of the field.
  const leave = () => {
    setIsFocused(false);
    setIsOpen(false);
  };
  const close = () => {
    leave();
    input.current?.blur();
  };
  const submit = () => {
    if (!trimmed) return;
    // This resets `isFocused`, so the new path may write its text into the box: "  jazz " becomes
    // "jazz".
    close();
    goTo(searchPath(trimmed));
  };
  const clear = () => {
    setText('');
    close();
    // These pages are about a search, and the box no longer has one. Other pages stay open when
    // the box is cleared.
    const isAboutSearch = pathname.startsWith(ROUTES.SEARCH) || pathname === ROUTES.RECENT_SEARCHES;
    if (isAboutSearch) goTo(ROUTES.HOME);
  };

  const handleKeyDown = (event: KeyboardEvent) => {
    // Menus of the rows are in portals and handle Escape themselves.
    if (event.key === 'Escape' && box.current?.contains(event.target as Node)) return close();
    // Keys pressed on buttons in the dropdown keep their own meaning. While an input method is
    // composing, Enter confirms the characters and must not submit.
    if (event.target !== input.current || event.nativeEvent.isComposing) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step && isOpen) {
      // Otherwise the arrows would also move the caret to the start or end of the text.
      event.preventDefault();
      keys.current?.move(step);
    }
    // selectActive() acts on the active row itself and returns true, also for the search row, so
    // the text isn't submitted twice. Without an active row, or with a closed dropdown, Enter
    // submits the text.
    if (event.key === 'Enter' && !(isOpen && keys.current?.selectActive())) submit();
  };

  // A null target counts as inside: a blur without a next element, as when the window loses focus,
  // leaves the dropdown open.
  const isOutside = (target: EventTarget | null) =>
    target instanceof Element && !box.current?.contains(target) && !target.closest(OWN_LAYERS);
  const leaveOnPointerDown = useEffectEvent(({ target }: Event) => isOutside(target) && leave());
  useEffect(() => {
    if (!isOpen) return undefined;
    const listen = (event: Event) => leaveOnPointerDown(event);
    // Listens in the capture phase, so that a handler on the page that stops the event can't keep
    // the dropdown open.
    document.addEventListener('pointerdown', listen, true);
    return () => document.removeEventListener('pointerdown', listen, true);
  }, [isOpen]);

  useShortcut(() => {
    input.current?.focus();
    input.current?.select();
    // A field that already has the focus fires no focus event, so the dropdown is opened here as
    // well.
    open();
  });

  const placeholder = isMobile ? t('search', { ns: 'titles' }) : t('SearchPlaceholder');
  return (
    <div
      ref={box}
      id={ANCHORS.searchInput}
      role="presentation"
      className="search-box"
      onKeyDown={handleKeyDown}
      onBlur={(event: FocusEvent) => isOutside(event.relatedTarget) && leave()}
    >
      <div role="search" className="search-field">
        <SearchIcon size={18} />
        <input
          ref={input}
          className="search-input"
          role="combobox"
          autoComplete="off"
          spellCheck={false}
          maxLength={MAX_SEARCH_LENGTH}
          enterKeyHint="search"
          placeholder={placeholder}
          aria-label={placeholder}
          aria-expanded={isOpen}
          aria-autocomplete="list"
          aria-controls={isOpen ? HITS_ID : undefined}
          aria-activedescendant={isOpen ? activeId : undefined}
          value={text}
          onFocus={open}
          onClick={() => !isOpen && open()}
          onChange={event => {
            setText(event.target.value);
            // Opens the dropdown again if it was hidden while the field kept the focus.
            setIsOpen(true);
          }}
        />
        {text ? (
          <IconButton
            className="search-clear"
            label={t('Clear', { ns: 'controls' })}
            icon={<CloseIcon size={14} />}
            onClick={clear}
          />
        ) : (
          !isFocused && <ShortcutHint />
        )}
      </div>
      {isOpen && (
        <SearchDropdown
          ref={keys}
          query={trimmed}
          {...quick}
          onActiveChange={setActiveId}
          onSubmit={submit}
          onClose={close}
        />
      )}
    </div>
  );
}

/** Browsers use Ctrl + L for their address bar, so there the shortcut is Ctrl + K. */
const shortcutLetter = () => (isDesktopApp() ? 'L' : 'K');

function useShortcut(start: () => void) {
  const press = useEffectEvent((event: globalThis.KeyboardEvent) => {
    // The key is compared in upper case because Caps Lock changes its case. Both Ctrl and Cmd work
    // on every system, whichever one the hint shows.
    const isOurs = event.key.toUpperCase() === shortcutLetter() && (event.ctrlKey || event.metaKey);
    if (!isOurs || event.altKey || event.shiftKey) return;
    event.preventDefault();
    start();
  });
  // The listener is added once; the effect event calls the `start` of the latest render, which
  // sees the current state.
  useEffect(() => {
    const listen = (event: globalThis.KeyboardEvent) => press(event);
    document.addEventListener('keydown', listen);
    return () => document.removeEventListener('keydown', listen);
  }, []);
}

const ShortcutHint = () => (
  <span className="search-shortcut" aria-hidden>
    <kbd>{['macos', 'ios'].includes(detectOperatingSystem()) ? '⌘' : 'Ctrl'}</kbd>
    <kbd>{shortcutLetter()}</kbd>
  </span>
);
