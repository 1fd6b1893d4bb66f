/*
 * Checks a chosen picture, shows it from a local object URL, sends it to the service and asks for
 * the user record again. The local picture covers the stored one until the record brings a
 * different address or the upload fails. Errors end as toasts, so callers need not handle them.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { refreshUser } from '../../core/auth/refreshUser';
import { userApi } from '../../core/auth/userApi';
import { getErrorStatus, getErrorText } from '../../core/service/apiError';
import { useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { withColon } from '../../texts/formats';
import { findPictureFault } from './pictureRules';

/** Uploads a new picture of the user. `picture` is the new one as soon as the upload starts. */
export function usePictureUpload() {
  const { t } = useTranslation(['account', 'errors']);
  const stored = useAppSelector(state => selectUser(state)?.profilePicture);
  // `inPlaceOf` is the stored address at the time of the choice. If "old.png" was stored then and
  // the store now has "new.png", the two differ and the local picture is dropped.
  const [chosen, setChosen] = useState<{ url: string; inPlaceOf: string | undefined } | null>(null);
  const [isUploading, setIsUploading] = useState(false);
  useEffect(() => {
    // An object URL keeps its file in memory until it is revoked. The cleanup runs when another
    // picture replaces this one, when it is dropped, and on unmount.
    if (chosen) return () => URL.revokeObjectURL(chosen.url);
    return undefined;
  }, [chosen]);
  // The refreshed record has the new picture.
  if (chosen && chosen.inPlaceOf !== stored) setChosen(null);

  const explain = (error: unknown) => {
    // A reason from the service goes before the status: a 413 response that has a text shows that
    // text, and only one without it gets the message about the size.
    const reason = getErrorText(error);
    if (reason === 'Unsupported file type') return t('Unsupported file type from API', { ns: 'errors' });
    if (reason) return `${withColon(t('error'))} ${reason}`;
    return getErrorStatus(error) === 413
      ? t('File too large from API', { ns: 'errors' })
      : t('Profile image update error');
  };

  const upload = async (file: File | undefined) => {
    if (!file) return;
    const fault = findPictureFault(file);
    if (fault) {
      showErrorToast(t(fault, { ns: 'errors' }));
      return;
    }
    setChosen({ url: URL.createObjectURL(file), inPlaceOf: stored });
    setIsUploading(true);
    try {
      await userApi.updateUserProfileImage(file);
      showSuccessToast(t('Profile image updated successfully'));
      // Not awaited, so the button is free again before the new record arrives. Meanwhile `chosen`
      // still supplies the picture.
      void refreshUser();
    } catch (error) {
      setChosen(null);
      showErrorToast(explain(error));
    }
    // Reached after success and after failure, since the `catch` above does not throw again.
    setIsUploading(false);
  };
  return { picture: chosen?.url ?? stored, isUploading, upload };
}
