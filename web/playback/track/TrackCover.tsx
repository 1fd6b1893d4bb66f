import i18next from 'i18next';
import type { ReactNode } from 'react';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { LazyImage } from '../../kit/pictures/LazyImage';
import './TrackCover.css';

type TrackCoverProps = {
  src: string;
  alt?: string;
  className: string;
  /** The cover belongs to the current track. */
  isCurrent?: boolean;
  loading?: 'eager' | 'lazy';
  /** A button of the class "track-cover-button", which is shown over the cover on hover. */
  children?: ReactNode;
};

export const TrackCover = ({
  src,
  alt = i18next.t('Station Cover', { ns: 'playingBar' }),
  className,
  isCurrent = false,
  loading,
  children,
}: TrackCoverProps) => (
  <div className={`track-cover ${isCurrent ? 'live-cover' : ''} ${className}`}>
    <LazyImage src={src} defaultSrc={DEFAULT_COVER_IMAGE} alt={alt} loading={loading} />
    {children}
  </div>
);
