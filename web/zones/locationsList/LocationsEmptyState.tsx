/*
 * Fills the place of the locations if there are none to show or if loading has failed. A brand
 * admin gets buttons to add or invite a location, other users just a message that nothing was
 * found. Both buttons take the same path: they look up the payer, then pass the target and the
 * level of the payer to `startLocation`. Pending invitations decide the brand admin's text first,
 * and filters only after them.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import {
  selectHasLocationFilters,
  selectLocationsCount,
  selectPendingInvitations,
} from '../../core/locations/locationsSelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showGeneralError } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import type { SubscriptionPreferenceTarget } from '../../core/ui/uiTypes';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { CheckCircleIcon } from '../../kit/icons/actionIcons';
import { SearchIcon, StoreIcon } from '../../kit/icons/navigationIcons';
import { EmptyState, LoadError } from '../../kit/pageParts/EmptyState';
import { useNewLocation } from '../invitations/useNewLocation';
import { useFindPayer } from '../newZone/useFindPayer';

/** Explains why no locations are shown. Brand admins can add one here. */
export function LocationsEmptyState() {
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  return isBrandAdmin ? <BrandAdminStates /> : <LocationsEmptyContent />;
}

function LocationsEmptyContent() {
  const { t } = useTranslation('search');
  return (
    <EmptyState
      className="locations-empty"
      icon={<SearchIcon size={70} />}
      title={t('No results where found for your search')}
    />
  );
}

function BrandAdminStates() {
  const { t, tLabel, tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const findPayer = useFindPayer();
  const startLocation = useNewLocation();
  const invitationCount = useAppSelector(selectPendingInvitations).length;
  // Both conditions are needed. With a search and three locations, the filters are the reason for
  // the empty list; with a search and no location at all, they are not, and the text for a new
  // brand admin fits.
  const isFiltered = useAppSelector(
    state => selectHasLocationFilters(state) && selectLocationsCount(state) > 0,
  );
  // The payer has to be known first, because the next step depends on the level: for an invitation
  // with the level 'none', the user is asked who pays before the invite modal opens. Without a
  // payer nothing happens.
  const start = async (target: SubscriptionPreferenceTarget) => {
    const payer = await findPayer();
    if (payer) startLocation(target, payer.level);
  };
  // The errors are caught here because the buttons discard the returned promise, so a failed
  // lookup would otherwise go unhandled.
  const buttons = {
    onAddLocation: () => start('create').catch(showGeneralError),
    onInviteLocation: () => start('invite').catch(showGeneralError),
  };
  // Comes before the filter check, so with two pending invitations the message counts these two
  // even if a filter hides all locations.
  if (invitationCount > 0) {
    return (
      <BrandAdminPendingInvitesState
        {...buttons}
        title={tLabel('brandAdminPendingInvitesMessage', { count: invitationCount })}
        addLabel={tLocationLabel('Add a new location')}
        inviteLabel={tLocationLabel('Invite a location', { ns: 'account' })}
      />
    );
  }
  // If filters hide the locations, `onDemote` is undefined, which removes the demote button: the
  // brand admin still has locations then.
  return (
    <BrandAdminEmptyState
      {...buttons}
      title={tLocationLabel(isFiltered ? 'brandAdminFilteredEmptyTitle' : 'brandAdminEmptyTitle')}
      demoteLabel={t('brandAdminDemoteCta')}
      addLabel={tLocationLabel('brandAdminAddLocationCta')}
      inviteLabel={tLocationLabel('brandAdminInviteLocationCta')}
      onDemote={isFiltered ? undefined : () => dispatch(uiActions.openDemoteModal())}
    />
  );
}

/**
 * The handlers return `unknown`, so that they may return a promise; the buttons ignore it.
 */
type AddLocationProps = {
  title: string;
  addLabel: string;
  inviteLabel: string;
  onAddLocation: () => unknown;
  onInviteLocation: () => unknown;
};

const BrandAdminPendingInvitesState = (props: AddLocationProps) => (
  <EmptyState
    className="locations-empty is-good"
    icon={<CheckCircleIcon size={70} />}
    title={props.title}
    action={<AddLocationButtons {...props} />}
  />
);

/** `onDemote` turns the brand admin back into a user with one location. */
const BrandAdminEmptyState = ({
  demoteLabel,
  onDemote,
  ...props
}: AddLocationProps & { demoteLabel: string; onDemote?: () => unknown }) => (
  <EmptyState
    className="locations-empty"
    icon={<StoreIcon size={70} />}
    title={props.title}
    action={
      <AddLocationButtons {...props}>
        {onDemote && <BaseButton size="small" title={demoteLabel} onClick={() => void onDemote()} />}
      </AddLocationButtons>
    }
  />
);

/**
 * `children` come first, which puts the demote button before the other two.
 */
const AddLocationButtons = ({
  addLabel,
  inviteLabel,
  onAddLocation,
  onInviteLocation,
  children,
}: AddLocationProps & { children?: ReactNode }) => (
  <div className="locations-empty-buttons">
    {children}
    <BaseButton size="small" title={addLabel} onClick={() => void onAddLocation()} />
    <WhiteButton size="small" title={inviteLabel} onClick={() => void onInviteLocation()} />
  </div>
);

/**
 * Appears for failed zones as well as for failed locations, and the retry is the same for both.
 */
export function LocationsLoadError() {
  const dispatch = useAppDispatch();
  return <LoadError onRetry={() => void dispatch(fetchUserZones())} />;
}
