/*
 * Lines up the actions of a schedule above its calendar and owns the open state of the full view.
 * The floating actions only ask for that view; `ScheduleFullscreen` shows it and reports when to
 * close it.
 */
import { useState } from 'react';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import { PlayToButton } from '../../../playback/playTo/PlayToButton';
import { PageMoreButton } from '../../mediaPage/PageMoreButton';
import { ScheduleViewSelector } from '../calendar/ScheduleViewSelector';
import { ScheduleFullscreen } from '../fullView/ScheduleFullscreen';
import { SchedulePlayButton } from './SchedulePlayButton';
import { ScheduleFloatingActions } from './ScheduleFloatingActions';

/**
 * A schedule without a name is announced to `PlayToButton` by its id, so the media name is not
 * left empty.
 */
export function ScheduleToolbar({ schedule }: { schedule: Schedule }) {
  const [isFullView, setIsFullView] = useState(false);
  return (
    <div className="schedule-toolbar">
      <SchedulePlayButton schedule={schedule} />
      <PlayToButton
        mediaToPlay={{ id: schedule.id, type: 'schedule' }}
        mediaName={schedule.name || schedule.id}
        size={20}
      />
      <PageMoreButton item={schedule} />
      <ScheduleViewSelector />
      <ScheduleFloatingActions onOpenFullView={() => setIsFullView(true)} />
      <ScheduleFullscreen open={isFullView} onClose={() => setIsFullView(false)} />
    </div>
  );
}
