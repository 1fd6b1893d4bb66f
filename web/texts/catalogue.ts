/** Texts by key; a nested text is addressed by its path ("home.title"). */
export type Texts = { [key: string]: string | Texts };

/** A language's texts, by namespace. */
export type Catalogue = Record<string, Texts>;

/** Creates a catalogue from the files of a folder: "./home.json" contains the namespace "home". */
export const readCatalogue = (files: Record<string, Texts>): Catalogue =>
  Object.fromEntries(
    Object.entries(files).map(([file, texts]) => [file.slice(2, -'.json'.length), prepare(texts)]),
  );

const FIRST_NOUN = /(^|[.!?]\s+)\{\{(zones?|locations?|users?|devices?)\b([^}]*)}}/g;

/** In French a space separates some marks from their word: "Vraiment ?" */
const SPACE_BEFORE_MARK = / (?=[?!:;»])|(?<=«) /g;

const prepare = (texts: Texts): Texts =>
  Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [
      key,
      typeof text === 'string' ? prepareText(text) : prepare(text),
    ]),
  );

/**
 * At the beginning of a sentence, `{{zone}}`, `{{location}}` and similar variables get a capital letter. The spaces
 * next to French punctuation marks become non-breaking, so that no line begins with "?" or "!".
 */
const prepareText = (text: string) =>
  text.replace(FIRST_NOUN, '$1{{$2$3, capital}}').replace(SPACE_BEFORE_MARK, '\u00a0');
