import { useState } from 'react';
import { VolumeLevelIcon } from '../../kit/base/icons/playerIcons';
import { PlayingBars } from '../../kit/base/PlayingBars';
import { ProgressRing } from '../../kit/base/ProgressRing';
import { VolumeSlider } from '../../kit/base/VolumeSlider';
import { doNothing, KitSection } from './KitSection';

export function SlidersSection() {
  const [volume, setVolume] = useState(0.6);
  return (
    <KitSection title="Sliders, rings, playing">
      <div className="kit-row" style={{ flexWrap: 'nowrap' }}>
        <VolumeLevelIcon volume={volume} />
        <VolumeSlider isEnabled value={volume} ariaLabel="Volume" onChange={setVolume} />
        {Math.round(volume * 100)}
      </div>
      <div className="kit-row">
        <VolumeSlider isEnabled={false} value={0.4} ariaLabel="Playback progress" onChange={doNothing} />
      </div>
      <div className="kit-row">
        <ProgressRing value={0} />
        <ProgressRing value={volume} />
        <ProgressRing value={1} />
        <ProgressRing value={3 / 11} size={36} strokeWidth={3.5}>
          3/11
        </ProgressRing>
        <PlayingBars />
      </div>
    </KitSection>
  );
}
