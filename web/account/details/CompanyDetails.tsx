/*
 * Draws the company part of the account form: name, brand name, address and time zone. The
 * `Form.Item` fields take their values from a surrounding form by their `name`, and that form
 * saves them. `TimezoneSelect` has no `Form.Item`, so it stays out of the form's values and saves
 * by itself. Whether the user may name the brand decides if the brand field is shown, locked or
 * validated.
 */
import { Form, Input } from 'antd';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { User } from '../../core/auth/authTypes';
import { description } from '../../kit/hints/description';
import { InfoTip } from '../../kit/hints/InfoTip';
import { Tooltip } from '../../kit/hints/Tooltip';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { mayNameBrand } from './detailsValues';
import { TimezoneSelect } from './TimezoneSelect';

/**
 * The message in `tooLong` repeats this number in its text key, so the two have to change
 * together.
 */
const MAX_BRAND_NAME_LENGTH = 100;

export function CompanyDetails({ user }: { user: User }) {
  const { t } = useTranslation('account');
  // Someone who may not name the brand sees the field only if a name exists, and then locked. The
  // length rule is dropped in that case, because a stored name of 101 characters would otherwise
  // fail validation in a field that the user can't correct.
  const isNamed = mayNameBrand(user);
  const lockReason = isNamed ? undefined : t('Only your brand administrator can change it');
  const tooLong = t('Brand name cannot exceed 100 characters');
  return (
    <SettingsSection title={t('Company Details')} subtitle={t('CompanyDetailsSubtitle')}>
      <div className="settings-box is-padded settings-fields">
        <ExplainedField id="company_name" label={t('Company name')} help={t('CompanyNameTooltip')}>
          <Form.Item name="company_name">
            <Input placeholder={t('Add your company name')} />
          </Form.Item>
        </ExplainedField>
        {(isNamed || user.brandName) && (
          <ExplainedField id="brandName" label={t('Brand name')} help={t('BrandNameTooltip')}>
            <Tooltip title={lockReason}>
              <Form.Item
                name="brandName"
                rules={isNamed ? [{ max: MAX_BRAND_NAME_LENGTH, message: tooLong }] : []}
              >
                <Input
                  placeholder={t('Add your brand name')}
                  maxLength={MAX_BRAND_NAME_LENGTH}
                  disabled={isNamed ? undefined : true}
                  {...description(lockReason)}
                />
              </Form.Item>
            </Tooltip>
          </ExplainedField>
        )}
        <Form.Item name={['company_address', 'street_house']} label={t('Street and house number')}>
          <Input placeholder={t('Add your street and house number')} />
        </Form.Item>
        <Form.Item name={['company_address', 'zip_city']} label={t('Zip code')}>
          <Input placeholder={t('Add your zip code')} />
        </Form.Item>
        <Form.Item name={['company_address', 'country']} label={t('Country')}>
          <Input placeholder={t('Add your country')} />
        </Form.Item>
        <ExplainedField id="timezone" label={t('Timezone')} help={t('TimezoneHelp')}>
          <TimezoneSelect id="timezone" />
        </ExplainedField>
      </div>
    </SettingsSection>
  );
}

/**
 * `id` has to equal the id of the control in `children`, or a click on the label no longer reaches
 * it. The time zone gets the same string twice for this reason.
 */
type ExplainedFieldProps = { id: string; label: string; help: string; children: ReactNode };

/** The help icon is outside of the label. Otherwise its text would be part of the field's accessible name. */
const ExplainedField = ({ id, label, help, children }: ExplainedFieldProps) => (
  <div>
    <div className="details-label">
      <label htmlFor={id}>{label}</label>
      <InfoTip text={help} size={14} />
    </div>
    {children}
  </div>
);
