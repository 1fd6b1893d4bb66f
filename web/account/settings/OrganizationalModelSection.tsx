/*
 * Lets the user pick one of the organizational models from cards, which "Done" folds into a single
 * button with the chosen one. A choice first changes the label preferences in the store, which
 * renames things everywhere at once, and then goes to a saver that sends it after a delay. If the
 * service refuses the last choice, the names go back to those it accepted. The model is always
 * read from the user record, so there is no second copy to keep in step for display.
 */
import { useState } from 'react';
import { patchUser } from '../../core/auth/authActions';
import { selectIsBrandAdmin, selectUser, selectUserId } from '../../core/auth/authSelectors';
import { userApi } from '../../core/auth/userApi';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { ChoiceCards } from '../../kit/fields/ChoiceCards';
import { DeviceSpeakerIcon } from '../../kit/icons/playerIcons';
import { StoreOutlineIcon } from '../../kit/icons/navigationIcons';
import { ClientsIcon } from '../../kit/icons/packageIcons';
import { ChevronRightIcon } from '../../kit/icons/signIcons';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { makeModelSaver } from './modelSaver';
import {
  findOrganizationalModel,
  ORG_MODEL_LABELS,
  ORG_MODELS,
  type OrganizationalModel,
} from './organizationalModels';
import { useDebouncedSave } from './useDebouncedSave';
import './OrganizationalModelSection.css';

/**
 * Needs an entry for each model, because `ModelCard` draws the icon without checking that there is
 * one.
 */
const ICONS = {
  'locations-zones': StoreOutlineIcon,
  'teams-users': ClientsIcon,
  'users-devices': DeviceSpeakerIcon,
};

/** Lets the user choose what locations and zones are called in the whole application. */
export function OrganizationalModelSection() {
  const { t } = useLabelPreferences();
  const hasSeveral = useAppSelector(selectIsBrandAdmin);
  const { model, choose } = useOrganizationalModel();
  const [isOpen, setIsOpen] = useState(true);
  // Stays true after the first close. Without it the cards would take the focus as soon as the
  // settings page opens, instead of only when the user comes back from the folded button.
  const [wasClosed, setWasClosed] = useState(false);
  const close = () => {
    setIsOpen(false);
    setWasClosed(true);
  };
  const text = (key: string) => t(key, { ns: 'account' });
  return (
    <SettingsSection
      title={text('OrganizationalModel')}
      subtitle={text(hasSeveral ? 'OrganizationalModelSubtitle' : 'OrganizationalModelSubtitleOne')}
      help={text(hasSeveral ? 'OrganizationalModelHelp' : 'OrganizationalModelHelpOne')}
      collapsible={false}
    >
      {isOpen ? (
        <div ref={wasClosed ? focusChosen : undefined}>
          <ChoiceCards
            className="model-cards"
            label={text('OrganizationalModel')}
            value={model}
            choices={ORG_MODELS.map(({ id }) => ({
              value: id,
              content: <ModelCard id={id} hasSeveral={hasSeveral} isWhole />,
            }))}
            onChoose={choose}
          />
          <div className="model-done">
            <BaseButton size="small" title={text('Done')} onClick={close} />
          </div>
        </div>
      ) : (
        <button
          type="button"
          className="settings-box model-chosen"
          aria-label={text('OrganizationalModel')}
          autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the cards that had the focus are gone
          onClick={() => setIsOpen(true)}
        >
          <ModelCard id={model} hasSeveral={hasSeveral} />
        </button>
      )}
    </SettingsSection>
  );
}

/**
 * Used as a ref callback, so it runs when the cards are attached. It has to stay outside the
 * component: a function made in each render would be a new ref each time, and React would call it
 * again and move the focus.
 */
const focusChosen = (cards: HTMLElement | null) =>
  cards?.querySelector<HTMLElement>('[aria-checked=true]')?.focus();

/** Shows the new names at once and saves them after a delay. */
function useOrganizationalModel() {
  const dispatch = useAppDispatch();
  // Derived from the words in the user record, so `showNames` changes it immediately, with no
  // answer from the service.
  const model = useAppSelector(state => findOrganizationalModel(selectUser(state)?.labelPreferences));
  const userId = useAppSelector(selectUserId);
  const showNames = (next: OrganizationalModel) =>
    dispatch(patchUser({ labelPreferences: ORG_MODEL_LABELS[next] }));
  // The initializer runs once, so one saver serves the component as long as it is mounted. The
  // model of the first render counts as the one that the service has, and `userId` is the user of
  // that render.
  const [saver] = useState(() =>
    makeModelSaver(model, {
      send: next => userApi.updateUserSettings({ labelPreferences: ORG_MODEL_LABELS[next] }),
      onRefused(accepted, error) {
        logError('Failed to update organizational model:', error);
        // The answer may arrive after someone else has signed in. That user must neither see the
        // error nor get the names of the former one.
        if (!dispatch(isStillSignedIn(userId))) return;
        showGeneralError();
        showNames(accepted);
      },
    }),
  );
  // Carries no value, because the saver already knows the latest choice when the timer ends.
  const saveLater = useDebouncedSave<void>(() => void saver.save());
  const choose = (next: OrganizationalModel) => {
    showNames(next);
    // The saver is told at once and not after the delay, so a request that is already running is
    // followed by this choice. Two clicks within the delay, first "teams-users" and then
    // "users-devices", lead to one request with "users-devices".
    saver.choose(next);
    saveLater();
  };
  return { model, choose };
}

/**
 * A thunk, because it must read the store at the time of the call. A value from the render would
 * still be the old user.
 */
const isStillSignedIn =
  (userId: string | null): AppThunk<boolean> =>
  (_, getState) =>
    selectUserId(getState()) === userId;

type ModelCardProps = { id: OrganizationalModel; hasSeveral: boolean; isWhole?: boolean };

function ModelCard({ id, hasSeveral, isWhole = false }: ModelCardProps) {
  const { t } = useLabelPreferences();
  const row = ORG_MODELS.find(each => each.id === id);
  if (!row) return null;
  // Brand admins get the plural texts, such as "Locations" over "Zones", and others get "Location"
  // over "Zones". The lower level is the same for both.
  const { title, description, parent } = hasSeveral ? row.many : row.one;
  const Icon = ICONS[id];
  return (
    <span className="model-card">
      <span className="model-card-title">
        <Icon size={20} />
        {t(title, { ns: 'account' })}
      </span>
      {isWhole && <span className="model-card-text">{t(description, { ns: 'account' })}</span>}
      <span className="model-card-levels">
        <span>{t(parent)}</span>
        <ChevronRightIcon size={14} />
        <span>{t(row.child)}</span>
      </span>
    </span>
  );
}
