/** Texts by key; a nested text is addressed by its path ("home.title"). */
export type Texts = { [key: string]: string | Texts };

/** A language's texts, by namespace. */
export type Catalogue = Record<string, Texts>;

/** Makes a catalogue of a folder's files: "./home.json" holds the namespace "home". */
export const readCatalogue = (files: Record<string, Texts>): Catalogue =>
  Object.fromEntries(
    Object.entries(files).map(([file, texts]) => [file.slice(2, -'.json'.length), prepare(texts)]),
  );

const FIRST_NOUN = /(^|[.!?]\s+)\{\{(zones?|locations?|users?|devices?)\b([^}]*)}}/g;

/** French sets its marks apart: "Vraiment ?" */
const SPACE_BEFORE_MARK = / (?=[?!:;»])|(?<=«) /g;

const prepare = (texts: Texts): Texts =>
  Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [
      key,
      typeof text === 'string' ? prepareText(text) : prepare(text),
    ]),
  );

/**
 * The account's own words are written for the middle of a sentence; one that begins it gets a capital.
 * No line begins with a mark that belongs to the word before.
 */
const prepareText = (text: string) =>
  text.replace(FIRST_NOUN, '$1{{$2$3, capital}}').replace(SPACE_BEFORE_MARK, '\u00a0');
