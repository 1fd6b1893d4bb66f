/*
 * Shows the business type of a company and its specialty, for users with the role `location-admin`
 * as plain text and for others as a picker. The choice belongs to the parent: a click on a card or
 * a chip passes a complete new choice to `onChange`, and the result comes back through the props.
 * Nothing is saved here. The specialties depend on the chosen type, so they appear below the cards
 * once there is one.
 */
import type { CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { findBusinessType } from '../../core/enums/enumRules';
import { useAppSelector } from '../../core/store/hooks';
import { useBusinessTypes } from '../../browse/businessTypes';
import { ListLoadError } from '../../browse/ListLoadError';
import { Chip } from '../../kit/chips/Chip';
import { ChipsSkeleton } from '../../kit/chips/ChipsSkeleton';
import { ChoiceCards } from '../../kit/fields/ChoiceCards';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import type { BusinessChoice } from './detailsValues';
import { Picture } from '../../kit/pictures/Picture';
import { useSpecialties } from './useSpecialties';
import './BusinessTypeSection.css';

type BusinessTypeSectionProps = {
  choice: BusinessChoice;
  /**
   * Gets type and specialty together, because a new type makes the old specialty meaningless.
   */
  onChange: (choice: BusinessChoice) => void;
  disabled: boolean;
};

export function BusinessTypeSection(props: BusinessTypeSectionProps) {
  const { t } = useTranslation('account');
  const isReadOnly = useAppSelector(state => selectUser(state)?.role === 'location-admin');
  return (
    <SettingsSection
      title={t('Business Type')}
      subtitle={t(isReadOnly ? 'BusinessTypeReadOnlySubtitle' : 'BusinessTypeSubtitle')}
    >
      {isReadOnly ? <AssignedType {...props.choice} /> : <TypePicker {...props} />}
    </SettingsSection>
  );
}

/**
 * The read-only view. It shows what is stored even if the lists can't name it: an unknown type
 * appears under its stored name without a picture, and a specialty that is null or not in the list
 * as "Other".
 */
function AssignedType({ type, specialty }: BusinessChoice) {
  const { t } = useTranslation(['account', 'businessType']);
  const { businessTypes } = useBusinessTypes();
  const { specialties } = useSpecialties(type);
  const known = findBusinessType(businessTypes, type);
  const name = specialties.find(({ key }) => key === specialty)?.name;
  // Comes after the hooks, which React needs in the same order in each render, with or without a
  // type.
  if (!type) return <div className="settings-box settings-row">{t('NoBusinessTypeAssigned')}</div>;
  return (
    <div className="settings-box settings-row business-type">
      {known && <Picture className="business-type-picture" src={known.image} />}
      <span className="business-type-name">{t(known?.name ?? type, { ns: 'businessType' })}</span>
      {name ? <Chip text={name} active disabled /> : <span>{t('Other')}</span>}
    </div>
  );
}

/**
 * Offers the types as cards. The selected one is looked up in the loaded list, so a type that
 * isn't found there leaves all cards unselected. A click on another card drops the specialty:
 * "bar" with "wine" becomes "hotel" with null.
 */
function TypePicker({ choice, onChange, disabled }: BusinessTypeSectionProps) {
  const { t } = useTranslation(['account', 'businessType']);
  const { businessTypes } = useBusinessTypes();
  return (
    <>
      <ListLoadError list="businessTypes" />
      <ChoiceCards
        label={t('Business Type')}
        value={findBusinessType(businessTypes, choice.type)?.name}
        disabled={disabled}
        choices={businessTypes.map(({ name, image }) => ({
          value: name,
          content: (
            <span className="business-type">
              <Picture className="business-type-picture" src={image} loading="lazy" />
              <span className="business-type-name">{t(name, { ns: 'businessType' })}</span>
            </span>
          ),
        }))}
        onChoose={type => onChange({ type, specialty: null })}
      />
      {choice.type && <SpecialtyPicker choice={choice} onChange={onChange} disabled={disabled} />}
    </>
  );
}

/** The first chips appear one after another. All chips from this index on appear together. */
const MAX_DELAYED = 12;

/**
 * Offers the specialties of the chosen type as chips. While they load, placeholders stand in for
 * them, so that "Other" isn't offered before the real choices.
 */
function SpecialtyPicker({ choice, onChange, disabled }: BusinessTypeSectionProps) {
  const { t } = useTranslation('account');
  const { type, specialty } = choice;
  const { specialties, isLoading } = useSpecialties(type);
  // "Other" stands for no specialty. Its key is null like the empty choice, so it is active when
  // nothing else is chosen. A click on an active chip also leads back to null, so "Other" itself
  // can't be switched off. For the delay, the position is capped: the chips at index 12 and 15
  // both get 12.
  const chips = [...specialties, { key: null, name: t('Other') }];
  return (
    <div className="settings-box is-padded specialty">
      <div>
        <h3>{t('SubBusinessType')}</h3>
        <p>{t('SubBusinessTypeSubtitle')}</p>
      </div>
      <div className="specialty-chips" role="group" aria-label={t('SubBusinessType')}>
        {isLoading ? (
          <ChipsSkeleton count={6} />
        ) : (
          chips.map(({ key, name }, index) => (
            <span key={key} style={{ '--place': Math.min(index, MAX_DELAYED) } as CSSProperties}>
              <Chip
                text={name}
                active={key === specialty}
                ariaPressed={key === specialty}
                onClick={
                  disabled ? undefined : () => onChange({ type, specialty: key === specialty ? null : key })
                }
              />
            </span>
          ))
        )}
      </div>
    </div>
  );
}
