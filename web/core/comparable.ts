type Text = string | null | undefined;

/** For texts that are the same however they are spelled: without outer spaces, in small letters. */
export const comparable = (text: Text) => (text ?? '').trim().toLowerCase();

const ACCENTS = /\p{Mn}/gu;
/** Most names have no accents, and taking a text apart takes ten times as long. */
const isPlain = (text: string) => !/[^\0-\x7f]/.test(text);

function searchable(text: Text) {
  const small = comparable(text);
  return isPlain(small) ? small : small.normalize('NFD').replace(ACCENTS, '');
}

/**
 * Does what somebody typed stand in one of these texts? The one answer for every search of the page: people type
 * without accents and capitals, and phones add a blank. An empty search finds all.
 */
export function matches(search: string, ...texts: readonly Text[]): boolean {
  const wanted = searchable(search);
  return wanted === '' || texts.some(text => searchable(text).includes(wanted));
}
