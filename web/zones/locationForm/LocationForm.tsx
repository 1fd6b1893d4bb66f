/*
 * Draws the fields of a location beside a map and hands the typed values to `onFinish`; saving and
 * navigating are left to the parent. One Ant Design form instance holds the values, shared by the
 * text fields, the address suggestions and two hidden coordinate fields. A chosen suggestion
 * writes its address and coordinates into that form in one go, and the watched coordinates then
 * update the map. An address typed by hand changes only its own field, so the earlier coordinates
 * stay.
 */
import { Button, Form, Input } from 'antd';
import { AppConfig } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import { useUnsavedWork } from '../../core/pages/unsavedWork';
import { hasEdits } from '../../core/requests/edits';
import { SimpleLocationMap } from '../map/LocationMap';
import { readCoordinates } from '../map/mapView';
import { AddressField } from './AddressField';
import { toAddressValues, type LocationValues } from './locationValues';
import './LocationForm.css';

type LocationFormProps = {
  /**
   * Ant Design reads these only when the form mounts. The parent has to load them first, or give
   * the form a new `key`.
   */
  initialValues?: LocationValues;
  /** Existing locations change these in their own account settings. */
  hideEmailAndPassword?: boolean;
  isLoading: boolean;
  onFinish: (values: LocationValues) => void;
  handleCancel: () => void;
};

export function LocationForm({
  initialValues,
  hideEmailAndPassword = false,
  isLoading,
  onFinish,
  handleCancel,
}: LocationFormProps) {
  const { t, tLocationLabel } = useLabelPreferences();
  const [form] = Form.useForm<LocationValues>();
  // A new location is compared with an empty record. While a save runs nothing counts as unsaved,
  // so the navigation that follows a save isn't taken for lost work.
  useUnsavedWork(() => !isLoading && hasEdits(initialValues ?? {}, form.getFieldsValue()));
  // The reset comes first: it brings the fields back to `initialValues`, so no unsaved work is
  // left when the parent navigates away.
  const cancel = () => {
    form.resetFields();
    handleCancel();
  };
  // `useWatch` and the values passed to `onFinish` cover only fields with a `Form.Item`. That is
  // why both coordinates have hidden ones below: without them, a chosen suggestion would neither
  // update the map nor reach the save.
  const lat = Form.useWatch('location_lat', form);
  const lng = Form.useWatch('location_lng', form);
  // The longitude comes first here, while the map takes the two by name. Without readable
  // coordinates both are undefined.
  const [longitude, latitude] = readCoordinates({ company_address: { lat, lng } }) ?? [];
  // City, code and country pass '' as the class to stay narrow, since only an undefined argument
  // gets the default.
  const text = (name: keyof LocationValues, label: string, className = 'is-wide') => (
    <Form.Item name={name} label={label} className={className}>
      <Input />
    </Form.Item>
  );
  return (
    <Form
      form={form}
      className="location-form"
      layout="vertical"
      noValidate // otherwise the browser shows its own error messages
      requiredMark={false}
      disabled={isLoading}
      initialValues={initialValues}
      onFinish={onFinish}
    >
      <div className="location-form-fields">
        <Form.Item
          name="location_name"
          label={t('Name')}
          className="is-wide"
          rules={[
            {
              required: true,
              whitespace: true,
              message: tLocationLabel('Please enter the location name'),
            },
          ]}
        >
          <Input placeholder={t('Name')} />
        </Form.Item>
        {text('location_description', t('Description'))}
        {!hideEmailAndPassword && (
          <>
            <Form.Item
              name="location_email"
              label={t('Email')}
              className="is-wide"
              validateTrigger="onBlur"
              rules={[
                { required: true, message: tLocationLabel('Please enter the location email') },
                { type: 'email', message: t('Please enter a valid email') },
              ]}
            >
              <Input type="email" autoComplete="off" />
            </Form.Item>
            <PasswordFields />
          </>
        )}
        <Form.Item name="location_address" label={t('Location address')} className="is-wide">
          {AppConfig.ADDRESS_LOOKUP_URL ? (
            <AddressField
              placeholder={`${t('Location address')}*`}
              onFound={address => form.setFieldsValue(toAddressValues(address))}
            />
          ) : (
            <Input />
          )}
        </Form.Item>
        {text('location_city', t('Location city'), '')}
        {text('location_code', t('Location code'), '')}
        {text('location_country', t('Location country'), '')}
        <Form.Item name="location_lat" hidden>
          <Input />
        </Form.Item>
        <Form.Item name="location_lng" hidden>
          <Input />
        </Form.Item>
      </div>
      <div className="location-form-map">
        <SimpleLocationMap lat={latitude} lng={longitude} />
      </div>
      <footer>
        <Button size="large" onClick={cancel}>
          {t('Cancel', { ns: 'account' })}
        </Button>
        <Button type="primary" size="large" htmlType="submit" loading={isLoading}>
          {t('Save', { ns: 'account' })}
        </Button>
      </footer>
    </Form>
  );
}

/**
 * Joins the form of `LocationForm` through Ant Design's context, so both passwords arrive in
 * `onFinish`. The confirmation is only compared here; `toNewLocation` doesn't send it.
 */
function PasswordFields() {
  const { t } = useLabelPreferences();
  return (
    <>
      <Form.Item
        name="location_password"
        label={t('Password')}
        className="is-half"
        rules={[{ required: true, message: t('Please enter the location password') }]}
      >
        <Input.Password autoComplete="new-password" />
      </Form.Item>
      <Form.Item
        name="location_password_confirm"
        label={t('Confirm password')}
        className="is-half"
        dependencies={['location_password']}
        rules={[
          { required: true, message: t('Please confirm the password') },
          ({ getFieldValue }) => ({
            // An empty confirmation passes, because the `required` rule already reports it.
            // `dependencies` repeats the check when the first password changes: after 'abc' twice,
            // changing the first to 'abcd' shows the mismatch.
            async validator(_, confirmed?: string) {
              if (confirmed && confirmed !== getFieldValue('location_password')) {
                throw new Error(t('Passwords do not match'));
              }
            },
          }),
        ]}
      >
        <Input.Password autoComplete="new-password" />
      </Form.Item>
    </>
  );
}
