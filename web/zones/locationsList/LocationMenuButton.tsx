/*
 * Offers a brand admin the actions on one location: impersonate, edit and delete. The button
 * decides whether there is a menu at all, and a second component builds the entries and hands them
 * to the `show` function of the dropdown. A deletion passes a payer lookup and a confirmation
 * before the request is sent, and the zones are loaded again afterwards. Impersonation goes
 * through `leaveSession` first.
 */
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin, selectUser } from '../../core/auth/authSelectors';
import { impersonateLocation } from '../../core/auth/sessionOperations';
import { isStoreBuild } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import { locationsApi } from '../../core/locations/locationsApi';
import type { Location } from '../../core/locations/locationTypes';
import { logError } from '../../core/log';
import { allowGone } from '../../core/pages/leaveIfGone';
import { editLocationPath } from '../../core/pages/routes';
import { getErrorReason } from '../../core/service/apiError';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showGeneralError } from '../../core/toasts';
import { reloadChangedZones } from '../../core/zones/zonesOperations';
import { IconButton } from '../../kit/buttons/IconButton';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { EditIcon, MoreIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { UserIcon } from '../../kit/icons/navigationIcons';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { leaveSession } from '../dialogs/leaveSession';
import { useFindPayer } from '../newZone/useFindPayer';
import { paysForZones } from '../newZone/ZoneImpact';

/** The menu of a location, for brand admins. Their default location has none. */
export function LocationMenuButton({ location }: { location: Location }) {
  const { t } = useLabelPreferences();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isOffline = useIsOffline();
  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // on each render. Offline, the whole button disappears instead of showing locked entries.
  if (!isBrandAdmin || location.is_default || isOffline) return null;
  return (
    <ActionMenuDropdown
      trigger={['click']}
      placement="bottomRight"
      items={show => <LocationMenuEntries location={location}>{show}</LocationMenuEntries>}
    >
      <IconButton label={`${t('Menu')} ${location.location_name}`} icon={<MoreIcon />} />
    </ActionMenuDropdown>
  );
}

/**
 * A component and not a plain function, because the entries need hooks, which may not be called in
 * the `items` callback itself. Its child is no markup but the function that turns the entries into
 * the menu.
 */
function LocationMenuEntries({ location, children: show }: { location: Location; children: ShowMenu }) {
  const { t, tLocationLabel, locationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const findPayer = useFindPayer();
  // The requests and the edit path take `id`, whereas the list keys its rows, selection and
  // expansion by `_id`.
  const locationId = location.id;

  // Errors of the request and of the dispatch both end here with a toast, so this promise does not
  // reject.
  const impersonate = async () => {
    try {
      const data = await locationsApi.impersonateLocation(locationId);
      if (data?.token) await dispatch(impersonateLocation({ data }));
    } catch (error) {
      logError('Failed to impersonate a location:', error);
      showErrorToast(t('Failed to impersonate location'));
    }
  };
  const remove = async () => {
    try {
      await allowGone(locationsApi.deleteLocation(locationId));
      // The service has also deleted the zones of the location.
      void dispatch(reloadChangedZones());
    } catch (error) {
      logError('Failed to delete a location:', error);
      showErrorToast(getErrorReason(error) ?? t('Failed to delete location'));
      // Thrown again after the toast, because this function is the `onOk` of the modal: otherwise
      // its promise would resolve as if the location were deleted.
      throw error;
    }
  };
  // Without a payer this ends before any modal opens.
  const askToDelete = async () => {
    const payer = await findPayer();
    if (!payer) return;
    const { level } = payer;
    // Decides how much the modal warns. In a store build, or with a missing level or 'none', the
    // text does not mention a subscription. With any other level, `paysForZones` chooses between
    // the subscription of the user and that of the location.
    const isFree = isStoreBuild() || !level || level === 'none';
    showConfirmModal({
      title: tLocationLabel('Are you sure you want to delete this location?'),
      content: isFree
        ? t('This action cannot be undone.')
        : tLocationLabel(
            paysForZones(level, user)
              ? 'All zones associated with this location will be deleted. This action cannot be undone and will impact your subscription.'
              : 'All zones associated with this location will be deleted. This action cannot be undone and will impact the subscription of the location.',
          ),
      okText: tLocationLabel('Yes, I want to delete this location'),
      cancelText: t('Cancel', { ns: 'account' }),
      width: 750,
      onOk: remove,
    });
  };

  return show([
    {
      key: 'impersonate',
      label: tLocationLabel('Impersonate location'),
      icon: <UserIcon size={18} />,
      // The function is handed over and not called, so that `leaveSession` controls when the
      // impersonation starts.
      onClick: () => leaveSession(impersonate),
    },
    {
      key: 'edit',
      label: tLocationLabel('Edit location'),
      icon: <EditIcon size={18} />,
      onClick: () => void navigate(editLocationPath({ location: locationLabel }, locationId)),
    },
    { type: 'divider' },
    {
      key: 'delete',
      label: tLocationLabel('Delete location'),
      icon: <TrashIcon size={18} />,
      danger: true,
      // Catches a failed payer lookup. A failed deletion does not arrive here, since the request
      // starts later, from the modal.
      onClick: () => void askToDelete().catch(showGeneralError),
    },
  ]);
}
