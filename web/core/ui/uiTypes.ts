import type { ImportSource, PlaylistImportResult } from '../playlists/playlistTypes';

export type SubscriptionPreferenceTarget = 'invite' | 'create';

export type UiState = {
  libraryCollapsed: boolean;
  queueCollapsed: boolean;
  zonesCollapsed: boolean;
  detailsCollapsed: boolean;
  aiAssistantOpen: boolean;

  loginButtonOpen: boolean;
  loginTooltipOpen: boolean;
  /** Cover of the item that a signed-out user tried to open, for the sign-in dialog. */
  loginModalItem: string | null;

  tourOpen: boolean;
  zoneSelectionTourOpen: boolean;
  remoteDeviceTourOpen: boolean;

  permissionsModalOpen: boolean;
  subscriptionModalOpen: boolean;
  statusChangeModalOpen: boolean;
  demoteModalOpen: boolean;
  locationOptionsModalOpen: boolean;
  inviteLocationModalOpen: boolean;
  billingAddressModalOpen: boolean;
  subscriptionPreferenceModalOpen: boolean;
  subscriptionPreferenceTarget: SubscriptionPreferenceTarget | null;
  inviteSuccessModalOpen: boolean;
  inviteSuccessEmails: string[];
  checkoutModalOpen: boolean;
  checkoutUrl: string;
  playlistImportModalOpen: boolean;
  /** If null, the import creates a new playlist. */
  playlistImportPlaylistId: string | null;
  playlistImportSource: ImportSource | null;
  playlistImportResultModalOpen: boolean;
  playlistImportResult: PlaylistImportResult | null;
};
