/*
 * Fills the shared media page header with the facts of a schedule. Name, description and creator
 * get trimmed first, so text made only of spaces counts as empty and its part is left out. The
 * small bar repeats the play button, view selector and menu. Editing starts at the name and goes
 * through a permission check before the edit dialog gets the schedule.
 */
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../../core/auth/permissions';
import { SCHEDULE_COVER_IMAGE } from '../../../core/config';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import { useAppDispatch } from '../../../core/store/hooks';
import type { PageHeaderRefs } from '../../../kit/pageParts/pageProps';
import { MediaPageHeader } from '../../../media/MediaPageHeader';
import { ItemZones } from '../../mediaPage/ItemZones';
import { MediaPageCover } from '../../mediaPage/MediaPageCover';
import { MediaPageName } from '../../mediaPage/MediaPageName';
import { PageMoreButton } from '../../mediaPage/PageMoreButton';
import { ScheduleViewSelector } from '../calendar/ScheduleViewSelector';
import { SchedulePlayButton } from './SchedulePlayButton';

type ScheduleHeaderProps = PageHeaderRefs & {
  schedule: Schedule;
  color: string;
};

/**
 * `sticky` holds everything but the schedule: the refs that `MediaPageHeader` needs, and also
 * `color`.
 */
export function ScheduleHeader({ schedule, ...sticky }: ScheduleHeaderProps) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const name = schedule.name.trim();
  const description = schedule.description.trim();
  // An empty creator drops the bullet too, so the line then shows only the word for a schedule.
  const creator = schedule.createdBy.trim();
  // The permission is checked at the click, not while drawing, so users without it see the same
  // name button.
  const edit = () =>
    requirePermission('schedule:edit', () => dispatch(editScheduleModalActions.setSchedule({ schedule })));
  return (
    <MediaPageHeader
      {...sticky}
      cover={<MediaPageCover image={SCHEDULE_COVER_IMAGE} name={name} />}
      bar={
        <>
          <SchedulePlayButton schedule={schedule} size={20} />
          <strong aria-hidden>{name}</strong>
          <span className="schedule-bar-end">
            <ScheduleViewSelector />
            <PageMoreButton item={schedule} />
          </span>
        </>
      }
    >
      <div className="media-page-kind">
        <span>
          {t('Schedule')} {creator && `• ${creator}`}
        </span>
        <ItemZones type="schedule" item={{ ...schedule, coverImage: SCHEDULE_COVER_IMAGE }} />
      </div>
      <MediaPageName name={name} onEdit={edit} />
      {description && <p>{description}</p>}
    </MediaPageHeader>
  );
}
