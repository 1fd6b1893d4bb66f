/*
 * Draws the top of the page for one fixed track list. The collection brings its texts as keys,
 * which are translated here, and names the store slice that the length is read from, so the header
 * follows the list when it changes. The refs and the colour are passed on to the shared page
 * header.
 */
import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import type { PageHeaderRefs } from '../../kit/pageParts/pageProps';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { lighten } from '../../kit/pictures/colour';
import { MediaPageHeader } from '../../media/MediaPageHeader';
import { formatSongs } from '../../texts/formats';
import type { TrackCollection } from './trackCollections';
import './TrackCollectionHeader.css';

type TrackCollectionHeaderProps = PageHeaderRefs & {
  collection: TrackCollection;
  /** The background colour of the page. */
  color: string;
};

export function TrackCollectionHeader({
  collection: { slice, cover, coverText, heading, sentence },
  container,
  color,
  sectionContainer,
}: TrackCollectionHeaderProps) {
  const { t } = useTranslation('playlist');
  // The slice name picks the part of the state, so one selector serves both lists. A total of 0
  // leaves out the bullet and the length.
  const total = useAppSelector(state => state[slice].total);
  // Undefined without a signed-in user, which leaves out the owner link.
  const companyName = useAppSelector(({ auth }) => auth.user?.company_name);
  return (
    <MediaPageHeader
      className="track-collection-header"
      color={color}
      barColor={lighten(color, -10)}
      container={container}
      sectionContainer={sectionContainer}
      bar={<strong aria-hidden>{t(heading)}</strong>}
      cover={<LazyImage src={cover} alt={t(coverText)} wrapperClassName="media-page-cover" />}
    >
      <span>{t('Playlist')}</span>
      <h1>{t(heading)}</h1>
      <p>{t(sentence)}</p>
      <span className="track-collection-owner">
        {companyName && <Link to={ROUTES.HOME}>{companyName}</Link>} {total > 0 && `• ${formatSongs(total)}`}
      </span>
    </MediaPageHeader>
  );
}
