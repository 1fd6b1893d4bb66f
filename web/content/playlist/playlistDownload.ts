import { findHeldItem } from '../../core/library/libraryRules';
import { selectAllMyPlaylists } from '../../core/library/librarySelectors';
import { takeIntoLibrary } from '../../core/library/takeIntoLibrary';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { sendAll } from '../../core/requests/settleAll';
import type { AppThunk } from '../../core/store/storeTypes';
import { isServedTrack } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { Track } from '../../core/tracks/trackTypes';

/** Returns the playlist to download: for a pre-made one its copy in the library, which may have to be created. */
export const findPlaylistToKeep =
  (playlist: Playlist | PremadePlaylist, isPremade: boolean): AppThunk<Promise<Playlist | PremadePlaylist>> =>
  async (dispatch, getState) => {
    if (!isPremade) return playlist;
    const { id } = await dispatch(takeIntoLibrary('playlist', playlist.id));
    return findHeldItem(selectAllMyPlaylists(getState()), id) ?? playlistsApi.getPlaylist(id);
  };

/** Adds the URL of the audio file, if the service has one. */
async function findSound(track: Track): Promise<Track> {
  const { id, file } = track;
  if (file || !isServedTrack(track)) return track;
  const url = await tracksApi.getTrackUrl(id).catch(() => '');
  if (url) return { ...track, file: url };
  const served = await tracksApi.getTrack(id).catch(() => null);
  return served?.file ? { ...track, file: served.file } : track;
}

const findSounds = (tracks: readonly Track[]) => sendAll(tracks, findSound);

/** Finds the audio files of the tracks on screen or, if none has one, of the tracks that the service lists now. */
export async function findTracksToKeep(playlistId: string, shown: readonly Track[]): Promise<Track[]> {
  const tracks = await findSounds(shown);
  if (tracks.some(({ file }) => file)) return tracks;
  const { tracks: listed } = await playlistsApi.getPlaylistTracks(playlistId).catch(() => ({ tracks: [] }));
  return listed.length > 0 ? findSounds(listed) : tracks;
}
