/*
 * Puts the main controls, the import buttons and the search and view switch of a playlist in one
 * bar. The search text belongs to the parent, which filters the rows with it, while the chosen
 * view is kept in the store, where the table reads it too.
 */
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { PlaylistImportButtons } from '../import/PlaylistImportButtons';
import { ViewFilter } from '../mediaPage/ViewFilter';
import { PlaylistPrimaryControls } from './PlaylistPrimaryControls';
import { PlaylistTrackSearch } from './PlaylistTrackSearch';
import './PlaylistToolbar.css';

const VIEWS = ['LIST', 'COMPACT'] as const;

type PlaylistToolbarProps = {
  playlist: Playlist | PremadePlaylist;
  premade: boolean;
  searchQuery: string;
  onSearchChange: (text: string) => void;
};

export function PlaylistToolbar({ playlist, premade, searchQuery, onSearchChange }: PlaylistToolbarProps) {
  const dispatch = useAppDispatch();
  // Inside the selector, `playlist` is the slice of the store and hides the prop of the same name.
  const view = useAppSelector(({ playlist }) => playlist.view);
  // An empty playlist has nothing to search or to show differently, so the end of the bar is left
  // out.
  const hasTracks = useAppSelector(state => state.playlist.tracks.length > 0);
  return (
    <div className="playlist-toolbar">
      <PlaylistPrimaryControls playlist={playlist} premade={premade} />
      {!premade && <PlaylistImportButtons />}
      {hasTracks && (
        <div className="playlist-toolbar-end">
          <PlaylistTrackSearch value={searchQuery} onChange={onSearchChange} />
          <ViewFilter
            views={VIEWS}
            value={view === 'LIST' ? 'LIST' : 'COMPACT'}
            onChange={chosen => dispatch(playlistActions.setView({ view: chosen }))}
          />
        </div>
      )}
    </div>
  );
}
