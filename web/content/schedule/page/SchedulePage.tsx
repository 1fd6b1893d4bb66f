/*
 * Loads the schedule named in the address and chooses between skeleton, 404 page, error with
 * retry, and the loaded page. `useOpenSchedule` turns the shared store state into one status for
 * the current id. The loaded part is separate, so its polling and cleanup run only while there is
 * a schedule to show. Until then, the time zone hook gets no id and does nothing.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { useHasPermission } from '../../../core/auth/permissions';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { isGone } from '../../../core/pages/leaveIfGone';
import { useDocumentTitle } from '../../../core/pages/useDocumentTitle';
import { fetchSchedule, syncTimeslotTimezones } from '../../../core/schedules/scheduleOperations';
import {
  resolveAccountTimezone,
  selectNeedsTimeslotTimezoneSync,
} from '../../../core/schedules/scheduleSelectors';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import { hasFailed } from '../../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { Page404 } from '../../../kit/pageParts/Page404';
import type { PageProps } from '../../../kit/pageParts/pageProps';
import { selectFollowedSchedule } from '../../../playback/schedule/followedSchedule';
import { useTimeslotPolling } from '../../../playback/schedule/useTimeslotPolling';
import { ItemLoadError } from '../../../kit/pageParts/ItemLoadError';
import { ScheduleCalendar } from '../calendar/ScheduleCalendar';
import { EditScheduleTimeSlotModal } from '../editor/EditScheduleTimeSlotModal';
import { ScheduleHeader } from './ScheduleHeader';
import { SchedulePageSkeleton } from './SchedulePageSkeleton';
import { ScheduleToolbar } from './ScheduleToolbar';
import './SchedulePage.css';

const PAGE_COLOR = '#454545';

/**
 * The hooks must run before the early returns, because React needs the same hooks in the same
 * order at every render.
 */
export function SchedulePage({ container }: PageProps) {
  const { t } = useTranslation('playlist');
  const { scheduleId = '' } = useParams();
  const { schedule, status, retry } = useOpenSchedule(scheduleId);
  useAccountTimezone(schedule?.id);
  useDocumentTitle(schedule?.name, t('Schedule'));
  if (status === 'gone') return <Page404 />;
  if (status === 'failed') return <ItemLoadError onRetry={retry} />;
  // The status can be `loaded` without a schedule, for example at the first render, before the
  // effect has started the request.
  if (status === 'loading' || !schedule) return <SchedulePageSkeleton color={PAGE_COLOR} />;
  // The key remounts the page for another schedule, which also runs the cleanup that closes the
  // slot editor.
  return <LoadedSchedule key={schedule.id} schedule={schedule} container={container} />;
}

type LoadedScheduleProps = PageProps & { schedule: Schedule };

function LoadedSchedule({ schedule, container }: LoadedScheduleProps) {
  const section = useRef<HTMLElement>(null);
  const dispatch = useAppDispatch();
  // The slot being edited lives in the store and would outlast the page, so leaving the page
  // clears it.
  useEffect(() => () => void dispatch(editScheduleModalActions.setTimeslot({ timeslot: null })), [dispatch]);
  const isPlaying = useAppSelector(state => selectFollowedSchedule(state) === schedule.id);
  // If the schedule is playing, the player already polls its slots.
  useTimeslotPolling(isPlaying ? undefined : schedule.id);
  return (
    <section ref={section} className="schedule-page">
      <EditScheduleTimeSlotModal />
      <ScheduleHeader
        schedule={schedule}
        color={PAGE_COLOR}
        container={container}
        sectionContainer={section}
      />
      <div className="schedule-body" style={{ color: PAGE_COLOR }}>
        <ScheduleToolbar schedule={schedule} />
        <ScheduleCalendar />
      </div>
    </section>
  );
}

function useOpenSchedule(id: string) {
  const dispatch = useAppDispatch();
  // Keeps the id and not just a flag: after a move from `w1` to `w2`, the missing `w1` must not
  // make `w2` look gone.
  const [goneId, setGoneId] = useState<string>();
  const load = () => {
    void dispatch(fetchSchedule(id)).then(outcome => {
      // Any other failure clears the id, so a schedule that was missing before can offer a retry
      // after a server error.
      if (fetchSchedule.rejected.match(outcome)) setGoneId(isGone(outcome.error) ? id : undefined);
    });
  };
  useEffect(() => {
    load();
    // oxlint-disable-next-line react/exhaustive-deps -- `load` only depends on `id`
  }, [id]);

  // The store may still hold the schedule opened before, so one with another id counts as none.
  const schedule = useAppSelector(state =>
    state.schedule.schedule?.id === id ? state.schedule.schedule : null,
  );
  const isLoading = useAppSelector(state => state.schedule.loading);
  const isFailed = useAppSelector(state => hasFailed(state.schedule.loads, 'schedule'));
  let status: 'loading' | 'loaded' | 'failed' | 'gone' = 'loaded';
  // The order matters: `gone` wins even if the store still holds the schedule, while another
  // failure keeps a schedule that can be shown.
  if (isLoading) status = 'loading';
  else if (isFailed && goneId === id) status = 'gone';
  else if (isFailed && !schedule) status = 'failed';
  return { schedule, status, retry: load };
}

/** Gives all slots of the schedule the account's time zone, if the user may edit schedules. */
function useAccountTimezone(scheduleId: string | undefined) {
  const dispatch = useAppDispatch();
  const canEdit = useHasPermission('schedule:edit');
  const needsSync = useAppSelector(selectNeedsTimeslotTimezoneSync);
  const timezone = useAppSelector(resolveAccountTimezone);
  // Remembers the last pair of schedule and time zone, such as `w1 Europe/Rome`. If the sync fails
  // and slots still differ, the effect does not send it again for that pair.
  const aligned = useRef('');
  useEffect(() => {
    const alignment = `${scheduleId} ${timezone}`;
    if (!scheduleId || !canEdit || !needsSync || aligned.current === alignment) return;
    // Set before the request, so that a render during the sync does not start a second one.
    aligned.current = alignment;
    void dispatch(syncTimeslotTimezones());
  }, [dispatch, canEdit, needsSync, scheduleId, timezone]);
}
