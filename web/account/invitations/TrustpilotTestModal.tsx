/*
 * Draws a small floating widget that sends test invitations for a chosen trigger, and offers the
 * same actions as console commands. Buttons and commands both end in `send`, which completes the
 * recipient from the form and the signed-in user, calls `sendTestInvitation` and shows the
 * outcome. Hiding the widget is remembered in session storage. The component stays mounted while
 * hidden, so the console can bring it back.
 */
import { useEffect, useRef, useState } from 'react';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { formatFullName } from '../../core/auth/userRules';
import { useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { isReviewInviteConfigured } from '../../core/users/reviewInvites';
import { sendTestInvitation, type Recipient } from './testInvitation';
import './TrustpilotTestModal.css';

/** Each key is also a method of `__testTrustpilot` in the browser's console. */
const TRIGGERS = {
  scheduleCreated: { trigger: 'schedule_created', label: '📅 1. Schedule Created' },
  playlistImport: { trigger: 'playlist_import', label: '🎵 2. Playlist Import (Match ≥ 80%)' },
  thirdLocation: { trigger: 'location_3', label: '🏢 3. Third Location (Brand Admin)' },
  aiStation: { trigger: 'ai_station', label: '🤖 4. First AI Station' },
  offlineDownload: { trigger: 'offline_download', label: '📥 5. Offline Download' },
};
/**
 * Kept apart from `TRIGGERS`, so it gets a button but no console method of its own.
 */
const DIRECT = { trigger: 'custom', label: '⚡ Send Direct Test Invite' };

/**
 * `as const` keeps the names as literal types, so they can index the recipient.
 */
const FIELDS = [
  { name: 'email', label: 'Recipient Email:', placeholder: 'someone@example.com' },
  { name: 'name', label: 'Name:', placeholder: 'Name' },
  { name: 'locationId', label: 'Location ID (optional):', placeholder: 'location_1' },
] as const;

const TEXTS = {
  open: 'Test Trustpilot Invitations',
  title: '⭐ Test Trustpilot Triggers',
  hide: 'Ocultar widget',
  on: 'Trustpilot Status: 🟢 Enabled',
  off: 'Trustpilot Status: 🔴 Disabled (missing key)',
};

const HIDDEN_KEY = 'trustpilot_test_dismissed';

/**
 * Reading the storage can throw when the browser blocks it. The widget then counts as visible.
 */
function readHidden() {
  try {
    return sessionStorage.getItem(HIDDEN_KEY) === 'true';
  } catch {
    return false;
  }
}

function writeHidden(isHidden: boolean) {
  try {
    if (isHidden) sessionStorage.setItem(HIDDEN_KEY, 'true');
    else sessionStorage.removeItem(HIDDEN_KEY);
  } catch {
    // Session storage is disabled, so the widget will be visible again after a reload.
  }
}

/** For developers: sends review invitations by hand, also from the console with `__testTrustpilot`. */
export function TrustpilotTestModal() {
  const user = useAppSelector(selectUser);
  const userId = useAppSelector(selectUserId);
  const [typed, setTyped] = useState<Partial<Recipient>>({ locationId: 'location_1' });
  const [isOpen, setIsOpen] = useState(false);
  // The function itself is passed, so the storage is read on mount and not at each render.
  const [isHidden, setIsHidden] = useState(readHidden);
  const [result, setResult] = useState('');
  const fullName = formatFullName(user?.first_name, user?.last_name);
  // `typed` holds just what was edited and is spread last, so it wins even when it is an empty
  // string. Untouched fields follow the user in the store: at first the email is the account's and
  // the location is `location_1`.
  const recipient = { email: user?.email ?? '', name: fullName || 'Tester', locationId: '', ...typed };

  const hide = (next: boolean) => {
    writeHidden(next);
    setIsHidden(next);
  };
  // The default applies when `email` is `undefined`, as with the buttons: first the trimmed field,
  // then the account's email. An empty string passed explicitly skips the default and ends in the
  // error below.
  const send = (trigger: string, email = recipient.email.trim() || user?.email) => {
    if (!email) {
      showErrorToast('Please enter a valid recipient email');
      setResult('❌ Error: Missing recipient email.');
      return;
    }
    try {
      const name = recipient.name.trim() || user?.first_name || 'Tester';
      // Throws when `tp` is missing from the page, so the success messages come after it.
      const reference = sendTestInvitation(userId, trigger, { ...recipient, email, name });
      showSuccessToast(`Sent '${trigger}' invite to ${email}`);
      setResult(`✓ Sent: '${trigger}' to ${email} (Ref: ${reference})`);
    } catch (error) {
      showErrorToast('Trustpilot tp() function is not loaded yet');
      setResult(`❌ Error: ${error instanceof Error ? error.message : ''}`);
    }
  };
  // Has to stay above the early returns, since hooks must run in the same order at each render.
  useConsoleCommands(send, hide, email => setTyped(before => ({ ...before, email })));

  if (isHidden) return null;
  if (!isOpen) {
    return (
      <div className="review-test-button">
        <button type="button" title={TEXTS.open} onClick={() => setIsOpen(true)}>
          ⭐
        </button>
        <button type="button" title={TEXTS.hide} onClick={() => hide(true)}>
          ✕
        </button>
      </div>
    );
  }
  return (
    <section className="review-test">
      <header>
        <strong>{TEXTS.title}</strong>
        <button type="button" onClick={() => setIsOpen(false)}>
          ✕
        </button>
      </header>
      <p>{isReviewInviteConfigured() ? TEXTS.on : TEXTS.off}</p>
      {FIELDS.map(({ name, label, placeholder }) => (
        <label key={name}>
          {label}
          <input
            value={recipient[name]}
            placeholder={placeholder}
            onChange={event => setTyped({ ...typed, [name]: event.target.value })}
          />
        </label>
      ))}
      {[...Object.values(TRIGGERS), DIRECT].map(({ trigger, label }) => (
        <button key={trigger} type="button" className="review-test-send" onClick={() => send(trigger)}>
          {label}
        </button>
      ))}
      <p>{result}</p>
      <button type="button" onClick={() => hide(true)}>
        {TEXTS.hide}
      </button>
    </section>
  );
}

type Send = (trigger: string, email?: string) => void;

/**
 * The commands are registered once but have to use the current form values. They therefore go
 * through a ref instead of closing over the functions of the first render.
 */
function useConsoleCommands(send: Send, hide: (isHidden: boolean) => void, type: (email: string) => void) {
  const latest = useRef({ send, hide, type });
  // Has no dependency list on purpose: it renews the ref after each render.
  useEffect(() => {
    latest.current = { send, hide, type };
  });
  useEffect(() => {
    // For example, `playlistImport` becomes a method that sends `playlist_import`.
    const byName = Object.entries(TRIGGERS).map(([name, { trigger }]) => [
      name,
      () => latest.current.send(trigger),
    ]);
    const commands = {
      ...Object.fromEntries(byName),
      // The email is also handed to `send` directly, because the state set by `type` only arrives
      // with the next render. Without an email, the form's recipient is used.
      send(email?: string, trigger = 'schedule_created') {
        if (email) latest.current.type(email);
        latest.current.send(trigger, email);
      },
      show: () => latest.current.hide(false),
      hide: () => latest.current.hide(true),
    };
    Object.assign(window, { __testTrustpilot: commands });
    // Removes the commands on unmount, so that the console can't call a component that is gone.
    return () => void Reflect.deleteProperty(window, '__testTrustpilot');
  }, []);
}
