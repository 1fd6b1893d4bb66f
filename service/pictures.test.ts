/*
 * Decodes the PNG files that `picture` returns, to check that tinting changes the palette alone,
 * that unknown names still get a picture, and that each drawing can be read.
 */
import { crc32 } from 'node:zlib';
import { expect, it } from 'vitest';
import { coverColor, DRAWINGS, picture } from './pictures';

/** Returns type and content of each PNG chunk. Throws if a checksum is wrong, as browsers do. */
function readChunks(png: Buffer) {
  const chunks = new Map<string, Buffer>();
  // Chunks follow the 8-byte signature: length, type, data, checksum. With 13 data bytes, the
  // header chunk at 8 has its checksum at 29, and the next chunk starts at 33.
  for (let at = 8; at < png.length;) {
    const end = at + 8 + png.readUInt32BE(at);
    // The checksum covers type and data, but not the length.
    expect(png.readUInt32BE(end)).toBe(crc32(png.subarray(at + 4, end)));
    chunks.set(png.toString('latin1', at + 4, at + 8), png.subarray(at + 8, end));
    at = end + 4;
  }
  return chunks;
}

it('a tint only changes the colours of a cover', () => {
  const plain = readChunks(picture('waves-0'));
  const tinted = readChunks(picture('waves-5'));
  expect(tinted.get('IDAT')).toEqual(plain.get('IDAT'));
  expect(tinted.get('PLTE')).not.toEqual(plain.get('PLTE'));
  expect(coverColor('waves-5')).not.toBe(coverColor('waves-0'));
});

it.each([
  'default',
  'mood_calm',
  'mood_Smart Mood',
  'waves-9',
  '../../package',
  '65a0c1d20000000000000001',
  '',
])('returns a picture for "%s"', name => {
  expect([...readChunks(picture(name)).keys()]).toEqual(['IHDR', 'PLTE', 'IDAT', 'IEND']);
});

it('every drawing has a file', () => {
  for (const drawing of DRAWINGS) expect(picture(`${drawing}-0`).length).toBeGreaterThan(500);
});
