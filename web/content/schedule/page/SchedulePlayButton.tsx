/*
 * Draws the play button of one schedule for the toolbar and the header bar, and reads from the
 * player state whether it is current.
 */
import { SCHEDULE_COVER_IMAGE } from '../../../core/config';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import { useAppSelector } from '../../../core/store/hooks';
import { PlayButton } from '../../../playback/playButton/PlayButton';

type SchedulePlayButtonProps = { schedule: Schedule; size?: number };

/**
 * The default of 30 just reaches the `big` style; the header bar passes 20 and gets the small one.
 */
export function SchedulePlayButton({ schedule, size = 30 }: SchedulePlayButtonProps) {
  const isCurrent = useAppSelector(({ player }) => player.mediaToPlay?.id === schedule.id);
  return (
    <PlayButton
      size={size}
      big={size >= 30}
      isCurrent={isCurrent}
      image={SCHEDULE_COVER_IMAGE}
      mediaName={schedule.name}
      context={{ mediaToPlay: { id: schedule.id, type: 'schedule' } }}
    />
  );
}
