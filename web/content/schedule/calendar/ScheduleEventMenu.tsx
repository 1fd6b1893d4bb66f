/*
 * Supplies the edit and delete entries for one calendar event and leaves the display to the
 * function given as `children`. Choosing an entry dispatches `openSlot` or `removeSlot` with that
 * event.
 */
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../../core/store/hooks';
import { EditIcon, TrashIcon } from '../../../kit/icons/actionIcons';
import type { ShowMenu } from '../../../kit/menus/ActionMenuDropdown';
import type { CalendarEvent } from './calendarEvents';
import { openSlot, removeSlot } from './slotChanges';

type ScheduleEventMenuProps = { event: CalendarEvent; children: ShowMenu };

/** The context menu of an event. */
export function ScheduleEventMenu({ event, children: show }: ScheduleEventMenuProps) {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  return show([
    {
      key: 'edit',
      icon: <EditIcon size={18} />,
      label: t('Edit'),
      // Passes the event itself, since the `id` of a part isn't that of its slot.
      onClick: () => dispatch(openSlot(event)),
    },
    {
      key: 'delete',
      icon: <TrashIcon size={18} />,
      label: t('Delete'),
      danger: true,
      onClick: () => dispatch(removeSlot(event)),
    },
  ]);
}
