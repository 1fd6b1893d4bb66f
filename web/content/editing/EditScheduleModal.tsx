import { requirePermission } from '../../core/auth/permissions';
import { SCHEDULE_COVER_IMAGE } from '../../core/config';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { fetchMySchedules } from '../../core/library/libraryOperations';
import { logError } from '../../core/log';
import { editScheduleModalActions } from '../../core/modals/editScheduleModalSlice';
import { refreshSchedule } from '../../core/schedules/scheduleOperations';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import type { Schedule } from '../../core/schedules/scheduleTypes';
import type { AppThunk } from '../../core/storeTypes';
import { LazyImage } from '../../kit/base/pictures/LazyImage';
import { EditDialog, readDetails, type ItemDetails } from './EditDialog';
import { keepOtherEdits } from './keepOtherEdits';

/** Another schedule may be edited by now. */
const closeEditorOf =
  (id: string): AppThunk =>
  (dispatch, getState) => {
    if (getState().editScheduleModal.schedule?.id === id) {
      dispatch(editScheduleModalActions.setSchedule({ schedule: null }));
    }
  };

const saveSchedule =
  (schedule: Schedule, details: ItemDetails): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { id } = schedule;
    const isAllowed = requirePermission('schedule:edit', () => {});
    if (!isAllowed) return;
    try {
      const now = readDetails(await schedulesApi.fetchSchedule(id));
      await schedulesApi.editSchedule(id, keepOtherEdits(readDetails(schedule), details, now));
    } catch (error) {
      // The dialog stays open with what was typed.
      return logError('Failed to save a schedule:', error);
    }
    if (getState().schedule.schedule?.id === id) void dispatch(refreshSchedule(id));
    void dispatch(fetchMySchedules());
    dispatch(closeEditorOf(id));
  };

export function EditScheduleModal() {
  const schedule = useAppSelector(state => state.editScheduleModal.schedule);
  const dispatch = useAppDispatch();
  if (!schedule) return null;
  const { id } = schedule;
  return (
    <EditDialog
      key={id}
      item={schedule}
      renderCover={() => (
        <LazyImage src={SCHEDULE_COVER_IMAGE} alt="" wrapperClassName="edit-dialog-picture" />
      )}
      onSave={details => dispatch(saveSchedule(schedule, details))}
      onClose={() => dispatch(closeEditorOf(id))}
    />
  );
}
