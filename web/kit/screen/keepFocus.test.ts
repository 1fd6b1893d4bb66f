// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ANCHORS } from '../../core/pages/anchors';
import { focusPage, keepFocus, returnFocus } from './keepFocus';

const row = (name: string) =>
  `<li id="${name}"><button>Play</button><button id="delete-${name}"></button></li>`;
const page = (content: string) => `<h1 id="heading"></h1>${content}`;

let stop = () => {};
beforeEach(() => {
  stop = keepFocus();
  document.body.innerHTML = `
    <nav><a id="link" href="/">Library</a></nav>
    <main id="${ANCHORS.mainScrollContainer}">
      ${page(`<section><a id="all" href="/">All</a><ul>${row('one')}${row('two')}</ul></section>`)}
    </main>
    <div id="dialog" role="dialog" tabindex="-1"><input id="name"><button id="ok"></button></div>
    <div class="ant-tour"><button id="next"></button></div>`;
});
// `keepFocus` listens on the window and observes the whole document, so a run that isn't stopped
// would go on acting in the next test.
afterEach(() => stop());

const find = (id: string) => {
  const element = document.getElementById(id);
  if (!element) throw new Error(`There is no ${id}`);
  return element;
};
const focus = (id: string) => find(id).focus();
const remove = (id: string) => find(id).remove();
const showPage = (content: string) => {
  find(ANCHORS.mainScrollContainer).innerHTML = content;
};
const disable = async (id: string, isDisabled: boolean) => {
  find(id).toggleAttribute('disabled', isDisabled);
  // Browsers remove the focus from a disabled element after rendering.
  if (isDisabled) find(id).blur();
  // By now the check that `focusout` queued has run while the element was still disabled, so its
  // place is kept and not cleared.
  await Promise.resolve();
};

it.each<{ what: string; work: () => unknown; now: string }>([
  {
    what: 'the same button of the next row, after the row is deleted',
    // `delete-one` is the last of the row's two buttons, so its position is 1 - 2 = -1, and
    // `at(-1)` in row two gives `delete-two`.
    work: () => (focus('delete-one'), remove('one')),
    now: 'delete-two',
  },
  {
    what: 'the previous row, after the last row is deleted',
    work: () => (focus('delete-two'), remove('two')),
    now: 'delete-one',
  },
  {
    what: 'a link beside the list, after its only row is deleted',
    work: () => (remove('one'), focus('delete-two'), remove('two')),
    now: 'all',
  },
  {
    what: 'the heading of a page that renders later than the click on its link',
    work: async () => {
      focus('link');
      showPage('');
      focusPage();
      // The first attempt finds no heading during this wait, so only the observer can move the
      // focus once the heading is added.
      await new Promise(resolve => setTimeout(resolve, 10));
      showPage(page(''));
    },
    now: 'heading',
  },
  {
    what: 'the element that the user has focused before the page renders',
    work: async () => {
      focus('delete-one');
      showPage('');
      focusPage();
      focus('link');
      await new Promise(resolve => setTimeout(resolve, 10));
      showPage(page(''));
    },
    now: 'link',
  },
  {
    what: 'the button that opened a dialog, also when the dialog is removed before its end',
    work: async () => {
      focus('delete-one');
      const end = returnFocus();
      focus('ok');
      remove('dialog');
      // The observer sees the removal before `end` runs. The dialog lay directly in `body`, so its
      // own place becomes null, while the place below still holds `delete-one`.
      await new Promise(resolve => setTimeout(resolve, 10));
      end();
    },
    now: 'delete-one',
  },
  {
    what: 'the next row, when a row is deleted after its dialog has closed',
    work: async () => {
      focus('delete-one');
      const end = returnFocus();
      focus('ok');
      // The button stays recorded below the dialog although it is disabled, so the later removal
      // of its row can still lead on to row two.
      await disable('delete-one', true);
      remove('dialog');
      end();
      await new Promise(resolve => setTimeout(resolve, 10));
      remove('one');
    },
    now: 'delete-two',
  },
  {
    what: 'the button of the menu that a dialog has replaced',
    work: () => {
      focus('link');
      const endMenu = returnFocus();
      focus('delete-one');
      const endDialog = returnFocus();
      // The menu ends while the dialog's place lies on top of it, so the dialog is linked to the
      // place below the menu, which holds `link`.
      endMenu();
      focus('ok');
      remove('dialog');
      endDialog();
    },
    now: 'link',
  },
  {
    what: 'the heading of the page that the dialog opens',
    work: () => {
      focus('link');
      const end = returnFocus();
      focus('ok');
      showPage(page(''));
      // `ok` keeps the focus for now, as it is in a dialog, but the place below becomes `'page'`.
      focusPage();
      remove('dialog');
      end();
    },
    now: 'heading',
  },
  {
    what: 'the button of a tour that continues on the next page',
    work: async () => {
      focus('next');
      focusPage();
      // `next` has the focus from the start, so without the wait the check would pass before the
      // timeout from `focusPage` could take it away.
      await new Promise(resolve => setTimeout(resolve, 10));
    },
    now: 'next',
  },
  {
    what: 'a button that was disabled during its request',
    work: async () => {
      focus('delete-one');
      await disable('delete-one', true);
      await disable('delete-one', false);
    },
    now: 'delete-one',
  },
  {
    what: 'a field that was disabled while its dialog was saving',
    work: async () => {
      focus('name');
      await disable('name', true);
      // The dialog contains the disabled field, so its `focusin` doesn't replace the remembered
      // place.
      focus('dialog');
      await disable('name', false);
    },
    now: 'name',
  },
])('the focus goes to $what', async ({ work, now }) => {
  await work();
  await vi.waitFor(() => expect(document.activeElement?.id).toBe(now));
});

it('nothing gets the focus after a row is removed with the mouse, so Space controls the player', async () => {
  find('delete-one').dispatchEvent(new Event('pointerdown', { bubbles: true }));
  focus('delete-one');
  remove('one');
  // Polling would succeed at once here, so a fixed wait gives a wrong late focus time to show.
  await new Promise(resolve => setTimeout(resolve, 10));
  expect(document.activeElement).toBe(document.body);
});

it('ignores keys that the user types while a field is being saved', async () => {
  const heard: string[] = [];
  const hear = ({ key }: KeyboardEvent) => heard.push(key);
  document.addEventListener('keydown', hear);
  focus('name');
  await disable('name', true);
  focus('dialog');
  const press = (key: string) =>
    find('dialog').dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  // The window's capture listener comes before the one on `document`. It holds back single
  // characters and arrows, but lets `Escape` through.
  for (const key of ['m', ' ', 'ArrowLeft', 'Escape']) press(key);
  expect(heard).toEqual(['Escape']);
  // Pressing the pointer gives up the wait for the field, so `m` now reaches the document.
  find('dialog').dispatchEvent(new Event('pointerdown', { bubbles: true }));
  press('m');
  expect(heard).toEqual(['Escape', 'm']);
  document.removeEventListener('keydown', hear);
});
