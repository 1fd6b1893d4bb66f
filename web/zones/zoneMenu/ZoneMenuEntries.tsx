/*
 * Builds the entries of a zone's menu and hands them, as the result of the component, to the
 * render function it gets as its child. Whether the zone has a streaming device decides between an
 * entry that unlinks it and a submenu that assigns one, so the zone is looked up in three places
 * before the entries are made. Entries navigate, dispatch, or open a dialog from `useZoneDialogs`;
 * those that change or delete the zone go through `requirePermission` on click. `useDeviceItems`
 * loads the devices and makes the submenu.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { editZoneModalActions } from '../../core/modals/editZoneModalSlice';
import { historyPath, zonePath } from '../../core/pages/routes';
import { useLoad } from '../../core/requests/useLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { zonesApi } from '../../core/zones/zonesApi';
import { fetchStreamingDevices, linkZoneStreamingDevice } from '../../core/zones/zonesOperations';
import { selectCurrentZone, selectZone, selectZones } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';
import { EditIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { HistoryIcon, ZonesIcon } from '../../kit/icons/navigationIcons';
import { SpeakerIcon, StreamingDeviceIcon } from '../../kit/icons/playerIcons';
import type { ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import { buildSearchableMenuItems, type MenuItems } from '../../kit/menus/searchableMenu';
import { deviceDisplayName } from '../../playback/device/deviceLabels';
import { switchZone } from '../switchZone';
import { getUnassignedStreamingDevices } from './unassignedDevices';
import { useZoneDialogs } from './useZoneDialogs';

type ZoneMenuEntriesProps = { zone: Zone; hideManageZone: boolean; children: ShowMenu };

/** Mounted each time the menu opens, so no state of an earlier opening is left. */
export function ZoneMenuEntries({ zone: given, hideManageZone, children: show }: ZoneMenuEntriesProps) {
  const { t, tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const words = useAppSelector(selectUser)?.labelPreferences;
  const zones = useAppSelector(selectZones);
  const current = useAppSelector(selectCurrentZone);
  // The prop is a fallback for a zone that the store doesn't hold.
  const held = useAppSelector(state => selectZone(state, given.id)) ?? given;
  // The device may have been changed on another computer since the zones were loaded.
  const load = useLoad(given.id, zonesApi.getZone);
  // Stays undefined while the request runs or if it fails, so the menu can open at once with the
  // data at hand.
  const fetched = load.status === 'answered' ? load.answer : undefined;
  // The first record with a streaming device wins, in the order fetched, held, given. If the
  // store's zone has no device but the fetched one does, the fetched one is used, and the menu
  // offers to unlink.
  const zone = [fetched, held, given].find(isStreamingDeviceZone) ?? held;
  // `hideManageZone` is set on the zone's own page, so it also tells the dialogs to leave that
  // page after a deletion.
  const { askToUnlink, askToDelete } = useZoneDialogs(zone, { leavesPage: hideManageZone });
  const deviceItems = useDeviceItems(zone);

  const isCurrent = zone.id === current?.id;
  const neighbours = zones.filter(({ locationId }) => locationId === zone.locationId);
  // `neighbours` contains the zone itself if the store lists it, hence the comparison by id. With
  // zones A and B in one location, B makes the result false for A; with A alone it is true. A zone
  // without a location never counts as the last one.
  const isLastOfLocation = Boolean(zone.locationId) && neighbours.every(({ id }) => id === zone.id);

  const entry = (key: string, label: string, icon: ReactNode, onClick: () => unknown) => ({
    key,
    label: tLabel(label),
    icon,
    // Handlers may return a promise, for example from a thunk; `void` drops it.
    onClick: () => void onClick(),
  });
  const manage = entry('manage', 'Manage zone', <ZonesIcon size={18} />, () =>
    navigate(zonePath(words, zone.id)),
  );
  // For an inactive zone the entry stays visible but disabled, with the reason as its title.
  const change = {
    ...entry('switch', 'Switch to this zone', <SpeakerIcon size={18} />, () => dispatch(switchZone(zone))),
    disabled: !zone.active,
    title: zone.active ? undefined : t('Inactive'),
  };
  // Passes `held`, not `zone`: a fetched record chosen above for its device doesn't reach the
  // modal.
  const edit = entry('edit', 'Edit zone', <EditIcon size={18} />, () =>
    requirePermission('zone:edit', () => dispatch(editZoneModalActions.setZone({ zone: held }))),
  );
  const history = entry('playback-history', 'Playback history', <HistoryIcon size={18} />, () =>
    navigate(historyPath(words, zone.id)),
  );
  const unlink = {
    ...entry('unlink-streaming-device', 'Unlink streaming device', <StreamingDeviceIcon size={18} />, () =>
      requirePermission('zone:edit', askToUnlink),
    ),
    danger: true,
  };
  // Not made with `entry`, because it opens a submenu and has no click handler of its own.
  const assign = {
    key: 'assign-streaming-device',
    label: t('Assign streaming device'),
    icon: <StreamingDeviceIcon size={18} />,
    children: deviceItems,
  };
  // Neither the current zone nor the last one of a location can be deleted. If both apply, the
  // title names the current selection, as that is tested first.
  const remove = {
    ...entry('delete', 'Delete zone', <TrashIcon size={18} />, () =>
      requirePermission('zone:delete', () => void askToDelete()),
    ),
    danger: true,
    disabled: isCurrent || isLastOfLocation,
    title:
      (isCurrent && t("The current selection can't be deleted", { ns: 'zones' })) ||
      (isLastOfLocation && t("The last one can't be deleted", { ns: 'zones' })) ||
      undefined,
  };
  // An entry whose condition fails is passed as `false`. For the current zone on its own page, the
  // first group is left with the edit entry alone.
  return show(
    joinMenuGroups(
      [!hideManageZone && manage, !isCurrent && change, edit],
      [history],
      [isStreamingDeviceZone(zone) ? unlink : deviceItems.length > 0 && assign],
      [remove],
    ),
  );
}

/** Menu items that link the zone to a device. */
function useDeviceItems(zone: Zone): MenuItems {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const [search, setSearch] = useState('');
  const devices = useAppSelector(state => state.zones.streamingDevices);
  const zones = useAppSelector(selectZones);
  const hasDevice = isStreamingDeviceZone(zone);
  // A zone with a device offers no assignment, so the devices aren't requested for it. The effect
  // runs again if the zone gains or loses its device while the menu is open.
  useEffect(() => {
    if (!hasDevice) void dispatch(fetchStreamingDevices());
  }, [dispatch, hasDevice]);

  const link = async (streamingDeviceId: string) => {
    try {
      // `unwrap` turns a rejected thunk into an exception. Without it, the success toast would
      // follow a failed request, too.
      await dispatch(linkZoneStreamingDevice({ zoneId: zone.id, streamingDeviceId })).unwrap();
      showSuccessToast(t('Streaming device linked successfully'));
    } catch (error) {
      logError('Error linking streaming device:', error);
      showErrorToast(t('Failed to link streaming device'));
    }
  };
  const unassigned = getUnassignedStreamingDevices(devices, zones);
  // The empty array makes the caller leave out the submenu. The test is on the devices before the
  // search: with three devices and a query that matches none, the submenu stays and can show its
  // label for no results.
  if (unassigned.length === 0) return [];
  return buildSearchableMenuItems({
    items: unassigned.map(device => ({
      id: device._id ?? device.id ?? '',
      name: deviceDisplayName(device) ?? '',
    })),
    searchKey: 'streaming-devices',
    searchQuery: search,
    onSearchChange: setSearch,
    searchPlaceholder: t('Search streaming devices'),
    noResultsLabel: t('No unassigned streaming devices'),
    dividerKey: 'assign-streaming-device-divider',
    mapItem: ({ id, name }) => ({
      key: `assign-streaming-device-${id}`,
      label: name,
      // The permission is checked on click, so users who lack it still see the devices.
      onClick: () => void requirePermission('zone:edit', () => void link(id)),
    }),
  });
}
