import { TinyColor } from '@ctrl/tinycolor';
import { useEffect, useState, type CSSProperties } from 'react';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';
import { getImageDominantColor } from '../../kit/pictures/imageColours';

export const DEFAULT_PLAYLIST_COLOR = '#7f7676';

/** Sets the colour as a CSS variable for the whole page. */
export const pageStyle = (color: string) => ({ '--playlist-color': color }) as CSSProperties;

/** The red default cover of new playlists, and the page's colour for it. */
const STANDARD_COVER = { file: 'playlist-600.png', color: '#b0363a' };

/** Makes a colour dark enough for white text, and bright enough to stand out from the page. */
export function normalizePlaylistColor(color: string): string {
  let normal = new TinyColor(color);
  while (normal.isLight()) normal = normal.darken(5);
  while (normal.toHsl().l < 0.42) normal = normal.lighten(5);
  return normal.toHexString();
}

type Covered = Pick<
  Playlist | PremadePlaylist,
  'hasCustomCover' | 'coverColor' | 'coverImage' | 'coverImageLarge'
>;

/** Returns the page colour of a playlist if it is known, or else the image to compute it from. */
export function findColorSource(playlist: Covered): { color: string } | { image: string } {
  const { hasCustomCover, coverColor, coverImage, coverImageLarge } = playlist;
  if (!hasCustomCover && coverColor) return { color: normalizePlaylistColor(coverColor) };
  const image = coverImage || coverImageLarge || '';
  return image.includes(STANDARD_COVER.file) ? { color: STANDARD_COVER.color } : { image };
}

/** Returns the page's colour. If a new cover can't be read, the previous colour stays. */
export function usePlaylistColor(playlist: Covered): string {
  const source = findColorSource(playlist);
  const image = 'image' in source ? source.image : null;
  const [found, setFound] = useState(DEFAULT_PLAYLIST_COLOR);
  useEffect(() => {
    if (image === null) return undefined;
    let isWanted = true;
    // Reading an image is slow and must not delay the first rows.
    scheduleWhenIdle(() => {
      if (!isWanted) return;
      getImageDominantColor(image).then(
        color => isWanted && setFound(normalizePlaylistColor(color)),
        () => {},
      );
    }, 1000);
    return () => {
      isWanted = false;
    };
  }, [image]);
  return 'color' in source ? source.color : found;
}
