/*
 * Draws the picture of the signed-in user and, unless uploading is disabled, wraps it in a button
 * that opens a hidden file input. The chosen file goes to the upload hook, which checks it, sends
 * it and hands back the picture to show. The component itself keeps no state, only a reference to
 * the input.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { EditIcon } from '../../kit/icons/actionIcons';
import { UserIcon } from '../../kit/icons/navigationIcons';
import { Picture } from '../../kit/pictures/Picture';
import { PICTURE_TYPES } from './pictureRules';
import { usePictureUpload } from './usePictureUpload';
import './ProfileAvatar.css';

type ProfileAvatarProps = { size?: 'default' | 'small'; disableImageUpload?: boolean };

/** The user's picture. A click lets the user upload another one, unless `disableImageUpload` is set. */
export function ProfileAvatar({ size = 'default', disableImageUpload = false }: ProfileAvatarProps) {
  // All hooks run before the early return below, because React needs the same hooks in the same
  // order on each render.
  const { t } = useTranslation('playlist');
  // The visible button passes its click on to the hidden input through this reference.
  const chooser = useRef<HTMLInputElement>(null);
  const { picture, isUploading, upload } = usePictureUpload();
  const content = <Picture src={picture} standIn={<UserIcon size={size === 'small' ? 16 : 30} />} />;
  if (disableImageUpload) return <span className={`profile-avatar is-${size}`}>{content}</span>;
  return (
    <>
      <button
        type="button"
        className={`profile-avatar is-${size}`}
        aria-busy={isUploading}
        onClick={() => !isUploading && chooser.current?.click()}
      >
        {content}
        <span className="profile-avatar-choose">
          <EditIcon size={18} />
          {t('Choose image')}
        </span>
        {isUploading && <span className="profile-avatar-wait">...</span>}
      </button>
      <input
        ref={chooser}
        type="file"
        accept={PICTURE_TYPES.join()}
        hidden
        onChange={event => {
          // The list is empty if nothing was chosen, and `upload` then gets `undefined` and does
          // nothing.
          void upload(event.target.files?.[0]);
          // Otherwise selecting the same file again would fire no `change` event.
          event.target.value = '';
        }}
      />
    </>
  );
}
