/*
 * Places the playback controls above the progress of the track, and marks the block with a class
 * while playback is remote.
 */
import { memo } from 'react';
import { ANCHOR_CLASSES, ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { PlaybackControls } from '../controls/PlaybackControls';
import { TrackProgress } from '../controls/PlaybackProgressBar';
import { isRemotePlaybackActive } from '../state/playerSelectors';

export const PlayingBarCenter = memo(function PlayingBarCenter() {
  const isDeviceZone = useAppSelector(isRemotePlaybackActive);
  // The web tour finds this block by the playingBarCenter class, so both take the name from the
  // same constant.
  const { playingBarCenter, playControls } = ANCHOR_CLASSES;
  return (
    <div className={`${playingBarCenter} ${playControls} ${isDeviceZone ? 'play-controls--remote' : ''}`}>
      <PlaybackControls id={ANCHORS.playbackControls} />
      <TrackProgress />
    </div>
  );
});
