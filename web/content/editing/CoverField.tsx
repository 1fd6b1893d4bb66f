import { Button } from 'antd';
import { useCallback, type SyntheticEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import { CameraIcon } from '../../kit/icons/actionIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import './CoverField.css';

/** The new cover, or null for no change. It takes effect when the item is saved. */
export type CoverChange = File | 'removed' | null;

type CoverFieldProps = {
  image: string | undefined;
  /** False for a default cover, which can't be removed. */
  hasCustomCover: boolean;
  /** File types that the service accepts. */
  accept?: string;
  change: CoverChange;
  onChange: (change: CoverChange) => void;
  disabled?: boolean;
};

/** Shows an item's cover as it will be after saving. Brand admins can replace or remove it. */
export function CoverField({
  image,
  hasCustomCover,
  accept = 'image/jpeg,image/png,image/webp',
  change,
  onChange,
  disabled,
}: CoverFieldProps) {
  const { t } = useTranslation('playlist');
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isRemovable = change instanceof File || (hasCustomCover && change !== 'removed');
  return (
    <div className="cover-field">
      <div className="cover-field-picture">
        <LazyImage src={change ? undefined : image} defaultSrc={DEFAULT_COVER_IMAGE} alt="" />
        {change instanceof File && <ChosenPicture file={change} />}
        {isBrandAdmin && (
          <label className="cover-field-choice">
            <CameraIcon size={18} />
            {t('Choose image')}
            <input
              type="file"
              accept={accept}
              disabled={disabled}
              aria-label={t('Choose image')}
              onChange={({ currentTarget }) => {
                const file = currentTarget.files?.[0];
                // Otherwise the same file could not be chosen again.
                currentTarget.value = '';
                if (file) onChange(file);
              }}
            />
          </label>
        )}
      </div>
      {isBrandAdmin && isRemovable && (
        <Button disabled={disabled} onClick={() => onChange(hasCustomCover ? 'removed' : null)}>
          {t('Remove image')}
        </Button>
      )}
    </div>
  );
}

/** Previews the chosen file. If it is no image, the preview is hidden, and the default cover below it shows. */
function ChosenPicture({ file }: { file: File }) {
  const show = useCallback(
    (image: HTMLImageElement) => {
      const address = URL.createObjectURL(file);
      image.src = address;
      image.hidden = false;
      return () => URL.revokeObjectURL(address);
    },
    [file],
  );
  const hide = ({ currentTarget }: SyntheticEvent<HTMLImageElement>) => (currentTarget.hidden = true);
  return <img ref={show} className="cover-field-chosen" alt="" onError={hide} />;
}

type CoverRequests = { upload: (file: File) => Promise<unknown>; remove: () => Promise<unknown> };

export async function saveCover(change: CoverChange, { upload, remove }: CoverRequests): Promise<void> {
  if (change instanceof File) await upload(change);
  else if (change === 'removed') await remove();
}
