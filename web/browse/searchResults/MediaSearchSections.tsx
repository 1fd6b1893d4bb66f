/*
 * Shows the stations and playlists of a search, either as scrolling rows in the overview or in
 * full on a page of their own. The two exported sections supply only texts and a description
 * function; the shared component reads the store and chooses between found and related items.
 * Related items have their own lists and loading flags in the search state and replace the found
 * ones only when the selector asks for it.
 */
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/store/hooks';
import { getCreatorName, type MediaItem } from '../../media/mediaItem';
import { MediaItemList } from '../../media/MediaItemList';
import type { PremadeKind } from '../premades';
import { useOpenFoundCard } from '../foundItems';
import { searchPath, useSearchText } from '../searchAddress';
import { selectIsRelatedWanted } from './useSearchRelated';

/** `showAll` is for the section's own page, which needs no title because the active filter chip names it. */
type SectionProps = { showAll?: boolean };

/** Maximum number of stations in the overview of all results. */
const MAX_STATIONS = 10;
/** With more results, the title links to the section's own page. */
const MAX_WITHOUT_LINK = 5;

/**
 * Lives outside the component, so the list gets the same function on every render.
 */
const getNoDescription = () => '';
const getStationDescription = (item: MediaItem) => (item.type === 'TRACK' ? '' : item.description);

export function StationsSearchSection({ showAll }: SectionProps) {
  const { t } = useTranslation(['artist', 'search']);
  return (
    <FoundMedia
      kind="stations"
      showAll={showAll}
      title={t('Stations')}
      relatedTitle={t('Stations for this vibe', { ns: 'search' })}
      getDescription={showAll ? getStationDescription : getNoDescription}
    />
  );
}

export function PlaylistsSearchSection({ showAll }: SectionProps) {
  const { t } = useTranslation('search');
  const getDescription = useCallback(
    (item: MediaItem) => {
      if (item.type === 'TRACK') return '';
      // A `PLAYLIST` names its owner's company, other kinds their creator. If the name is missing,
      // the line stays blank instead of showing a bare "By".
      const owner = item.type === 'PLAYLIST' ? item.owner?.company_name : getCreatorName(item);
      return owner ? `${t('By')} ${owner}` : '';
    },
    [t],
  );
  return (
    <FoundMedia
      kind="playlists"
      showAll={showAll}
      title={t('Playlists')}
      relatedTitle={t('Playlists for this vibe')}
      getDescription={getDescription}
    />
  );
}

type FoundMediaProps = SectionProps & {
  kind: PremadeKind;
  title: string;
  relatedTitle: string;
  getDescription: (item: MediaItem) => string;
};

/** The stations or playlists that the search found. If there are none, others in the genres of the found tracks. */
function FoundMedia({ kind, showAll = false, title, relatedTitle, getDescription }: FoundMediaProps) {
  const text = useSearchText();
  const found = useAppSelector(({ search }) => search[kind]);
  const isRelated = useAppSelector(state => selectIsRelatedWanted(state, kind));
  const { related, isWaiting } = useRelated(kind);
  const open = useOpenFoundCard();
  const items = isRelated ? related : found;
  // While related items are loading, the empty section stays so that its skeletons can show.
  if (items.length === 0 && !(isRelated && isWaiting)) return null;

  // The related title stays even on the section's own page, because the chip doesn't say that
  // these items are substitutes.
  const foundTitle = showAll ? undefined : title;
  // `undefined` means no limit. Of 14 found stations the overview shows 10, but 14 playlists all
  // stay. The link below depends on the uncut `found`, so 6 stations already get one although all
  // 6 are visible.
  const max = kind === 'stations' && !showAll && !isRelated ? MAX_STATIONS : undefined;
  return (
    <MediaItemList
      disableHideTitle
      horizontalScroll={!showAll}
      multipleRows={showAll}
      title={isRelated ? relatedTitle : foundTitle}
      items={items.slice(0, max)}
      displaySkeletons={isRelated && isWaiting}
      moreUrl={!showAll && !isRelated && found.length > MAX_WITHOUT_LINK ? searchPath(text, kind) : undefined}
      getDescription={getDescription}
      onItemClick={open}
    />
  );
}

function useRelated(kind: PremadeKind) {
  const stations = useAppSelector(({ search }) => search.relatedStations);
  const playlists = useAppSelector(({ search }) => search.relatedPlaylists);
  const isWaiting = useAppSelector(({ search }) =>
    kind === 'stations' ? search.relatedStationsLoading : search.relatedPlaylistsLoading,
  );
  // Both lists are read whatever the kind is, because hooks can't be skipped; `kind` only picks
  // the one to return.
  return { related: kind === 'stations' ? stations : playlists, isWaiting };
}
