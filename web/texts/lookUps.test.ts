import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import i18next from 'i18next';
import { parseSync, Visitor, type ESTree } from 'vite';
import { expect, it } from 'vitest';
import { englishTexts } from './en/englishTexts';
import { startTexts } from './language';
import { TRANSLATION_ONLY_KEYS } from './ownWording';

/** Keys that components use, but that English lacks: users see the key itself, or the component's default text. */
const ABSENT = [
  ...TRANSLATION_ONLY_KEYS,
  'genres/barInfo',
  'genres/houseDeepInfo',
  'genres/indieGrooveInfo',
  'genres/oldiesInfo',
  'moods/Lounge',
  'navbar/Orvalia',
  'titles/get_app',
  'titles/signup',
];

startTexts();

const isHeld = (namespaces: string | string[], key: string) =>
  i18next.exists(key, { ns: namespaces, count: 2 });

const LITERAL = /'(?:\\.|[^'\\])*'|"(?:\\.|[^"\\])*"|`(?:\\.|[^`\\])*`/.source;
const FIRST_ARGUMENT = new RegExp(`\\bt(?:ranslate|[A-Z]\\w*)?\\(\\s*((?:${LITERAL}|[^'"\`,)])*)`, 'g');
const TEXT_KEY = new RegExp(`\\btextKey=\\{?(${LITERAL})`, 'g');
const WHOLE_LITERAL = new RegExp(`^(?:${LITERAL})\\s*$`);
const CHOICE = new RegExp(`(?<=[?:]\\s*)(?:${LITERAL})`, 'g');

/** Returns the namespaces that a file uses, or all of them if the file gets its `t` from elsewhere. */
function namespacesIn(code: string) {
  const places = [...code.matchAll(/\b(?:useTranslation\(|ns: |ns=\{?)(\[[^\]]*\]|[^\s,)}>]*)/g)].map(
    ([, place = '']) => place,
  );
  if (code.includes('useLabelPreferences')) places.push(`['locations', 'account']`);
  if (code.includes('useMenuTexts')) places.push(`'playlist'`);
  const names = places.flatMap(place => place.match(/\w+(?=['"])/g) ?? []);
  const isGiven = /\bt\b[^=;()]*\} = use(?!Translation|LabelPreferences|MenuTexts)/.test(code);
  const isOpen = isGiven || code.includes('TFunction') || places.some(place => place && !/['"]/.test(place));
  return isOpen || !names.length ? Object.keys(englishTexts) : names;
}

/** Leaves out keys that are composed at runtime. */
function findUnknownKeys(source: string) {
  const code = source.replace(/^\s*(\/\/|\*).*$/gm, '');
  const namespaces = namespacesIn(code);
  const literals = [
    ...[...code.matchAll(TEXT_KEY)].map(([, literal = '']) => literal),
    ...[...code.matchAll(FIRST_ARGUMENT)].flatMap(([, argument = '']) =>
      WHOLE_LITERAL.test(argument)
        ? argument.trim()
        : /^['"`]/.test(argument)
          ? []
          : (argument.match(CHOICE) ?? []),
    ),
  ];
  return literals
    .filter(literal => !literal.includes('${'))
    .map(literal => literal.slice(1, -1).replace(/\\(.)/g, '$1'))
    .filter(key => !isHeld(namespaces, key) && !namespaces.some(name => ABSENT.includes(`${name}/${key}`)));
}

it('finds the unknown keys of a file', () => {
  const code = String.raw`
    const { t } = useTranslation(['home', 'navbar']);
    t('Search'); t('TRACKS'); t('account:Language'); t('you', { count: 1 });
    t('Searhc', { ns: 'order' }); t("Can't"); t(isOpen ? 'Collapse' : 'Expnad'); t('RESULTS', { count });
    t('Guests'); t(mode === 'x' ? 'Home' : 'Create'); t(key); t(${'`GUIDE_${step}`'}); t('GUIDE_' + step);
    <RichText ns="playingBar" textKey="This zone" values={{ device }} />`;
  expect(findUnknownKeys(code)).toEqual(['This zone', 'Searhc', "Can't", 'Expnad', 'Guests']);
});

const web = path.join(import.meta.dirname, '..');
const sources = readdirSync(web, { recursive: true, encoding: 'utf8' })
  .filter(file => /\.tsx?$/.test(file) && !/\.test\.|^texts/.test(file))
  .map(file => ({ file, code: readFileSync(path.join(web, file), 'utf8') }));

it('every text that a component uses exists', () => {
  const unknown = sources.flatMap(({ file, code }) => findUnknownKeys(code).map(key => `${file}: ${key}`));
  expect(unknown).toEqual([]);
});

it('every table column has a translated name', () => {
  const names = sources
    .filter(({ file }) => /Columns\.tsx?$/.test(file))
    .flatMap(({ code }) => [...code.matchAll(/\blabel: '([^']+)'/g)].map(([, key = '']) => key));
  expect(names).toContain('Title');
  expect(names.filter(key => !isHeld('playlist', key))).toEqual([]);
});

const READ_OUT =
  /^(aria-(label|description|valuetext)|alt|(sub)?title|label|placeholder|text|tooltip|description)$/;
/** Names, keyboard keys, and texts for users who can't read the current language. */
const SAME_EVERYWHERE = [
  'Choose a language',
  'Orvalia',
  'Orvalia Logo',
  'SONOS',
  'Ctrl',
  'Enter',
  'Checkout',
  'ChargeBee Portal',
];

function wordsIn(node: ESTree.Node | null): string[] {
  switch (node?.type) {
    case 'JSXText':
    case 'Literal':
      return [String(node.value).trim()];
    case 'TemplateLiteral':
      return node.quasis.map(({ value }) => value.raw.trim());
    case 'JSXExpressionContainer':
      return wordsIn(node.expression);
    case 'ConditionalExpression':
      return [...wordsIn(node.consequent), ...wordsIn(node.alternate)];
    case 'LogicalExpression':
      return [...wordsIn(node.left), ...wordsIn(node.right)];
    default:
      return [];
  }
}

/** Finds texts that users see or hear, but that are in no language file. */
function findBareTexts(code: string) {
  const found: string[] = [];
  new Visitor({
    JSXElement: ({ children }) => void found.push(...children.flatMap(wordsIn)),
    JSXFragment: ({ children }) => void found.push(...children.flatMap(wordsIn)),
    JSXAttribute: ({ name, value }) =>
      void (READ_OUT.test(String(name.name)) && found.push(...wordsIn(value))),
  }).visit(parseSync('code.tsx', code).program);
  return found.filter(text => /\p{L}{2}/u.test(text) && !SAME_EVERYWHERE.includes(text));
}

it('finds texts that are written in a component', () => {
  const code = `
    const Part = () => (
      <Row title={t('Songs')} className="row" label="Next" alt={isOn ? 'On' : t('Off')}>
        {count} songs {isLate && 'Late'} {t('Zone')} <>{\`\${count} zones\`}</>
      </Row>
    );`;
  expect(findBareTexts(code).sort()).toEqual(['Late', 'Next', 'On', 'songs', 'zones']);
});

it('no component contains untranslated texts', () => {
  const bare = sources
    .filter(({ file }) => file.endsWith('.tsx') && !file.startsWith(path.join('shell', 'kit')))
    .flatMap(({ file, code }) => findBareTexts(code).map(text => `${file}: ${text}`));
  expect(bare).toEqual([]);
});

it('English does not have the texts that components expect to be missing', () => {
  const held = ABSENT.filter(path => {
    const [namespace = ''] = path.split('/');
    return isHeld(namespace, path.slice(namespace.length + 1));
  });
  expect(held).toEqual([]);
});
