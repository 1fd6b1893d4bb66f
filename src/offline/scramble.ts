import { Transform } from 'node:stream';
import { hostConfig } from '../config';

// Files on disk are XORed with a key, so that nobody copies the music by accident. This is no real protection.

const KEY_LENGTH = 17;
const MANIFESTS_OBF_PREFIX = 'v1:';

const XOR_KEY = Buffer.from(hostConfig.OFFLINE_KEY, 'hex');
if (XOR_KEY.length !== KEY_LENGTH) throw new Error('OFFLINE_KEY must be 34 hexadecimal digits');

/** The key, repeated, so that `xorBuffer` needs no slow modulo operation for each byte. */
const KEYS = Buffer.alloc(KEY_LENGTH * 4096, XOR_KEY);

/** Scrambles or unscrambles. `offset` is the position of the first byte in its file. */
export function xorBuffer(bytes: Uint8Array, offset = 0): Uint8Array<ArrayBuffer> {
  const result = new Uint8Array(bytes.length);
  let place = offset % KEY_LENGTH;
  for (let i = 0; i < bytes.length; i++) {
    result[i] = (bytes[i] ?? 0) ^ (KEYS[place] ?? 0);
    if (++place === KEYS.length) place = 0;
  }
  return result;
}

export function createXorTransform(startOffset = 0): Transform {
  let offset = startOffset;
  return new Transform({
    transform(chunk: Buffer, _encoding, done) {
      const scrambled = xorBuffer(chunk, offset);
      offset += chunk.length;
      done(null, scrambled);
    },
  });
}

export const obfuscateText = (text: string) =>
  MANIFESTS_OBF_PREFIX + Buffer.from(xorBuffer(Buffer.from(text))).toString('base64');

/** Earlier versions wrote plain text. It has no prefix, and is returned as it is. */
export function deobfuscateText(text: string): string {
  if (!text.startsWith(MANIFESTS_OBF_PREFIX)) return text;
  const scrambled = Buffer.from(text.slice(MANIFESTS_OBF_PREFIX.length), 'base64');
  return Buffer.from(xorBuffer(scrambled)).toString();
}
