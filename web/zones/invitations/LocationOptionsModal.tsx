/*
 * Shows a dialog with two cards, one for inviting a location and one for creating it. A brand
 * admin's click is stored as `wanted`, and an effect acts on it as soon as the subscription level
 * is no longer loading. It then closes this dialog and passes the chosen target and the level to
 * the function from `useNewLocation`. Other users get the status change dialog instead. The
 * content is destroyed on closing, so a remembered click doesn't outlive the dialog.
 */
import { Modal } from 'antd';
import { useEffect, useState, type ReactNode } from 'react';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useLoad } from '../../core/requests/useLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import type { SubscriptionPreferenceTarget } from '../../core/ui/uiTypes';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { ShareIcon } from '../../kit/icons/actionIcons';
import { StoreOutlineIcon } from '../../kit/icons/navigationIcons';
import { WarningIcon } from '../../kit/icons/signIcons';
import { KitAlert } from '../../kit/pageParts/KitAlert';
import './invitations.css';
import { useNewLocation } from './useNewLocation';

/** Offers two ways to add a location: inviting somebody, or creating it. */
export function LocationOptionsModal() {
  const { tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const open = useAppSelector(state => state.ui.locationOptionsModalOpen);
  return (
    <Modal
      open={open}
      onCancel={() => dispatch(uiActions.closeLocationOptionsModal())}
      title={tLocationLabel('Create location options', { ns: 'account' })}
      width={750}
      footer={null}
      centered
      destroyOnHidden
    >
      <LocationOptions />
    </Modal>
  );
}

function LocationOptions() {
  const words = useLabelPreferences();
  const { tLocationLabel, locationLabel } = words;
  const dispatch = useAppDispatch();
  const startLocation = useNewLocation();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Loads again if the user becomes a brand admin while this dialog is open.
  const payer = useLoad(isBrandAdmin, getSubscriptionLevel);
  // Undefined while loading, and also if loading ends without an answer. `goOn` then runs with an
  // undefined level, so a failed request doesn't block the user.
  const level = payer.status === 'answered' ? payer.answer.level : undefined;

  // The target is wrapped in an object so that each click sets a new value. With a bare string, a
  // second click on the same card would change no state, and the effect wouldn't run again.
  const [wanted, setWanted] = useState<{ target: SubscriptionPreferenceTarget }>();
  // Only brand admins have to wait for the level. For others nothing is stored, so the effect
  // stays idle and this dialog remains open beneath the next step.
  const choose = (target: SubscriptionPreferenceTarget) => {
    if (isBrandAdmin) setWanted({ target });
    else dispatch(uiActions.openStatusChangeModal());
  };
  // Closes this dialog before starting, because the start may open another one, such as the
  // question who pays.
  const goOn = (target: SubscriptionPreferenceTarget) => {
    dispatch(uiActions.closeLocationOptionsModal());
    startLocation(target, level);
  };
  // A click waits for the subscription level, which decides whether the user has to choose who pays.
  const isReady = payer.status !== 'waiting';
  // Covers both orders of events: a click before the level arrives runs when `isReady` turns true,
  // and a later click runs when `wanted` changes. `goOn` is a new function on each render, so as a
  // dependency it would start the location again after further renders.
  useEffect(() => {
    if (wanted && isReady) goOn(wanted.target);
    // oxlint-disable-next-line react/exhaustive-deps -- once per click
  }, [wanted, isReady]);
  const text = (key: string) => tLocationLabel(key, { ns: 'account' });
  // The label "location" has its own description, while other labels fill their words into a
  // general one. The warning is meant for level "brand-admin", but brand admins get its space
  // reserved while the level loads. Only the clicked card shows that it is waiting, and a click on
  // the other card replaces the choice.
  return (
    <div className="location-options">
      <p>
        {locationLabel === 'location'
          ? tLocationLabel('locationDescription')
          : tLocationLabel('userDescription', {
              user: words.locationLabelSingular,
              devices: words.zoneLabelPlural,
              device: words.zoneLabelSingular,
            })}
      </p>
      {(level === 'brand-admin' || (isBrandAdmin && !isReady)) && (
        <KitAlert
          // Hidden while loading, but keeps its space, so that the buttons don't move.
          className={isReady ? '' : 'is-awaited'}
          icon={<WarningIcon />}
          message={tLocationLabel(
            'Creating a new location will also create a new zone, which will impact your subscription.',
          )}
        />
      )}
      <div className="location-options-cards">
        <OptionCard
          icon={<ShareIcon size={24} />}
          title={text('Invite a location')}
          description={text('inviteLocationDescription')}
          buttonText={text('Invite')}
          isWaiting={!isReady && wanted?.target === 'invite'}
          onChoose={() => choose('invite')}
        />
        <OptionCard
          icon={<StoreOutlineIcon size={24} />}
          title={text('Create a location')}
          description={text('createLocationDescription')}
          buttonText={text('Create')}
          isWaiting={!isReady && wanted?.target === 'create'}
          onChoose={() => choose('create')}
        />
      </div>
    </div>
  );
}

type OptionCardProps = {
  icon: ReactNode;
  title: string;
  description: string;
  buttonText: string;
  /**
   * True only between a click on this card and the end of loading.
   */
  isWaiting: boolean;
  onChoose: () => void;
};

const OptionCard = ({ icon, title, description, buttonText, isWaiting, onChoose }: OptionCardProps) => (
  <section className="location-option">
    {icon}
    <h2>{title}</h2>
    <p>{description}</p>
    <WhiteButton size="small" title={buttonText} loading={isWaiting} onClick={onChoose} />
  </section>
);
