import i18next from 'i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import { showDeviceCommandError, showDeviceCommandSuccess, showWarningToast } from '../../core/toasts';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { zonesApi } from '../../core/zones/zonesApi';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { startRemoteCommandGuard } from '../device/commandGuard';
import { sendRemoteCommand } from '../device/remoteCommands';
import { toQueued } from '../queue/queuedTracks';
import { applyPause, setRemoteDeviceMode } from '../state/playerChanges';
import type { PlayerApi } from '../state/playerOperation';
import { remoteSupportsCommand } from '../state/playerSelectors';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { savePlaylistIndex } from './playlistIndex';
import { showWhyNothingPlays } from './obstacleToasts';
import { sendZoneMedia } from './zoneContext';

async function findZoneTrack(zone: Zone) {
  try {
    const { playing } = await zonesApi.getZone(zone.id);
    return trackFromDevicePlaying(playing) ?? trackFromDevicePlaying(zone.playing);
  } catch (error) {
    logError('Failed to refresh zone after remote start:', error);
    return trackFromDevicePlaying(zone.playing);
  }
}

/** The track was removed from the playlist on another computer. */
class TrackGoneError extends Error {}

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

/** Devices can't play a single track, only a playlist from its saved index. So the index is saved first. */
async function choosePlace(id: string, request: PlayRequest, api: PlayerApi) {
  const { tracks, shuffle } = await savePlaylistIndex(id, request, api);
  const { track } = request;
  if (track && tracks.length > 0 && !tracks.includes(track.id)) throw new TrackGoneError();
  // A shuffled playlist starts with a random track.
  if (track && shuffle) showWarningToast(translate('Shuffle enabled'));
}

/** Sends the media to the service, and has the device reload them. The page itself plays nothing. */
export async function startOnDevice(
  zone: Zone,
  context: MediaContext,
  request: PlayRequest,
  api: PlayerApi,
): Promise<StartedContext> {
  const { getState, dispatch, throwIfAborted } = api;
  const canResume = remoteSupportsCommand(getState(), 'resume');
  try {
    if (context.type === 'playlist') await choosePlace(context.id, request, api);
    throwIfAborted();
    // `false`: the command is sent below, so that it doesn't wait in the zone's request queue.
    await sendZoneMedia(zone, context, api, false);
    await playerApi.sendZoneCommand(zone.id, { type: 'refresh_content', params: {} });
  } catch (error) {
    throwIfAborted();
    if (error instanceof TrackGoneError) showWarningToast(translate('Track not found'));
    else showDeviceCommandError();
    throw error;
  }
  throwIfAborted();
  if (canResume) {
    // The device may have started the new music by itself, although the user has paused it.
    const type = getState().player.playWhenReady ? 'resume' : 'pause';
    startRemoteCommandGuard('playing');
    await sendRemoteCommand(zone.id, { type, params: {} });
  }
  dispatch(setRemoteDeviceMode(true));
  const current = await findZoneTrack(zone);
  if (findPlannedMedia(getState(), context.id) === null) {
    showWhyNothingPlays(getState(), context);
    dispatch(applyPause());
  } else if (!canResume) {
    showDeviceCommandSuccess(1);
  }
  return { context, current: current && toQueued(current), queue: [], lastPlayedTracks: [] };
}
