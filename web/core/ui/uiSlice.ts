import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { ImportSource, PlaylistImportResult } from '../playlists/playlistTypes';
import type { SubscriptionPreferenceTarget, UiState } from './uiTypes';

const initialState: UiState = {
  libraryCollapsed: true,
  queueCollapsed: true,
  zonesCollapsed: true,
  detailsCollapsed: true,
  aiAssistantOpen: false,

  loginButtonOpen: false,
  loginTooltipOpen: false,
  loginModalItem: null,

  tourOpen: false,
  zoneSelectionTourOpen: false,
  remoteDeviceTourOpen: false,

  permissionsModalOpen: false,
  subscriptionModalOpen: false,
  statusChangeModalOpen: false,
  demoteModalOpen: false,
  locationOptionsModalOpen: false,
  inviteLocationModalOpen: false,
  billingAddressModalOpen: false,
  subscriptionPreferenceModalOpen: false,
  subscriptionPreferenceTarget: null,
  inviteSuccessModalOpen: false,
  inviteSuccessEmails: [],
  checkoutModalOpen: false,
  checkoutUrl: '',
  playlistImportModalOpen: false,
  playlistImportPlaylistId: null,
  playlistImportSource: null,
  playlistImportResultModalOpen: false,
  playlistImportResult: null,
};

type SidePanel = 'queueCollapsed' | 'zonesCollapsed' | 'detailsCollapsed';

function collapseRightPanels(state: UiState) {
  state.queueCollapsed = true;
  state.zonesCollapsed = true;
  state.detailsCollapsed = true;
}

/** Opens a panel on the right, or closes it if `collapsed` is true. Closes all others, also the library on the left. */
function showOnly(state: UiState, panel: SidePanel, collapsed = false) {
  collapseRightPanels(state);
  state.libraryCollapsed = true;
  state.aiAssistantOpen = false;
  state[panel] = collapsed;
}

function showLoginPrompt(state: UiState, prompt: { button?: boolean; tooltip?: boolean; item?: string }) {
  state.loginButtonOpen = prompt.button ?? false;
  state.loginTooltipOpen = prompt.tooltip ?? false;
  state.loginModalItem = prompt.item ?? null;
}

type Flag = { [K in keyof UiState]: UiState[K] extends boolean ? K : never }[keyof UiState];

const set = (flag: Flag, value: boolean) => (state: UiState) => {
  state[flag] = value;
};

export const uiSlice = createSlice({
  name: 'ui',
  initialState,
  reducers: {
    collapseLibrary: set('libraryCollapsed', true),
    openLibrary: set('libraryCollapsed', false),
    toggleLibrary(state) {
      state.libraryCollapsed = !state.libraryCollapsed;
      if (!state.libraryCollapsed) collapseRightPanels(state);
    },
    collapseQueue: set('queueCollapsed', true),
    openQueue: state => showOnly(state, 'queueCollapsed'),
    toggleQueue: state => showOnly(state, 'queueCollapsed', !state.queueCollapsed),
    openZones: state => showOnly(state, 'zonesCollapsed'),
    collapseZones: set('zonesCollapsed', true),
    toggleZones: state => showOnly(state, 'zonesCollapsed', !state.zonesCollapsed),
    collapseDetails: set('detailsCollapsed', true),
    toggleDetails: state => showOnly(state, 'detailsCollapsed', !state.detailsCollapsed),
    openAiAssistant(state) {
      state.aiAssistantOpen = true;
      collapseRightPanels(state);
    },
    closeAiAssistant: set('aiAssistantOpen', false),
    toggleAiAssistant(state) {
      state.aiAssistantOpen = !state.aiAssistantOpen;
      if (state.aiAssistantOpen) collapseRightPanels(state);
    },

    openLoginButton: state => showLoginPrompt(state, { button: true }),
    closeLoginButton: set('loginButtonOpen', false),
    openLoginModal: (state, { payload }: PayloadAction<string>) => showLoginPrompt(state, { item: payload }),
    closeLoginModal(state) {
      state.loginModalItem = null;
    },
    openLoginTooltip: state => showLoginPrompt(state, { tooltip: true }),
    closeLoginTooltip: set('loginTooltipOpen', false),

    openTour: set('tourOpen', true),
    closeTour: set('tourOpen', false),
    openZoneSelectionTour: set('zoneSelectionTourOpen', true),
    closeZoneSelectionTour: set('zoneSelectionTourOpen', false),
    openRemoteDeviceTour: set('remoteDeviceTourOpen', true),
    closeRemoteDeviceTour: set('remoteDeviceTourOpen', false),

    openPermissionsModal: set('permissionsModalOpen', true),
    closePermissionsModal: set('permissionsModalOpen', false),
    openSubscriptionModal: set('subscriptionModalOpen', true),
    closeSubscriptionModal: set('subscriptionModalOpen', false),
    openStatusChangeModal: set('statusChangeModalOpen', true),
    closeStatusChangeModal: set('statusChangeModalOpen', false),
    openDemoteModal: set('demoteModalOpen', true),
    closeDemoteModal: set('demoteModalOpen', false),
    openLocationOptionsModal: set('locationOptionsModalOpen', true),
    closeLocationOptionsModal: set('locationOptionsModalOpen', false),
    openInviteLocationModal: set('inviteLocationModalOpen', true),
    closeInviteLocationModal: set('inviteLocationModalOpen', false),
    openBillingAddressModal: set('billingAddressModalOpen', true),
    closeBillingAddressModal: set('billingAddressModalOpen', false),

    openSubscriptionPreferenceModal(state, { payload }: PayloadAction<SubscriptionPreferenceTarget>) {
      state.subscriptionPreferenceModalOpen = true;
      state.subscriptionPreferenceTarget = payload;
    },
    closeSubscriptionPreferenceModal(state) {
      state.subscriptionPreferenceModalOpen = false;
      state.subscriptionPreferenceTarget = null;
    },
    openInviteSuccessModal(state, { payload }: PayloadAction<string[]>) {
      state.inviteSuccessModalOpen = true;
      state.inviteSuccessEmails = payload;
    },
    closeInviteSuccessModal(state) {
      state.inviteSuccessModalOpen = false;
      state.inviteSuccessEmails = [];
    },
    openCheckoutModal(state, { payload }: PayloadAction<string>) {
      state.checkoutModalOpen = true;
      state.checkoutUrl = payload;
    },
    closeCheckoutModal(state) {
      state.checkoutModalOpen = false;
      state.checkoutUrl = '';
    },
    openPlaylistImportModal(
      state,
      { payload }: PayloadAction<{ playlistId?: string | null; source: ImportSource }>,
    ) {
      state.playlistImportModalOpen = true;
      state.playlistImportPlaylistId = payload.playlistId ?? null;
      state.playlistImportSource = payload.source;
    },
    closePlaylistImportModal(state) {
      state.playlistImportModalOpen = false;
      state.playlistImportPlaylistId = null;
      state.playlistImportSource = null;
    },
    openPlaylistImportResultModal(state, { payload }: PayloadAction<PlaylistImportResult>) {
      state.playlistImportResultModalOpen = true;
      state.playlistImportResult = payload;
    },
    closePlaylistImportResultModal(state) {
      state.playlistImportResultModalOpen = false;
      state.playlistImportResult = null;
    },
  },
});
