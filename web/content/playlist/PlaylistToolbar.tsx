import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useAppSelector } from '../../core/hooks';
import { PlaylistImportButtons } from '../import/PlaylistImportButtons';
import { PlaylistPrimaryControls } from './PlaylistPrimaryControls';
import { PlaylistTrackSearch } from './PlaylistTrackSearch';
import { PlaylistViewFilter } from './PlaylistViewFilter';
import './PlaylistToolbar.css';

type PlaylistToolbarProps = {
  playlist: Playlist | PremadePlaylist;
  premade: boolean;
  searchQuery: string;
  onSearchChange: (text: string) => void;
};

export function PlaylistToolbar({ playlist, premade, searchQuery, onSearchChange }: PlaylistToolbarProps) {
  const hasTracks = useAppSelector(state => state.playlist.tracks.length > 0);
  return (
    <div className="playlist-toolbar">
      <PlaylistPrimaryControls playlist={playlist} premade={premade} />
      {!premade && <PlaylistImportButtons premade={premade} />}
      {hasTracks && (
        <div className="playlist-toolbar-end">
          <PlaylistTrackSearch value={searchQuery} onChange={onSearchChange} />
          <PlaylistViewFilter />
        </div>
      )}
    </div>
  );
}
