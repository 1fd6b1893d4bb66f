/*
 * Provides the pages of the liked and the banned tracks, which are one component with different
 * collections. It starts the load, holds the sorting and takes a colour from the cover, then hands
 * these down. The tracks are not passed along: the header and the list read them from the store.
 */
import { useRef } from 'react';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { DEFAULT_BACKGROUND_COLOR } from '../../kit/pictures/imageColours';
import { readBackground, useImageColor } from '../../kit/pictures/useImageColor';
import { useSortableColumns } from '../tracks/sorting/useSortableColumns';
import { BANNED_TRACKS, LIKED_TRACKS, type TrackCollection } from './trackCollections';
import { TrackCollectionHeader } from './TrackCollectionHeader';
import { TrackCollectionList } from './TrackCollectionList';
import { useCollectionLoad } from './useCollectionLoad';

export const LikedSongsPage = ({ container }: PageProps) => (
  <TrackCollectionPage collection={LIKED_TRACKS} container={container} />
);

export const BannedSongsPage = ({ container }: PageProps) => (
  <TrackCollectionPage collection={BANNED_TRACKS} container={container} />
);

function TrackCollectionPage({ collection, container }: PageProps & { collection: TrackCollection }) {
  // Null until the section is mounted, so the header can't rely on it during the first render.
  const section = useRef<HTMLElement>(null);
  const color = useImageColor(collection.cover, readBackground)?.color ?? DEFAULT_BACKGROUND_COLOR;
  // The collection must be a constant. An object made anew on each render would start the load
  // again each time, since the effect of the hook depends on it.
  const load = useCollectionLoad(collection);
  const { sortColumn, sortDirection, handleSort } = useSortableColumns();
  return (
    <section ref={section} className="track-collection">
      <TrackCollectionHeader
        collection={collection}
        container={container}
        color={color}
        sectionContainer={section}
      />
      <TrackCollectionList
        collection={collection}
        color={color}
        scrollContainer={container}
        sortColumn={sortColumn}
        sortDirection={sortDirection}
        onSort={handleSort}
        load={load}
      />
    </section>
  );
}
