import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { hashText } from './random';

/**
 * The drawings for covers. A cover's id consists of a drawing and the index of a tint, such as "waves-3". For any other
 * id, the cover is selected by the id's hash.
 */
export const DRAWINGS = (
  'arches bar bridge contour cups dots fan field folds grid keys lamp leaves linen lobby market mist moon ' +
  'morning neon petals ribbon rings slats stairs strings terrace tide tiles waves winter'
).split(' ');

/** By how many degrees each tint rotates the hue. Tint 0 is the original drawing. */
const TINTS = [0, -30, 30, 60, 100, 150, 200, 250, 300];

const NAMED_PICTURES: Record<string, string> = {
  default: 'none-0',
  mood_calm: 'moon-0',
  mood_chill: 'waves-0',
  mood_lounge: 'lamp-0',
  mood_happy: 'morning-0',
  mood_upbeat: 'fan-0',
  mood_party: 'neon-0',
  'mood_smart mood': 'contour-0',
};

const made = new Map<string, Buffer>();

/** Returns the PNG for a cover's id, "default", or a mood ("mood_calm"). */
export function picture(name: string): Buffer {
  const cover = coverOf(name);
  let png = made.get(cover);
  if (!png) {
    const [drawing = '', tint = '0'] = cover.split('-');
    png = readFileSync(join(findCovers(), `${drawing}.png`));
    if (tint !== '0') turnPalette(png, TINTS[Number(tint)] ?? 0);
    made.set(cover, png);
  }
  return png;
}

/** The main colour of a cover, such as "#24505f": the most saturated of its frequent colours. */
export function coverColor(name: string): string {
  const colours = readPalette(picture(name)).subarray(0, 15);
  let best = 0;
  for (let at = 3; at < colours.length; at += 3) {
    if (colourfulness(colours, at) > colourfulness(colours, best)) best = at;
  }
  return `#${colours.toString('hex', best, best + 3)}`;
}

function coverOf(name: string): string {
  const named = NAMED_PICTURES[name.toLowerCase()];
  if (named) return named;
  const [, drawing = '', tint = ''] = /^([a-z]+)-(\d)$/.exec(name) ?? [];
  if (DRAWINGS.includes(drawing) && Number(tint) < TINTS.length) return name;
  const hash = hashText(name);
  return `${DRAWINGS[hash % DRAWINGS.length]}-${(hash >>> 16) % TINTS.length}`;
}

/** The covers' folder is searched for, because the built service is in another folder than this file. */
let covers: string | undefined;
function findCovers(): string {
  let folder = dirname(fileURLToPath(import.meta.url));
  while (!covers) {
    if (existsSync(join(folder, 'service/covers/none.png'))) covers = join(folder, 'service/covers');
    else if (folder === dirname(folder)) throw new Error('The folder service/covers is missing.');
    folder = dirname(folder);
  }
  return covers;
}

/** Position of the palette in the PNG files: after the signature (8 bytes) and the header (25 bytes). */
const PALETTE_AT = 33;

function readPalette(png: Buffer): Buffer {
  return png.subarray(PALETTE_AT + 8, PALETTE_AT + 8 + png.readUInt32BE(PALETTE_AT));
}

function turnPalette(png: Buffer, degrees: number): void {
  const palette = readPalette(png);
  for (let at = 0; at < palette.length; at += 3) palette.set(turnHue(palette, at, degrees), at);
  const end = PALETTE_AT + 8 + palette.length;
  png.writeUInt32BE(checksum(png.subarray(PALETTE_AT + 4, end)), end);
}

/** Rotates the hue in the Oklab colour space, which keeps the perceived lightness. */
function turnHue(bytes: Buffer, at: number, degrees: number): number[] {
  const [r = 0, g = 0, b = 0] = [...bytes.subarray(at, at + 3)].map(value => {
    const part = value / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  const light = 0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s;
  const oldA = 1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s;
  const oldB = 0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s;

  // Rotated colours look stronger than the muted originals, so they are weakened by 12 %.
  const turn = (degrees * Math.PI) / 180;
  const cos = Math.cos(turn) * 0.88;
  const sin = Math.sin(turn) * 0.88;
  const a = oldA * cos - oldB * sin;
  const c = oldA * sin + oldB * cos;

  const l2 = (light + 0.3963377774 * a + 0.2158037573 * c) ** 3;
  const m2 = (light - 0.1055613458 * a - 0.0638541728 * c) ** 3;
  const s2 = (light - 0.0894841775 * a - 1.291485548 * c) ** 3;
  return [
    4.0767416621 * l2 - 3.3077115913 * m2 + 0.2309699292 * s2,
    -1.2684380046 * l2 + 2.6097574011 * m2 - 0.3413193965 * s2,
    -0.0041960863 * l2 - 0.7034186147 * m2 + 1.707614701 * s2,
  ].map(part => {
    const value = part <= 0.0031308 ? 12.92 * part : 1.055 * part ** (1 / 2.4) - 0.055;
    return Math.round(255 * Math.min(1, Math.max(0, value)));
  });
}

function colourfulness(bytes: Buffer, at: number): number {
  const colour = [...bytes.subarray(at, at + 3)];
  return Math.max(...colour) - Math.min(...colour);
}

/** The CRC-32 at the end of each PNG chunk. */
function checksum(bytes: Buffer): number {
  let crc = ~0;
  for (const byte of bytes) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit++) crc = (crc >>> 1) ^ (crc & 1 ? 0xedb88320 : 0);
  }
  return ~crc >>> 0;
}
