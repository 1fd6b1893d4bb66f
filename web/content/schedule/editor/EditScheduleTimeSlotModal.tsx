/*
 * Shows the slot editor as a dialog for as long as the store holds a `timeslot`. Setting it opens
 * the dialog and clearing it closes it, so there is no separate open state. `Editor` is a
 * component of its own, so its effect and the state of the form start anew with every opening.
 */
import { Modal } from 'antd';
import { useLayoutEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import type { PendingTimeSlot, TimeSlot } from '../../../core/schedules/scheduleTypes';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { EventFence } from '../../../kit/menus/EventFence';
import { returnFocus } from '../../../kit/screen/keepFocus';
import { EditScheduleTimeSlotForm } from './EditScheduleTimeSlotForm';

/** Creates, changes and deletes one slot of the open schedule. */
export function EditScheduleTimeSlotModal() {
  const timeslot = useAppSelector(({ editScheduleModal }) => editScheduleModal.timeslot);
  return timeslot && <Editor timeslot={timeslot} />;
}

function Editor({ timeslot }: { timeslot: TimeSlot | PendingTimeSlot }) {
  const { t } = useTranslation(['schedule', 'playlist']);
  const dispatch = useAppDispatch();
  // Given as the effect itself, so it runs once, after the dialog is mounted and before the
  // browser paints. If it returns a function, React calls that on unmount.
  useLayoutEffect(returnFocus, []);
  return (
    <Modal
      open
      centered
      width={800}
      footer={null}
      transitionName=""
      maskTransitionName=""
      title={timeslot.id ? t('Edit details', { ns: 'playlist' }) : t('Add new time slot')}
      onCancel={() => dispatch(editScheduleModalActions.setTimeslot({ timeslot: null }))}
    >
      {/* Disables the player's keyboard shortcuts: with the focus on a button, M would mute the music. */}
      <EventFence>
        <EditScheduleTimeSlotForm timeslot={timeslot} />
      </EventFence>
    </Modal>
  );
}
