/*
 * Draws the heading for the import dialogs: a large logo, a small logo beside the service name,
 * then the caller's title and subtitle. The source picks the logo, the name and the import-source
 * class together, so they can't disagree. Other import components use the icon chooser on its own.
 */
import type { ReactNode } from 'react';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { DeezerIcon, SpotifyIcon } from '../../kit/icons/brandIcons';
import type { IconProps } from '../../kit/icons/Icon';
import './importSources.css';
import './ImportHeader.css';

/**
 * Indexed directly by the source, so each import source needs an entry here.
 */
const IMPORT_SOURCE_LABELS = { spotify: 'Spotify', deezer: 'Deezer' };

/**
 * Any source but Deezer gets the Spotify icon, the same fallback as in readImportSource.
 */
export const SourceIcon = ({ source, ...icon }: IconProps & { source: ImportSource }) =>
  source === 'deezer' ? <DeezerIcon {...icon} /> : <SpotifyIcon {...icon} />;

type ImportHeaderProps = { source: ImportSource; title: ReactNode; subtitle: ReactNode };

export const ImportHeader = ({ source, title, subtitle }: ImportHeaderProps) => (
  <div className={`import-header import-source-${source}`}>
    <span className="import-header-logo">
      <SourceIcon source={source} size={28} />
    </span>
    <span className="import-header-source">
      <SourceIcon source={source} size={12} />
      {IMPORT_SOURCE_LABELS[source]}
    </span>
    <span className="import-header-title">{title}</span>
    <span className="import-header-subtitle">{subtitle}</span>
  </div>
);
