import { editPlaylistModalActions } from '../core/modals/editPlaylistModalSlice';
import { editScheduleModalActions } from '../core/modals/editScheduleModalSlice';
import { editStationModalActions } from '../core/modals/editStationModalSlice';
import { editZoneModalActions } from '../core/modals/editZoneModalSlice';
import { missingZonesModalActions } from '../core/modals/missingZonesModalSlice';
import { selectZonesModalActions } from '../core/modals/selectZonesModalSlice';
import { trackReportModalActions } from '../core/modals/trackReportModalSlice';
import { uiActions } from '../core/ui/uiActions';
import { isStreamingDeviceZone } from '../core/zones/zoneRules';
import { selectCurrentZone, selectZones } from '../core/zones/zonesSelectors';
import type { ModalFlag } from './ModalHost';
import type { ModalName } from './pageModules';

type NamedFlag = ModalFlag & { name: ModalName };

/** These dialogs are removed when they close, and start without their old content. */
export const FRESH_MODALS: NamedFlag[] = [
  {
    name: 'EditPlaylistModal',
    isOpen: state => state.editPlaylistModal.playlist !== null,
    close: () => editPlaylistModalActions.setPlaylist({ playlist: null }),
  },
  {
    name: 'EditStationModal',
    isOpen: state => state.editStationModal.station !== null,
    close: () => editStationModalActions.setStation({ station: null }),
  },
  {
    name: 'EditScheduleModal',
    isOpen: state => state.editScheduleModal.schedule !== null,
    close: () => editScheduleModalActions.setSchedule({ schedule: null }),
  },
  {
    name: 'EditZoneModal',
    isOpen: state => state.editZoneModal.zone !== null,
    close: () => editZoneModalActions.setZone({ zone: null }),
  },
  { name: 'LoginModal', isOpen: state => state.ui.loginModalItem !== null, close: uiActions.closeLoginModal },
  {
    name: 'PermissionsModal',
    isOpen: state => state.ui.permissionsModalOpen,
    close: uiActions.closePermissionsModal,
  },
  {
    name: 'SubscriptionModal',
    isOpen: state => state.ui.subscriptionModalOpen,
    close: uiActions.closeSubscriptionModal,
  },
  { name: 'CheckoutModal', isOpen: state => state.ui.checkoutModalOpen, close: uiActions.closeCheckoutModal },
];

/** These dialogs keep their content while they are closed. */
export const LASTING_MODALS: NamedFlag[] = [
  // The tours decide themselves when they open. These conditions only select the users who may need them.
  { name: 'ZoneSelectionTour', isOpen: state => selectZones(state).length > 1 },
  { name: 'RemoteDeviceTour', isOpen: state => isStreamingDeviceZone(selectCurrentZone(state)) },
  { name: 'DemoteModal', isOpen: state => state.ui.demoteModalOpen, close: uiActions.closeDemoteModal },
  {
    name: 'TrackReportModal',
    isOpen: state => state.trackReportModal.open,
    close: trackReportModalActions.close,
  },
  {
    name: 'MissingZonesModal',
    isOpen: state => state.missingZonesModal.open,
    close: missingZonesModalActions.close,
  },
  {
    name: 'SelectZonesModal',
    isOpen: state => state.selectZonesModal.open,
    close: selectZonesModalActions.close,
  },
  {
    name: 'StatusChangeModal',
    isOpen: state => state.ui.statusChangeModalOpen,
    close: uiActions.closeStatusChangeModal,
  },
  {
    name: 'InviteSuccessModal',
    isOpen: state => state.ui.inviteSuccessModalOpen,
    close: uiActions.closeInviteSuccessModal,
  },
  {
    name: 'PlaylistImportModal',
    isOpen: state => state.ui.playlistImportModalOpen,
    close: uiActions.closePlaylistImportModal,
  },
  {
    name: 'PlaylistImportResultModal',
    isOpen: state => state.ui.playlistImportResultModalOpen,
    close: uiActions.closePlaylistImportResultModal,
  },
  {
    name: 'BillingAddressModal',
    isOpen: state => state.ui.billingAddressModalOpen,
    close: uiActions.closeBillingAddressModal,
  },
  {
    name: 'InviteLocationModal',
    isOpen: state => state.ui.inviteLocationModalOpen,
    close: uiActions.closeInviteLocationModal,
  },
  {
    name: 'LocationOptionsModal',
    isOpen: state => state.ui.locationOptionsModalOpen,
    close: uiActions.closeLocationOptionsModal,
  },
  {
    name: 'SubscriptionPreferenceModal',
    isOpen: state => state.ui.subscriptionPreferenceModalOpen,
    close: uiActions.closeSubscriptionPreferenceModal,
  },
  { name: 'StationRecommendationModal', isOpen: () => true },
];
