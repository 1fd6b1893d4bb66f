import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../../core/hooks';
import { EditIcon, TrashIcon } from '../../../kit/base/icons/actionIcons';
import { ActionMenuDropdown, type ShowMenu } from '../../../kit/base/menus/ActionMenuDropdown';
import type { CalendarEvent } from './calendarEvents';
import { ScheduleEventTile } from './ScheduleEventTile';
import { openSlot, removeSlot } from './slotChanges';

/** The tile of an event, with the menu that a right click opens. */
export const ScheduleEventMenu = memo(function ScheduleEventMenu({ event }: { event: CalendarEvent }) {
  return (
    <ActionMenuDropdown items={show => <Entries event={event}>{show}</Entries>}>
      <ScheduleEventTile event={event} />
    </ActionMenuDropdown>
  );
});

function Entries({ event, children: show }: { event: CalendarEvent; children: ShowMenu }) {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  return show([
    {
      key: 'edit',
      icon: <EditIcon size={18} />,
      label: t('Edit'),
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
