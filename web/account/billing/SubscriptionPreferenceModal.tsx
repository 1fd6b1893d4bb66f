/*
 * Asks who pays for locations, saves the answer as a user setting and then continues with what the
 * user had started. The store holds both the open flag and the target, so whoever opens the dialog
 * decides where it leads. The choice itself stays local until it is saved. Going back saves
 * nothing and returns to the location options; going on moves to the next step only after the
 * service has accepted the choice.
 */
import { Button, Modal } from 'antd';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { userApi } from '../../core/auth/userApi';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { newLocationPath } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showGeneralError } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import type { SubscriptionLevel } from '../../core/users/billingTypes';
import { notClosableWhile } from '../../kit/dialogs/notClosableWhile';
import { ChoiceCards } from '../../kit/fields/ChoiceCards';
import './SubscriptionPreferenceModal.css';

/**
 * "none" is a level a user can have, but not an answer that can be chosen here.
 */
type Payer = Exclude<SubscriptionLevel, 'none'>;

/** Asks a brand admin who pays, before the first location is invited or created. */
export function SubscriptionPreferenceModal() {
  const { tLocationLabel, locationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const isOpen = useAppSelector(({ ui }) => ui.subscriptionPreferenceModalOpen);
  const target = useAppSelector(({ ui }) => ui.subscriptionPreferenceTarget);
  // Central payment is preselected, so the user can continue without touching the cards.
  const [payer, setPayer] = useState<Payer>('brand-admin');
  const [isSaving, setIsSaving] = useState(false);
  const text = (key: string) => tLocationLabel(key, { ns: 'account' });

  // Closes this dialog before opening the other, so that the two don't lie on top of each other.
  const goBack = () => {
    dispatch(uiActions.closeSubscriptionPreferenceModal());
    dispatch(uiActions.openLocationOptionsModal());
  };
  // Everything after the request depends on its success. If it fails, the dialog stays open with
  // the same choice, and the user can press the button again.
  const goOn = async () => {
    setIsSaving(true);
    try {
      await userApi.updateUserSettings({ subscriptionLevel: payer });
      dispatch(uiActions.closeSubscriptionPreferenceModal());
      // "invite" opens the invitation dialog and "create" goes to the page for a new location.
      // Without either target, the user returns to the location options.
      if (target === 'invite') dispatch(uiActions.openInviteLocationModal());
      else if (target === 'create') void navigate(newLocationPath({ location: locationLabel }));
      else dispatch(uiActions.openLocationOptionsModal());
    } catch (error) {
      logError('Failed to save subscription level preference:', error);
      showGeneralError();
    }
    // Reached after success and failure alike, because the `catch` above doesn't throw again.
    // Without it, the buttons would stay disabled after an error.
    setIsSaving(false);
  };

  return (
    <Modal
      open={isOpen}
      centered
      width={720}
      title={text('subscriptionPreferencesTitle')}
      {...notClosableWhile(isSaving)}
      onCancel={goBack}
      footer={
        <>
          <Button disabled={isSaving} onClick={goBack}>
            {text('Cancel')}
          </Button>
          <Button type="primary" loading={isSaving} onClick={() => void goOn()}>
            {text('subscriptionPreferencesContinue')}
          </Button>
        </>
      }
    >
      <div className="payer-question">
        <p>{text('subscriptionPreferencesDescription')}</p>
        <h3>{text('subscriptionBillingScopeLabel')}</h3>
        <ChoiceCards
          label={text('subscriptionBillingScopeLabel')}
          value={payer}
          disabled={isSaving}
          choices={[
            { value: 'brand-admin', content: <Option text={text('subscriptionBillingScopeBrandAdmin')} /> },
            { value: 'location', content: <Option text={text('subscriptionBillingScopeLocation')} /> },
          ]}
          onChoose={setPayer}
        />
      </div>
    </Modal>
  );
}

/** Splits a text like "Central billing (one invoice)" into a title and an explanation. */
function Option({ text }: { text: string }) {
  // "Central billing (one invoice)" is split into "Central billing " and "one invoice)". Removing
  // the bracket and trimming leave "Central billing" and "one invoice". A text without a bracket
  // gives an empty note, which isn't drawn. Translations therefore have to keep the explanation in
  // round brackets at the end.
  const [title = '', ...notes] = text.split('(');
  const note = notes.join('(').replace(')', '').trim();
  return (
    <span className="payer-option">
      <strong>{title.trim()}</strong>
      {note && <span>{note}</span>}
    </span>
  );
}
