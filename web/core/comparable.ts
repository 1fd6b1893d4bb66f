type Text = string | null | undefined;

/** For texts that are the same however they are spelled: without outer spaces, in small letters. */
export const comparable = (text: Text) => (text ?? '').trim().toLowerCase();

/**
 * Begins with those that are more than a letter and its accent. Phones write the apostrophe in their own way, and
 * the hyphen that only shows at a line's end is no letter at all.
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
]);

function toPlain(letter: string) {
  let plain = plainLetters.get(letter);
  if (plain === undefined) {
    plain = letter.normalize('NFD').replace(/\p{Mn}/gu, '');
    // Taking a letter apart is slow, and a long list is searched at every key.
    plainLetters.set(letter, plain);
  }
  return plain;
}

/** A text as searches compare it: people type without accents and capitals, and phones add a blank. */
export const searchable = (text: Text) => comparable(text).replace(/[^\0-\x7f]/gu, toPlain);

/** Does what somebody typed stand in one of these texts? So ask all searches of the page. An empty one finds all. */
export function matches(search: string, ...texts: readonly Text[]): boolean {
  const wanted = searchable(search);
  return wanted === '' || texts.some(text => searchable(text).includes(wanted));
}
