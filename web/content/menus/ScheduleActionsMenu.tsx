/*
 * Builds the menu of one schedule and passes the finished entries to the render function it gets
 * as children. The component with the hooks is mounted only while the menu is open, so a closed
 * menu reads nothing from the store. Permissions decide which of the schedule's own entries exist.
 * The zone submenu and the play entry come from shared hooks, and joinMenuGroups puts the three
 * groups together. A click passes through the guarded click before it opens the edit modal, starts
 * the copy or asks about the deletion.
 */
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useGuardedClick } from '../../core/auth/guardedClick';
import { useHasPermission } from '../../core/auth/permissions';
import { editScheduleModalActions } from '../../core/modals/editScheduleModalSlice';
import type { Schedule } from '../../core/schedules/scheduleTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { AddCircleIcon, EditIcon, TrashIcon } from '../../kit/icons/actionIcons';
import type { ItemMenuProps } from '../../kit/menus/registeredMenus';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import { copySchedule } from './libraryAdditions';
import { useMenuTexts } from './useMenuTexts';
import { usePlayToEntry } from './usePlayToEntry';
import { useRemoval } from './useRemoval';
import { useZoneEntries } from './useZoneEntries';

/** The menu of a schedule, in cards, in rows and on its page. */
export const ScheduleActionsMenu = ({ isOpen, ...menu }: ItemMenuProps<Schedule>) =>
  isOpen && <Entries {...menu} />;

function Entries({ item: schedule, zoneId, children: show }: Omit<ItemMenuProps<Schedule>, 'isOpen'>) {
  const { id, name } = schedule;
  const t = useMenuTexts();
  const dispatch = useAppDispatch();
  const { askToRemove } = useRemoval('schedule');
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // The type is compared as well as the id, because a station or playlist could be playing
  // instead. With nothing in the player the result is false.
  const isPlaying = useAppSelector(
    ({ player: { mediaToPlay } }) => mediaToPlay?.type === 'schedule' && mediaToPlay.id === id,
  );
  const canEdit = useHasPermission('schedule:edit');
  const canCreate = useHasPermission('schedule:create');
  const canDelete = useHasPermission('schedule:delete');
  const canEditZones = useHasPermission('zone:edit');
  // Users who may not edit zones get the submenu of all zones. A click there says that the permission is missing.
  const zones = useZoneEntries({ type: 'schedule', id }, canEditZones ? zoneId : undefined);
  const playTo = usePlayToEntry({ id, name }, 'schedule');

  const press = useGuardedClick();
  // Only asks the question. The schedule goes in whole, while the texts need just its name.
  const remove = () =>
    askToRemove(schedule, {
      title: t('Delete schedule'),
      content: t('Are you sure you want to delete "{{name}}"? This action cannot be undone.', { name }),
      okText: t('Delete', { ns: 'account' }),
    });

  // A missing permission leaves false in place of an entry. A location admin without permissions
  // therefore sees only the zone submenu for a schedule. Brand admins get an empty zone group,
  // whatever useZoneEntries returned.
  return show(
    joinMenuGroups(
      [
        canEdit && {
          key: 'edit',
          icon: <EditIcon size={18} />,
          label: t('Edit schedule details'),
          onClick: press('openLoginTooltip', 'schedule:edit', () =>
            dispatch(editScheduleModalActions.setSchedule({ schedule })),
          ),
        },
        canCreate && {
          key: 'copy',
          icon: <AddCircleIcon size={18} />,
          label: t('Duplicate schedule'),
          onClick: press('openLoginButton', 'schedule:create', () => void copySchedule(id)),
        },
        canDelete && {
          key: 'delete',
          icon: <TrashIcon size={18} />,
          label: t('Delete schedule'),
          danger: true,
          disabled: isPlaying,
          title: isPlaying ? t('Currently playing', { ns: 'zones' }) : undefined,
          onClick: press('openLoginTooltip', 'schedule:delete', remove),
        },
      ],
      isBrandAdmin ? [] : zones,
      playTo,
    ),
  );
}
