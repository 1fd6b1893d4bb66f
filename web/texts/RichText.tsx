import { cloneElement, type ReactElement } from 'react';
import { useTranslation } from 'react-i18next';

export type Values = Record<string, string | number>;

/** The element that a tag of the text stands for: `{ bold: <strong /> }`. */
export type Tags = Record<string, ReactElement>;

type RichTextProps = { ns: string; textKey: string; values?: Values; tags: Tags };

/** A text whose tags become elements. */
export function RichText({ ns, textKey, values, tags }: RichTextProps) {
  const { t, i18n } = useTranslation(ns);
  const text = t(textKey, { ...values, skipInterpolation: true });
  const variables = { ...i18n.options.interpolation?.defaultVariables, ...values };
  // Values come last: a device called "Bar </bold>" has no tags.
  const fill = (part: string) => i18n.services.interpolator.interpolate(part, variables, i18n.language, {});
  // Text outside of tags, a tag's name and its text take turns.
  const parts = text.split(/<(\w+)>(.*?)<\/\1>/s);
  return parts.map((part, index) => {
    if (index % 3 === 1) return null;
    const tag = index % 3 === 2 && tags[parts[index - 1] ?? ''];
    return tag ? cloneElement(tag, { key: index }, fill(part)) : fill(part);
  });
}
