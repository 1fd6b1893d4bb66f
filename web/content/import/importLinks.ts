import type { ImportSource } from '../../core/playlists/playlistTypes';
import { ApiError } from '../../core/service/apiError';

const SPOTIFY_PLAYLIST_URL_PATTERN = /^https?:\/\/open\.spotify\.com\/playlist\/([a-z\d]+)(\?.*)?$/i;
const DEEZER_PLAYLIST_URL_PATTERN =
  /^https?:\/\/((www\.)?deezer\.com\/([a-z]{2}\/)?playlist\/\d+|link\.deezer\.com\/s\/[a-z\d]+)([/?#].*)?$/i;

/** Ids of Spotify's own playlists start with this. Spotify doesn't share these playlists. */
const EDITORIAL_PREFIX = '37i9dQZ';

/** Returns the text key of the error in a link; null if it is valid. */
export function findLinkFault(source: ImportSource, text: string): string | null {
  const link = text.trim();
  if (!link) return `${source}UrlRequired`;
  if (source === 'deezer') return DEEZER_PLAYLIST_URL_PATTERN.test(link) ? null : 'deezerUrlInvalid';
  const [, playlistId] = SPOTIFY_PLAYLIST_URL_PATTERN.exec(link) ?? [];
  if (!playlistId) return 'spotifyUrlInvalid';
  return playlistId.startsWith(EDITORIAL_PREFIX) ? 'spotifyImportCuratedPlaylistFormError' : null;
}

type ImportFault = 'curated' | 'UrlRequired' | 'UrlInvalid';

const REFUSALS: Partial<Record<string, ImportFault>> = {
  SPOTIFY_CURATED_PLAYLIST: 'curated',
  'Missing spotify playlist url': 'UrlRequired',
  'Missing playlist url': 'UrlRequired',
  'Invalid spotify playlist url': 'UrlInvalid',
  'Invalid playlist url': 'UrlInvalid',
  'Invalid deezer playlist url': 'UrlInvalid',
};

/** Returns why the service refused a link. `fault` is undefined if the import failed for another reason. */
export function readRefusal(error: unknown): { fault?: ImportFault; message?: string } {
  if (!(error instanceof ApiError)) return {};
  // The service sends the reason as `error`, and sometimes a text for the user as `message`.
  const body = error.data as { error?: string; message?: string } | null | undefined;
  return { fault: REFUSALS[body?.error ?? ''], message: body?.message };
}
