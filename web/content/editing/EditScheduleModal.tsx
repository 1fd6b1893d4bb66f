/*
 * Edits the name and description of a schedule in the shared dialog. The picture is fixed, so
 * there is no cover to save. The schedule in the store keeps the dialog open; saving goes through
 * a thunk that checks the permission, sends the changed fields and refreshes the schedule if it is
 * the loaded one.
 */
import { requirePermission } from '../../core/auth/permissions';
import { SCHEDULE_COVER_IMAGE } from '../../core/config';
import { logError } from '../../core/log';
import { editScheduleModalActions } from '../../core/modals/editScheduleModalSlice';
import { hasEdits, pickEdits } from '../../core/requests/edits';
import { refreshSchedule } from '../../core/schedules/scheduleOperations';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import type { Schedule } from '../../core/schedules/scheduleTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { EditDialog, readDetails, type ItemDetails } from './EditDialog';
import type { AppThunk } from '../../core/store/storeTypes';

const saveSchedule =
  (schedule: Schedule, details: ItemDetails): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { id } = schedule;
    const before = readDetails(schedule);
    // Checked before anything is sent, even if nothing was edited. A refusal returns false, so the
    // editor stays open.
    const isAllowed = requirePermission('schedule:edit');
    if (!isAllowed) return false;
    try {
      // Saving without edits sends nothing and still counts as success, so the dialog closes.
      if (hasEdits(before, details)) await schedulesApi.editSchedule(id, pickEdits(before, details));
    } catch (error) {
      logError('Failed to save a schedule:', error);
      return false;
    }
    // A different loaded schedule is left alone. The refresh is not awaited, so it does not delay
    // closing.
    if (getState().schedule.schedule?.id === id) void dispatch(refreshSchedule(id));
    return true;
  };

export function EditScheduleModal() {
  const schedule = useAppSelector(state => state.editScheduleModal.schedule);
  const dispatch = useAppDispatch();
  // The hooks above must run before this return, so that their order is the same on each render.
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
      onClose={() => dispatch(editScheduleModalActions.setSchedule({ schedule: null }))}
    />
  );
}
