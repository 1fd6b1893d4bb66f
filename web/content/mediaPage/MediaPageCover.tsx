/*
 * Renders an item's cover either as a plain picture or as a button that opens the editor,
 * depending on `onEdit`. Both forms share the same picture and overlay children, so a change to
 * these shows up in both.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { CameraIcon } from '../../kit/icons/actionIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import './MediaPageCover.css';

type MediaPageCoverProps = {
  image: string;
  name: string;
  /** Opens the item's editor. Undefined: the cover is no button. */
  onEdit?: () => void;
  /**
   * False keeps the button, but names it after editing the details and drops the camera hint.
   * Without `onEdit` it has no effect.
   */
  canChoose?: boolean;
  /** Rendered over the picture. */
  children?: ReactNode;
};

/** The cover in the header of an item's page. */
export function MediaPageCover({ image, name, onEdit, canChoose = true, children }: MediaPageCoverProps) {
  const { t } = useTranslation('playlist');
  const picture = <LazyImage src={image} defaultSrc={DEFAULT_COVER_IMAGE} alt={name} />;
  if (!onEdit) {
    return (
      <span className="media-page-cover has-parts">
        {picture}
        {children}
      </span>
    );
  }
  // The label replaces the button's content as its accessible name, including the picture's alt
  // text.
  return (
    <button
      type="button"
      className="media-page-cover has-parts"
      aria-label={canChoose ? t('Choose image') : t('Edit details')}
      onClick={onEdit}
    >
      {picture}
      {children}
      {canChoose && (
        <span className="media-page-cover-hint">
          <CameraIcon size={50} />
          {t('Choose image')}
        </span>
      )}
    </button>
  );
}
