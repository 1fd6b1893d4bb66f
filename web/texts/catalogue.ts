/** Texts by key; a nested text is addressed by its path ("home.title"). */
export type Texts = { [key: string]: string | Texts };

/** A language's texts, by namespace. */
export type Catalogue = Record<string, Texts>;

/** Makes a catalogue of a folder's files: "./home.json" holds the namespace "home". */
export const readCatalogue = (files: Record<string, Texts>): Catalogue =>
  Object.fromEntries(Object.entries(files).map(([file, texts]) => [file.slice(2, -'.json'.length), texts]));
