import { Input } from 'antd';
import type { TFunction } from 'i18next';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { withColon } from '../../texts/formats';

/** The share panel while its locations load. */
export const ShareLocationsSkeleton = ({ t }: { t: TFunction<'playlist'> }) => (
  <>
    <p className="share-label">{withColon(t('Select locations to share with'))}</p>
    <Input disabled prefix={<SearchIcon size={16} />} placeholder={t('Search locations...')} />
    <div className="share-summary is-waiting">
      <Skeleton width={100} height={18} />
      <span>{t('Select All')}</span>
      <span>{t('Deselect All')}</span>
    </div>
    <div className="share-locations">
      <div className="share-location">
        <Skeleton width={16} height={16} radius={4} />
        <Skeleton width={24} height={24} radius="50%" />
        <span className="name-lines">
          <Skeleton width="40%" height={14} style={{ minWidth: 100 }} />
          <Skeleton width="60%" height={12} style={{ minWidth: 150 }} />
        </span>
      </div>
    </div>
  </>
);
