import { memo } from 'react';
import { ANCHOR_CLASSES, ANCHORS } from '../../core/anchors';
import { useAppSelector } from '../../core/hooks';
import { selectIsDeviceZone } from '../controls/controlSelectors';
import { PlaybackControls } from '../controls/PlaybackControls';
import { TrackProgress } from '../controls/PlaybackProgressBar';

export const PlayingBarCenter = memo(function PlayingBarCenter() {
  const isDeviceZone = useAppSelector(selectIsDeviceZone);
  const { playingBarCenter, playControls } = ANCHOR_CLASSES;
  return (
    <div className={`${playingBarCenter} ${playControls} ${isDeviceZone ? 'play-controls--remote' : ''}`}>
      <PlaybackControls id={ANCHORS.playbackControls} />
      <TrackProgress />
    </div>
  );
});
