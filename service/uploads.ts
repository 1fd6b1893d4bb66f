/*
 * Checks an uploaded picture and keeps it in the world's memory under a new id. A missing file, an
 * unsupported type and an excessive size are refused in this order, and nothing is stored before
 * all three checks have passed.
 */
import type { SignedInRequest } from './http/request';
import { Refusal } from './http/refusal';
import { FILES_ORIGIN } from './world';

const SIGNATURES: Record<string, (bytes: Uint8Array) => boolean> = {
  'image/jpeg': bytes => bytes[0] === 0xff && bytes[1] === 0xd8,
  'image/png': bytes => Buffer.from(bytes.subarray(1, 4)).toString('latin1') === 'PNG',
  'image/webp': bytes => Buffer.from(bytes.subarray(8, 12)).toString('latin1') === 'WEBP',
};
type PictureType = 'image/jpeg' | 'image/png' | 'image/webp';

/** Saves an uploaded picture and returns its URL, which is always a new one. */
export function keepPicture(
  request: SignedInRequest,
  field: string,
  types: PictureType[],
  maxBytes = Infinity,
) {
  const file = request.files.get(field);
  if (!file) throw new Refusal(400, { error: `The form has no file "${field}".` });
  // The type comes from the file's first bytes, not from what the sender states, and only the
  // caller's `types` are tried.
  const type = types.find(type => SIGNATURES[type]?.(file.bytes));
  if (!type) throw new Refusal(415, { error: 'Unsupported file type' });
  if (file.bytes.length > maxBytes) throw new Refusal(413, { error: 'The file is too large.' });
  const id = request.live.newId();
  request.world.uploads.set(id, { type, bytes: file.bytes });
  return `${FILES_ORIGIN}/covers/${id}`;
}
