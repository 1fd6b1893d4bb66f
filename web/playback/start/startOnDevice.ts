import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { showDeviceCommandError, showDeviceCommandSuccess } from '../../core/toasts';
import { invalidateDeviceStatus } from '../../core/zones/deviceStatus';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { zonesApi } from '../../core/zones/zonesApi';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { setRemoteDeviceMode } from '../state/playerChanges';
import type { PlayerApi } from '../state/playerOperation';
import { remoteSupportsCommand } from '../state/playerSelectors';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { toQueued } from '../queue/queuedTracks';
import { sendRemoteCommand, startRemoteCommandGuard } from '../device/remoteCommands';
import { savePlaylistIndex } from './savePlaylistIndex';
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

/** The service learns what to play, the device that there is something new. The page stays silent. */
export async function startOnDevice(
  zone: Zone,
  context: MediaContext,
  request: PlayRequest,
  { getState, dispatch, assertWanted }: PlayerApi,
): Promise<StartedContext> {
  const isTold = await dispatch(hasContext(zone, context));
  assertWanted();
  const tellDevice = async () => {
    if (isTold) {
      await playerApi.sendZoneCommand(zone.id, { type: 'refresh_content', params: {} });
      return;
    }
    const { commandFailed } = await dispatch(changeZoneContext(zone, context, { hasStreamingDevice: true }));
    if (commandFailed) throw new Error('The device did not take over the new music');
  };

  const canResume = remoteSupportsCommand(getState(), 'resume');
  try {
    await Promise.all([
      tellDevice(),
      context.type === 'playlist' && dispatch(savePlaylistIndex(context.id, request)),
    ]);
  } catch (error) {
    showDeviceCommandError();
    throw error;
  }
  if (!canResume) showDeviceCommandSuccess(1);
  assertWanted();
  if (canResume && !getState().player.pausedWhileLoading) {
    startRemoteCommandGuard();
    await sendRemoteCommand(zone.id, { type: 'resume', params: {} });
  }
  invalidateDeviceStatus(zone.id);
  dispatch(setRemoteDeviceMode(true));
  const current = await findZoneTrack(zone);
  return { context, current: current && toQueued(current), queue: [], lastPlayedTracks: [] };
}
