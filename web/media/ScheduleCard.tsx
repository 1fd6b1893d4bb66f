/*
 * Draws a schedule as a media card with one fixed cover for all schedules, and opens the
 * schedule's page unless the caller handles the click.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { SCHEDULE_COVER_IMAGE } from '../core/config';
import { pathTo, ROUTES } from '../core/pages/routes';
import type { Schedule } from '../core/schedules/scheduleTypes';
import { MediaCard, useZoneStatus, withCreator, type ItemCardProps } from './MediaCard';

export const ScheduleCard = memo(function ScheduleCard({
  item,
  zoneId,
  onClick,
  getDescription,
  hideZoneStatus = false,
}: ItemCardProps<Schedule>) {
  const { t } = useTranslation('playlist');
  // The flag is inverted because the hook expects whether to show the status. With no
  // `hideZoneStatus` the argument is true.
  const zoneStatus = useZoneStatus('schedule', item.id, !hideZoneStatus);
  const navigate = useNavigate();
  return (
    <MediaCard
      item={item}
      mediaType="schedule"
      zoneId={zoneId}
      image={SCHEDULE_COVER_IMAGE}
      description={getDescription ? getDescription(item) : withCreator(t('Schedule'), item)}
      zoneStatus={zoneStatus}
      onClick={onClick ?? (() => void navigate(pathTo(ROUTES.SCHEDULE, item.id)))}
    />
  );
});
