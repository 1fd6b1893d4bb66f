/*
 * Draws the recommendation rows for stations or playlists, each with a title and a link that fit
 * its source. The rows, their order and their loading state come from `useRecommendedPremadeRows`;
 * the code here turns them into texts and routes. A row may not have a source yet, and then gets a
 * skeleton title and no link.
 */
import { useTranslation } from 'react-i18next';
import { pathTo, ROUTES } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { selectMayHandle, type PremadeKind } from '../premades';
import { useRecommendedPremadeRows, type RecommendationSource } from './recommendations';

type RecommendedPremadesProps = { kind: PremadeKind };

/**
 * The permission check is kept apart from `Rows`, because the hook in there starts requests as
 * soon as it is mounted.
 */
export function RecommendedPremades({ kind }: RecommendedPremadesProps) {
  return useAppSelector(state => selectMayHandle(state, kind)) && <Rows kind={kind} />;
}

const ROUTE_OF = { business: ROUTES.BUSINESS_TYPE, genres: ROUTES.GENRE, moods: ROUTES.MOOD } as const;
const TEXTS_OF = { business: 'businessType', genres: 'genres', moods: 'moods' } as const;

function Rows({ kind }: RecommendedPremadesProps) {
  const { t } = useTranslation(['home', 'search', 'businessType', 'genres', 'moods']);
  const rows = useRecommendedPremadeRows(kind);
  const toTitle = ({ category, name: key }: RecommendationSource) => {
    const name = t(key, { ns: TEXTS_OF[category] });
    return kind === 'stations' ? t('Stations made for', { name }) : t('Playlists made for', { name });
  };
  return rows.map(({ key, source, items, loading }, at) => {
    // A placeholder has no source to ask, so its position decides: the first row is taken as the
    // business row, the later ones as rows for genres or moods.
    const isForBusiness = source ? source.category === 'business' : at === 0;
    return (
      <ExpandableItemList
        key={key}
        horizontalScroll
        disableHideTitle
        className={kind === 'stations' ? 'has-captions' : undefined}
        titleEyebrow={t(isForBusiness ? 'Recommended for you' : 'Because you like', { ns: 'search' })}
        title={source ? toTitle(source) : <Skeleton width={140} height={16} />}
        moreUrl={source && pathTo(ROUTE_OF[source.category], source.id)}
        items={items}
        displaySkeletons={loading}
      />
    );
  });
}
