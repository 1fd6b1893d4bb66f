/*
 * Lets the user pick a time zone and saves it without a form. The choice is written to the user in
 * the store first, so the field shows it at once, and is then sent to the service. If that fails,
 * the earlier value is put back.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { patchUser } from '../../core/auth/authActions';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { userApi } from '../../core/auth/userApi';
import { logError } from '../../core/log';
import { listTimezones } from '../../core/schedules/timezones';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import { Select } from '../../kit/fields/Select';

/**
 * Built once when the module loads, so the options keep their identity between renders.
 */
const TIMEZONE_OPTIONS = listTimezones().map(name => ({ value: name, label: name }));

/** Saves a change at once, because schedules play in this time zone. */
export function TimezoneSelect({ id }: { id: string }) {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const timezone = useAppSelector(state => selectUser(state)?.timezone ?? null);
  const [isSaving, setIsSaving] = useState(false);

  const change = async (chosen: string | null) => {
    // Picking the current zone again, or clearing an empty field, sends no request.
    if (chosen === timezone) return;
    setIsSaving(true);
    await dispatch(saveTimezone(chosen, timezone));
    setIsSaving(false);
  };
  return (
    <Select<string>
      id={id}
      value={timezone ?? undefined}
      options={TIMEZONE_OPTIONS}
      placeholder={t('Add your timezone')}
      showSearch
      allowClear
      loading={isSaving}
      disabled={isSaving}
      onChange={chosen => void change(chosen ?? null)}
    />
  );
}

const saveTimezone =
  (timezone: string | null, before: string | null): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Remembered before the request, because another user may be signed in by the time it fails.
    const userId = selectUserId(getState());
    dispatch(patchUser({ timezone }));
    try {
      await userApi.updateUserSettings({ timezone });
    } catch (error) {
      logError('Failed to save the time zone:', error);
      // Without this check, the old zone of the first user would be written into the record of the
      // next one.
      if (selectUserId(getState()) !== userId) return;
      dispatch(patchUser({ timezone: before }));
      showGeneralError();
    }
  };
