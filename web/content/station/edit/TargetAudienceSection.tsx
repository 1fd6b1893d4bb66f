/*
 * Renders the gender, lifestyle and age group fields of the station form. It holds no values
 * itself: each `Form.Item` hands the value and the change handler to its `ChipGroup`, so the
 * section has to be inside an antd `Form`. Gender and age group must be chosen, while the rule for
 * lifestyles depends on what was saved.
 */
import { Form } from 'antd';
import { useTranslation } from 'react-i18next';
import { AGE_GROUP_OPTIONS } from '../../../core/stations/targetGroup';
import { LIFESTYLE_OPTIONS } from '../../../core/config';
import { ChipGroup } from './ChipGroup';
import { FieldHeader } from './FieldHeader';
import { TARGET_GENDERS, type StationForm } from './stationForm';

/** `stored` are the saved values: if there is no lifestyle among them, the form doesn't require one. */
export function TargetAudienceSection({ stored }: { stored: StationForm }) {
  // The texts of this section, its error messages included, come from the `station` namespace.
  const { t } = useTranslation('station');
  // The item names have to match the keys of `StationForm`, since `toStationFields` gathers
  // `gender`, `styles` and `ageGroup` into the target group. With `type: 'array'`, a required list
  // that is empty counts as missing. A station stored with `styles: []` can therefore be saved
  // without a lifestyle, but one stored with `['trendy']` can't lose its last one.
  return (
    <div className="target-audience">
      <FieldHeader label={t('Gender')} subtitle={t('GENDER_FORM_SUBTITLE')} help={t('GENDER_FORM_TOOLTIP')}>
        <Form.Item name="gender" rules={[{ required: true, message: t('Please select a gender') }]}>
          <ChipGroup
            aria-label={t('Gender')}
            options={TARGET_GENDERS.map(value => ({ value, label: t(value) }))}
          />
        </Form.Item>
      </FieldHeader>
      <FieldHeader
        label={t('Lifestyle')}
        subtitle={t('LIFESTYLE_FORM_SUBTITLE')}
        help={t('LIFESTYLE_FORM_TOOLTIP')}
      >
        <Form.Item
          name="styles"
          rules={[
            { required: stored.styles.length > 0, type: 'array', message: t('Select at least a lifestyle') },
          ]}
        >
          <ChipGroup
            multiple
            aria-label={t('Lifestyle')}
            options={LIFESTYLE_OPTIONS.map(({ id, label, subLabel }) => ({
              value: id,
              label: t(label),
              tooltip: t(subLabel),
            }))}
          />
        </Form.Item>
      </FieldHeader>
      <FieldHeader label={t('Age group')} subtitle={t('AGE_FORM_SUBTITLE')} help={t('AGE_FORM_TOOLTIP')}>
        <Form.Item
          name="ageGroup"
          rules={[{ required: true, type: 'array', message: t('Select at least an age group') }]}
        >
          <ChipGroup multiple aria-label={t('Age group')} options={AGE_GROUP_OPTIONS} />
        </Form.Item>
      </FieldHeader>
    </div>
  );
}
