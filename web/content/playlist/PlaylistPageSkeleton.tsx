/*
 * Stands in for a playlist page while nothing about the playlist is known yet. The page version
 * puts placeholders for the cover and the facts into the real media header and adds the tracks
 * version below. That one can also be used alone, under a real header, when the name and cover are
 * known but the tracks are still loading.
 */
import { Skeleton } from '../../kit/waiting/Skeleton';
import { MediaPageHeader } from '../../media/MediaPageHeader';
import { DEFAULT_PLAYLIST_COLOR, pageStyle } from './playlistColor';
import './PlaylistPageSkeleton.css';

/**
 * `PlaylistTracksSkeleton` is a const declared further down. That works because it is only read
 * when this component renders, after the whole module has been evaluated.
 */
export const PlaylistPageSkeleton = () => (
  <section aria-busy style={pageStyle(DEFAULT_PLAYLIST_COLOR)}>
    <MediaPageHeader
      color={DEFAULT_PLAYLIST_COLOR}
      bar={null}
      cover={<Skeleton className="media-page-cover" />}
    >
      <div className="playlist-facts-skeleton">
        <Skeleton width={180} height={14} />
        <Skeleton width={320} height={40} />
        <Skeleton width={240} height={14} />
      </div>
    </MediaPageHeader>
    <PlaylistTracksSkeleton />
  </section>
);

/** Placeholder for the toolbar and the rows. */
export const PlaylistTracksSkeleton = () => (
  <div aria-busy className="playlist-tracks">
    <div className="playlist-toolbar">
      <Skeleton width={65} height={65} radius="50%" />
      {Array.from({ length: 4 }, (_, at) => (
        <Skeleton key={at} width={32} height={32} radius="50%" />
      ))}
      <div className="import-buttons">
        <Skeleton width={110} height={32} radius={16} />
        <Skeleton width={110} height={32} radius={16} />
      </div>
      <div className="playlist-toolbar-end mobile-hidden">
        <Skeleton width={160} height={32} radius={16} />
        <Skeleton width={90} height={32} radius={16} />
      </div>
    </div>
    {Array.from({ length: 10 }, (_, at) => (
      <Skeleton key={at} width="100%" height={48} radius={8} className="playlist-row-skeleton" />
    ))}
  </div>
);
