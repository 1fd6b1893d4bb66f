/*
 * Shows the part below a playlist's tracks where more can be found: a header with a search field,
 * and the list of recommendations. The section waits for an idle moment before it renders. The
 * search term lives in the store: the header's input shows it and dispatches `searchTracks` on
 * each change, and the heading and the status line are chosen from it and the results.
 */
import { Input } from 'antd';
import { memo, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useHasPermission } from '../../core/auth/permissions';
import { searchTracks } from '../../core/playlists/playlistOperations';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { KitDivider } from '../../kit/pageParts/KitDivider';
import { PlaylistRecommendationsList } from './PlaylistRecommendationsList';
import { useRecommendations } from './recommendations';
import './PlaylistAddTracksSection.css';

/** Recommended tracks and a track search. Renders when the browser is idle: the playlist's tracks come first. */
export const PlaylistAddTracksSection = memo(function PlaylistAddTracksSection() {
  const [isReady, setIsReady] = useState(false);
  // What `scheduleWhenIdle` returns becomes the cleanup of the effect.
  useEffect(() => scheduleWhenIdle(() => setIsReady(true), 300, 50), []);
  // Selects a boolean instead of the list, so adding a track to a playlist that already has some
  // doesn't render the section again.
  const hasTracks = useAppSelector(state => state.playlist.tracks.length > 0);
  const canSearch = useHasPermission('track:search');
  // Has to come after the hooks, which must run in each render.
  if (!isReady) return null;
  return (
    <>
      {hasTracks && <KitDivider />}
      <section className="playlist-additions">
        {canSearch && <PlaylistAddTracksHeader />}
        <PlaylistRecommendationsList />
      </section>
    </>
  );
});

function PlaylistAddTracksHeader() {
  const { t } = useTranslation(['playlist', 'navbar', 'search']);
  const dispatch = useAppDispatch();
  const searchTerm = useAppSelector(state => state.playlist.searchTerm);
  const hasRecommendations = useRecommendations().length > 0;
  // False while results are loading, so that "No results" doesn't flash up between two searches.
  const hasFoundNothing = useAppSelector(
    ({ playlist }) => !playlist.loadingSearchResults && playlist.searchResults.length === 0,
  );
  // A missing playlist or a missing track list counts as not filled.
  const isFilled = useAppSelector(({ playlist }) => Boolean(playlist.playlist?.tracks?.length));

  const describe = () => {
    // The failed search has to be checked first, because the next condition holds for it too. For
    // "jazz" without a hit, this text wins over "Search results for".
    if (searchTerm && hasFoundNothing)
      return t('No results where found for "{{searchTerm}}"', { ns: 'search', searchTerm });
    if (searchTerm) return t('Search results for "{{searchTerm}}"', { ns: 'search', searchTerm });
    // Without a search term, the line explains what the recommendations are based on.
    return t(isFilled ? "Based on what's in this playlist" : 'Based on your listening');
  };
  // Serves as the field's placeholder and accessible name, and as the heading during a search or
  // when there are no recommendations.
  const label = t('Search', { ns: 'navbar' });
  return (
    <header className="playlist-additions-header">
      <div>
        <h2>{!searchTerm && hasRecommendations ? t('Recommended') : label}</h2>
        <p role="status">{describe()}</p>
      </div>
      <Input
        allowClear
        prefix={<SearchIcon size={18} />}
        placeholder={label}
        aria-label={label}
        value={searchTerm}
        // Spaces alone are no search term.
        onChange={event => void dispatch(searchTracks(event.target.value.trimStart()))}
      />
    </header>
  );
}
