import { Form, Input } from 'antd';
import { useTranslation } from 'react-i18next';
import type { User } from '../../core/auth/authTypes';
import { InfoTip } from '../../kit/base/hints/InfoTip';
import { SettingsSection } from '../../kit/base/pageParts/SettingsSection';
import { mayNameBrand } from './detailsValues';
import { TimezoneSelect } from './TimezoneSelect';

const LONGEST_BRAND_NAME = 100;

export function CompanyDetails({ user }: { user: User }) {
  const { t } = useTranslation('account');
  const isNamed = mayNameBrand(user);
  const tooLong = t('Brand name cannot exceed 100 characters');
  return (
    <SettingsSection title={t('Company Details')} subtitle={t('CompanyDetailsSubtitle')}>
      <div className="settings-box is-padded details-fields">
        <Form.Item
          name="company_name"
          label={<ExplainedLabel text={t('Company name')} help={t('CompanyNameTooltip')} />}
        >
          <Input placeholder={t('Add your company name')} />
        </Form.Item>
        {(isNamed || user.brandName) && (
          <Form.Item
            name="brandName"
            label={<ExplainedLabel text={t('Brand name')} help={t('BrandNameTooltip')} />}
            rules={isNamed ? [{ max: LONGEST_BRAND_NAME, message: tooLong }] : []}
          >
            <Input
              placeholder={t('Add your brand name')}
              maxLength={LONGEST_BRAND_NAME}
              disabled={isNamed ? undefined : true}
            />
          </Form.Item>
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
        <Form.Item
          htmlFor="account-timezone"
          label={<ExplainedLabel text={t('Timezone')} help={t('TimezoneHelp')} />}
        >
          <TimezoneSelect id="account-timezone" />
        </Form.Item>
      </div>
    </SettingsSection>
  );
}

const ExplainedLabel = ({ text, help }: { text: string; help: string }) => (
  <span className="details-label">
    {text}
    <InfoTip text={help} size={14} />
  </span>
);
