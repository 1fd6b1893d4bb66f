/** Texts by key; a nested text is addressed by its path ("home.title"). */
export type Texts = { [key: string]: string | Texts };

/** A language's texts, by namespace. */
export type Catalogue = Record<string, Texts>;

/** Makes a catalogue of a folder's files: "./home.json" holds the namespace "home". */
export const readCatalogue = (files: Record<string, Texts>): Catalogue =>
  Object.fromEntries(
    Object.entries(files).map(([file, texts]) => [file.slice(2, -'.json'.length), withOtherForms(texts)]),
  );

/** Some texts name the form for several things `_plural`; the look-up asks for `_other`. */
function withOtherForms(texts: Texts): Texts {
  const forms = Object.entries(texts).filter(([key]) => key.endsWith('_plural'));
  if (!forms.length) return texts;
  return {
    ...Object.fromEntries(forms.map(([key, text]) => [key.replace(/plural$/, 'other'), text])),
    ...texts,
  };
}
