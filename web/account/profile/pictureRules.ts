const MAX_BYTES = 2 * 1024 * 1024;
export const PICTURE_TYPES = ['image/jpeg', 'image/jpg', 'image/png'];
const ENDINGS = ['.jpg', '.jpeg', '.png'];

type Picture = Pick<File, 'name' | 'size' | 'type'>;

/** Returns the text key of the error, or `null` if the file can be the profile picture. */
export function findPictureFault({ name, size, type }: Picture): string | null {
  if (size > MAX_BYTES) return 'File too large';
  if (!PICTURE_TYPES.includes(type)) return 'Unsupported file format';
  const ending = name.slice(name.lastIndexOf('.')).toLowerCase();
  return name.includes('.') && ENDINGS.includes(ending) ? null : 'Invalid file extension';
}
