import { cloneElement, type ReactElement } from 'react';
import { useTranslation } from 'react-i18next';

export type Values = Record<string, string | number>;

/** The elements for a text's tags: `{ bold: <strong /> }`. */
type Tags = Record<string, ReactElement>;

type RichTextProps = { ns: string; textKey: string; values?: Values; tags: Tags };

/** A text whose tags become elements. */
export function RichText({ ns, textKey, values, tags }: RichTextProps) {
  const { t, i18n } = useTranslation(ns);
  const text = t(textKey, { ...values, skipInterpolation: true });
  const variables = { ...i18n.options.interpolation?.defaultVariables, ...values };
  // Values are inserted last, because they may contain tags, such as a device called "Bar </bold>".
  const fill = (part: string) => i18n.services.interpolator.interpolate(part, variables, i18n.language, {});
  // Yields in turn: text outside of tags, the name of a tag, the text inside it.
  const parts = text.split(/<(\w+)>(.*?)<\/\1>/s);
  return parts.map((part, index) => {
    if (index % 3 === 1) return null;
    const tag = index % 3 === 2 && tags[parts[index - 1] ?? ''];
    return tag ? cloneElement(tag, { key: index }, fill(part)) : fill(part);
  });
}
