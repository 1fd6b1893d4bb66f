/*
 * Renders one library row with two playlists that are built on the spot, for liked and for banned
 * songs. Both pass through the library search, and the row disappears when the search keeps
 * neither.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { buildBannedPlaylist, buildLikedPlaylist } from '../../core/library/libraryRules';
import { useAppSelector } from '../../core/store/hooks';
import { getItemDescription } from '../../media/mediaItem';
import { LibraryRow, useLibrarySearch } from '../rows/LibraryRow';
import { formatSongs } from '../../texts/formats';

/** The liked and the banned tracks. */
export function YourTracks() {
  const { t } = useTranslation(['playlist', 'home']);
  const likedCount = useAppSelector(({ likedSongs }) => likedSongs.total);
  const bannedCount = useAppSelector(({ bannedSongs }) => bannedSongs.total);
  const search = useLibrarySearch(true);
  const items = useMemo(() => {
    // The playlists get empty track lists, so their song counts come from the store. `description`
    // follows the spread, so it wins over one set by the builder.
    return search([
      { ...buildLikedPlaylist(t('Liked Songs'), []), description: formatSongs(likedCount) },
      { ...buildBannedPlaylist(t('Banned Songs'), []), description: formatSongs(bannedCount) },
    ]);
  }, [t, search, likedCount, bannedCount]);
  return (
    items.length > 0 && (
      <LibraryRow
        title={t('TRACKS', { ns: 'home' })}
        items={items}
        getDescription={getItemDescription}
        isCounted={false}
      />
    )
  );
}
