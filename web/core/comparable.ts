type Text = string | null | undefined;

/** For comparisons that ignore case and outer spaces. */
export const comparable = (text: Text) => (text ?? '').trim().toLowerCase();

/**
 * Cache of `toPlain`. It starts with characters that have no accent to remove: ligatures, the apostrophe that phones
 * insert, the soft hyphen and the zero-width space.
 */
const plainLetters = new Map([
  ['ß', 'ss'],
  ['æ', 'ae'],
  ['œ', 'oe'],
  ['ø', 'o'],
  ['ł', 'l'],
  ['đ', 'd'],
  ['ı', 'i'],
  ['’', "'"],
  ['\u00ad', ''],
  ['\u200b', ''],
]);

function toPlain(letter: string) {
  let plain = plainLetters.get(letter);
  if (plain === undefined) {
    plain = letter.normalize('NFD').replace(/\p{Mn}/gu, '');
    // `normalize()` is slow, and every keystroke searches a long list.
    plainLetters.set(letter, plain);
  }
  return plain;
}

/** For searches: ignores case, accents and outer spaces. */
export const searchable = (text: Text) => comparable(text).replace(/[^\0-\x7f]/gu, toPlain);

/**
 * Whether one of the texts contains the search term. All search fields that filter a list use this. An empty term
 * matches everything.
 */
export function matches(search: string, ...texts: readonly Text[]): boolean {
  const wanted = searchable(search);
  return wanted === '' || texts.some(text => searchable(text).includes(wanted));
}
