// Signs users in and passes the session to the page that shows this form in a frame.
const { users, businessTypes, organisation, pageOrigin } = JSON.parse(
  document.querySelector('#data').textContent,
);
const query = new URLSearchParams(location.search);
const redirectId = query.get('redirectId') ?? '';
const embedder = readEmbedder();
const isFramed = window.parent !== window;
const error = document.querySelector('#error');
let language = query.get('language') ?? 'en';

function readEmbedder() {
  const address = query.get('embedder') ?? '';
  const url = URL.canParse(address) ? new URL(address) : null;
  return url && ['http:', 'https:', 'file:'].includes(url.protocol) ? url : null;
}

function tellPage(message) {
  const target = !embedder || embedder.protocol === 'file:' ? '*' : embedder.origin;
  window.parent.postMessage(JSON.stringify({ ...message, redirectId }), target);
}

function show(name) {
  // `name` must be the id of a section with an `h1`. With an unknown name the loop would hide all
  // sections, and the next statement would throw.
  for (const section of document.querySelectorAll('section')) section.hidden = section.id !== name;
  document.title = document.querySelector(`#${name} h1`).textContent;
}

/**
 * A failed request doesn't reject. It becomes null here, and the error text is the response's
 * `message` or the fixed sentence, so callers test only the result.
 */
async function askForSession(path, body) {
  error.hidden = true;
  const answer = await fetch(path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  }).catch(() => null);
  // Not every response is JSON: a router, for example, may send a page of its own.
  const content = await answer?.json().catch(() => null);
  if (answer?.ok) return content;
  error.textContent = content?.message ?? 'The service does not answer. Try again.';
  error.hidden = false;
  return null;
}

/**
 * Resolves to whether there is a session; the onboarding form goes back a step if not. In a frame
 * the page receives the session and this form stays open. Otherwise the browser leaves, with the
 * session encoded in the path.
 */
async function signIn(path, body) {
  const session = await askForSession(path, body);
  if (!session) return false;
  if (isFramed) tellPage(session);
  else location.assign(`${pageOrigin}/impersonate/${encodeURIComponent(JSON.stringify(session))}`);
  return true;
}

/** Single sign-on is not shown in the frame. So it returns to the page, with the session in the hash of the URL. */
async function returnFromOrganisation() {
  const session = await askForSession('/account/sessions', { userId: organisation.userId });
  if (!session) return;
  const { token, refreshToken, expiresAt, refreshTokenExpiresAt } = session;
  const text = JSON.stringify({ token, refreshToken, expiresAt, refreshTokenExpiresAt, redirectId });
  // Base64 in the form for URLs: `+` becomes `-`, `/` becomes `_`, and the padding is removed. A
  // reader has to swap the two characters back before using `atob`.
  const code = btoa(text).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');
  const target = embedder ?? new URL(pageOrigin);
  target.hash = `account-auth=${code}`;
  location.assign(target);
}

function openOrganisation() {
  // The whole query goes along, because this script runs again at that address and needs
  // `redirectId`, `embedder` and `language` once more.
  const url = `${location.origin}/auth/sso/${organisation.slug}?${query}`;
  if (isFramed) tellPage({ type: 'sso-authorize', url });
  else location.assign(url);
}

function userButton({ id, name, label, colour }) {
  const button = document.createElement('button');
  const initials = document.createElement('b');
  // "Anna Maria Schmidt" gives "AM": the first letters are joined, then cut to two.
  initials.textContent = name
    .split(' ')
    .map(word => word[0])
    .join('')
    .slice(0, 2);
  initials.style.background = colour;
  initials.ariaHidden = 'true';
  button.append(initials, label);
  button.title = `${name}, ${label}`;
  button.addEventListener('click', () => signIn('/account/sessions', { userId: id }));
  const entry = document.createElement('li');
  entry.append(button);
  return entry;
}

/**
 * Passes the fields to `work` as an object keyed by input name. The button stays disabled until
 * `work` has finished, so a second click can't send the form twice.
 */
const onSubmit = (form, work) =>
  document.querySelector(form).addEventListener('submit', async event => {
    event.preventDefault();
    error.hidden = true;
    const button = event.target.querySelector('.main');
    button.disabled = true;
    await work(Object.fromEntries(new FormData(event.target)));
    button.disabled = false;
  });

document.body.classList.toggle('alone', !isFramed);
document.querySelector('#users').append(...users.map(userButton));
document
  .querySelector('[name=business_type]')
  .append(...businessTypes.map(name => new Option(name.replaceAll(/[_-]/g, ' '), name)));

onSubmit('#signin-form', fields => signIn('/account/sessions', fields));

/**
 * The sign-up steps change here even in a frame, and the page is only told the layout. The route
 * buttons differ: in a frame they leave the change to the page.
 */
function showStep(name, layout) {
  show(name);
  if (isFramed) tellPage({ type: 'account-layout', layout });
}

/**
 * Keeps the fields of the first step until the second form is submitted. The service gets nothing
 * before that.
 */
let newUser = {};
onSubmit('#signup-form', fields => {
  newUser = fields;
  showStep('onboarding', 'onboarding');
});
onSubmit('#onboarding-form', async fields => {
  // If both forms have a field of the same name, the onboarding value wins. `language` is read
  // only now, so a change that the page sent meanwhile counts.
  const isIn = await signIn('/account/users', { ...newUser, ...fields, language });
  // If the e-mail address is taken, it has to be changed in the first step.
  if (!isIn) showStep('signup', 'forms');
});

for (const button of document.querySelectorAll('[data-route]'))
  button.addEventListener('click', () => {
    const { route } = button.dataset;
    if (isFramed) tellPage({ type: 'account-navigate', route });
    else show(route);
  });

const reveal = document.querySelector('#reveal');
reveal.addEventListener('click', () => {
  const input = document.querySelector('#password');
  // The state after this click: a field of type `password` becomes `text`, and `aria-pressed`
  // becomes "true".
  const isShown = input.type === 'password';
  input.type = isShown ? 'text' : 'password';
  reveal.ariaPressed = String(isShown);
});
document.querySelector('#forgot').addEventListener('click', ({ target }) => {
  target.textContent = 'All accounts to try have the password "orvalia".';
});

const sso = document.querySelector('#sso');
sso.hidden = !organisation || query.get('hideSocialLogin') === 'true';
sso.addEventListener('click', openOrganisation);
document.querySelector('#organisation-button').addEventListener('click', returnFromOrganisation);

window.addEventListener('message', ({ data, origin }) => {
  if (typeof data !== 'string' || (embedder && embedder.protocol !== 'file:' && origin !== embedder.origin))
    return;
  let message;
  try {
    message = JSON.parse(data);
  } catch {
    return;
  }
  // The page's language replaces the one from the query, but only if the message carries the
  // `redirectId` of this form's own URL.
  if (message.type === 'host-language' && message.redirectId === redirectId) language = message.language;
});

if (location.pathname.startsWith('/auth/sso/')) {
  // `/auth/sso/acme` splits into an empty text, `auth`, `sso` and `acme`, so the slug is at index
  // 3.
  const slug = decodeURIComponent(location.pathname.split('/')[3] ?? '');
  const isKnown = slug === organisation?.slug;
  document.querySelector('#organisation-text').textContent = isKnown
    ? `${organisation.name} signs you in as ${organisation.userName}.`
    : `No organisation signs in under "${slug}".`;
  document.querySelector('#organisation-button').hidden = !isKnown;
  show('organisation');
} else show(location.pathname === '/' ? 'signup' : 'signin');
