/*
 * Checks `capitalize` and `toTitleCase` with tables of input and expected text, including accents,
 * symbols and an empty string.
 */
import { expect, it } from 'vitest';
import { capitalize, toTitleCase } from './text';

it.each([
  ['LICENSING', 'Licensing'],
  ['ÉTÉ', 'Été'],
  ['hip hop', 'Hip hop'],
  ['R&B', 'R&B'],
  ['Deutsche Schlager', 'Deutsche Schlager'],
  ['+3', '+3'],
  ['', ''],
])('capitalizes %j', (text, expected) => expect(capitalize(text)).toBe(expected));

// `\b` knows only ASCII letters, so a letter after "é" counts as the start of a word.
it.each([
  ['coffee_shop-max', 'Coffee Shop Max'],
  ["rock'n'roll", "Rock'N'Roll"],
  ['déjà vu', 'DéJà Vu'],
])('makes a title of %j', (text, expected) => expect(toTitleCase(text)).toBe(expected));
