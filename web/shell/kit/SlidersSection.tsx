import { useState } from 'react';
import { VolumeLevelIcon } from '../../kit/icons/playerIcons';
import { PlayingBars } from '../../kit/icons/PlayingBars';
import { ProgressRing } from '../../kit/waiting/ProgressRing';
import { VolumeSlider } from '../../kit/fields/VolumeSlider';
import { CountBadge } from '../../media/CountBadge';
import { DownloadedBadge } from '../../media/DownloadedBadge';
import { PlayButton } from '../../playback/playButton/PlayButton';
import { ZoneAvailabilityChip } from '../../playback/playTo/zoneAvailability';
import { doNothing, KitSection } from './KitSection';
import { SampleState } from './SampleState';

const station = { mediaToPlay: { type: 'station', id: 'morning' } } as const;

export function SlidersSection() {
  const [volume, setVolume] = useState(0.6);
  return (
    <KitSection title="Playing, counts, zones">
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
      <SampleState playingId="morning">
        <div className="kit-row">
          <PlayButton context={station} isCurrent={false} />
          <PlayButton context={station} isCurrent />
          <PlayButton context={station} isCurrent={false} inverted />
          <PlayButton context={station} isCurrent={false} big size={28} />
          <PlayButton context={station} isCurrent big size={28} />
        </div>
      </SampleState>
      <div className="kit-row">
        <ZoneAvailabilityChip isAllZones count={5} total={5} />
        <ZoneAvailabilityChip isAllZones={false} count={2} total={5} onClick={doNothing} />
        <CountBadge count={3} labelType="zone" />
        <CountBadge count={12} size="compact" />
        <CountBadge count={1} labelType="location" size="section" />
        <DownloadedBadge />
      </div>
    </KitSection>
  );
}
