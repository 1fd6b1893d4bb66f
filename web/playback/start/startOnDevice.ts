import i18next from 'i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { getErrorStatus } from '../../core/service/apiError';
import { inTime, isServiceOut, nextTry } from '../../core/service/outages';
import type { AppThunk } from '../../core/store/storeTypes';
import { showDeviceCommandError, showDeviceCommandSuccess, showWarningToast } from '../../core/toasts';
import { invalidateDeviceStatus } from '../../core/zones/deviceStatus';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { zonesApi } from '../../core/zones/zonesApi';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { applyPause, setRemoteDeviceMode } from '../state/playerChanges';
import type { PlayerApi } from '../state/playerOperation';
import { remoteSupportsCommand } from '../state/playerSelectors';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { toQueued } from '../queue/queuedTracks';
import { startRemoteCommandGuard } from '../device/commandGuard';
import { sendRemoteCommand } from '../device/remoteCommands';
import { fetchBatch } from './nextBatch';
import { savePlaylistIndex } from './savePlaylistIndex';
import { tellSilence } from './tellObstacle';
import { changeZoneContext, hasContext } from './zoneContext';

async function findZoneTrack(zone: Zone) {
  try {
    const { playing } = await zonesApi.getZone(zone.id);
    return trackFromDevicePlaying(playing) ?? trackFromDevicePlaying(zone.playing);
  } catch (error) {
    logError('Failed to refresh zone after remote start:', error);
    return trackFromDevicePlaying(zone.playing);
  }
}

async function shuffleAgain(playlistId: string) {
  for (let tries = 0; ; tries += 1) {
    try {
      return await inTime(playlistsApi.updatePlaylist(playlistId, { shuffle: true }));
    } catch (error) {
      if (!isServiceOut(error)) throw error;
      await nextTry(tries);
    }
  }
}

/**
 * A device begins a shuffled playlist with any of its songs, an ordered one at its place. So the playlist stands in
 * its order for the moment in which the device takes it over.
 */
async function tellInOrder(playlistId: string, index: number, tellDevice: () => Promise<void>) {
  try {
    await playlistsApi.updatePlaylist(playlistId, { index, shuffle: false });
  } catch (error) {
    // Not everybody may change it.
    if (getErrorStatus(error) !== 403) throw error;
    showWarningToast(i18next.t('Shuffle enabled', { ns: 'playlist' }));
    return tellDevice();
  }
  try {
    await tellDevice();
  } finally {
    await shuffleAgain(playlistId);
  }
}

/** Somebody took it out of the playlist, which this page did not know. */
class TrackGoneError extends Error {}

/** Devices know no songs, only a place in a playlist: that has to stand before they are told. */
const tellOfPlaylist =
  (
    id: string,
    request: PlayRequest,
    assertWanted: () => void,
    tellDevice: () => Promise<void>,
  ): AppThunk<Promise<void>> =>
  dispatch =>
    editPlaylist(id, async () => {
      assertWanted();
      const { shuffle, tracks } = await dispatch(savePlaylistIndex(id, request));
      assertWanted();
      const { track } = request;
      if (track && !tracks.includes(track.id)) throw new TrackGoneError();
      if (track && shuffle) await tellInOrder(id, tracks.indexOf(track.id), tellDevice);
      else await tellDevice();
    });

/** The service learns what to play, the device that there is something new. The page stays silent. */
export async function startOnDevice(
  zone: Zone,
  context: MediaContext,
  request: PlayRequest,
  { getState, dispatch, assertWanted }: PlayerApi,
): Promise<StartedContext> {
  const isTold = dispatch(hasContext(zone, context));
  const tellDevice = async () => {
    if (await isTold) {
      await playerApi.sendZoneCommand(zone.id, { type: 'refresh_content', params: {} });
      return;
    }
    const { commandFailed } = await dispatch(changeZoneContext(zone, context, { hasStreamingDevice: true }));
    if (commandFailed) throw new Error('The device did not take over the new music');
  };

  const canResume = remoteSupportsCommand(getState(), 'resume');
  try {
    if (context.type === 'playlist')
      await dispatch(tellOfPlaylist(context.id, request, assertWanted, tellDevice));
    else await tellDevice();
  } catch (error) {
    assertWanted();
    if (error instanceof TrackGoneError) showWarningToast(i18next.t('Track not found', { ns: 'playlist' }));
    else showDeviceCommandError();
    throw error;
  }
  assertWanted();
  if (canResume && !getState().player.pausedWhileLoading) {
    startRemoteCommandGuard('playing');
    await sendRemoteCommand(zone.id, { type: 'resume', params: {} });
  }
  invalidateDeviceStatus(zone.id);
  dispatch(setRemoteDeviceMode(true));
  const [current, batch] = await Promise.all([
    findZoneTrack(zone),
    request.track ? null : fetchBatch(getState(), { zone, context }),
  ]);
  if (batch?.length === 0) {
    tellSilence(getState(), context);
    dispatch(applyPause());
  } else if (!canResume) {
    showDeviceCommandSuccess(1);
  }
  return { context, current: current && toQueued(current), queue: [], lastPlayedTracks: [] };
}
