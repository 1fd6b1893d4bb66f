/*
 * Draws the play button of one schedule, marked as current while the player's media has the same
 * id as the schedule.
 */
import { SCHEDULE_COVER_IMAGE } from '../../../core/config';
import { useAppSelector } from '../../../core/hooks';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import { PlayButton } from '../../../playback/playButton/PlayButton';

type ScheduleButtonProps = { schedule: Schedule };

export function SchedulePlayButton({ schedule, size = 30 }: ScheduleButtonProps & { size?: number }) {
  // With nothing chosen to play, the id is `undefined`, so the button does not count as current.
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
