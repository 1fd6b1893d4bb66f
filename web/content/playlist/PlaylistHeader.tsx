/*
 * Renders the top of a playlist page: cover, name, kind, creator, size, description and tags, plus
 * a compact bar with the play button. It handles the user's own kind of playlist and the pre-made
 * kind, which differ in their creator, visibility and editing. The number of tracks and the play
 * time come from `PlaylistSize`, which reads the tracks from the store itself. Editing leads from
 * the cover or the name to the edit dialog, after a permission check.
 */
import { useDeferredValue } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { editPlaylistModalActions } from '../../core/modals/editPlaylistModalSlice';
import type { Playlist, PlaylistVisibility, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { Tooltip } from '../../kit/hints/Tooltip';
import { GlobeIcon, LockIcon } from '../../kit/icons/signIcons';
import type { PageHeaderRefs } from '../../kit/pageParts/pageProps';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { MediaPageHeader } from '../../media/MediaPageHeader';
import { visibilityTexts } from '../../media/visibilityTexts';
import { ItemZones } from '../mediaPage/ItemZones';
import { MediaPageCover } from '../mediaPage/MediaPageCover';
import { MediaPageName } from '../mediaPage/MediaPageName';
import { PageMoreButton } from '../mediaPage/PageMoreButton';
import { formatSongs } from '../../texts/formats';
import { formatPlayTime, measurePlaylist } from './playlistFacts';
import { PlaylistPlayButton } from './PlaylistPrimaryControls';
import { PlaylistTags } from './PlaylistTags';
import './PlaylistHeader.css';

type PlaylistHeaderProps = PageHeaderRefs & {
  playlist: Playlist | PremadePlaylist;
  /** The tracks are still loading. */
  isLoading: boolean;
  /**
   * Not used here by name: it travels in `sticky` to `MediaPageHeader`, together with the refs.
   */
  color: string;
  canEdit: boolean;
  premade: boolean;
};

export function PlaylistHeader({ playlist, isLoading, canEdit, premade, ...sticky }: PlaylistHeaderProps) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Deferred, so that the rows render first: the first use of `Intl.NumberFormat` takes half a frame.
  const isSizeWaiting = useDeferredValue(isLoading);
  // Tells the two types of the union apart. The fields `createdBy` and `visibility` are read after
  // this check alone. It is separate from `premade`: the zones also appear for a playlist that is
  // neither of its own kind nor `premade`.
  const isOwnKind = playlist.type === 'PLAYLIST';
  const name = playlist.name.trim();
  const { description } = playlist;
  // If the creator is blank after trimming, the bullet before it is left out too.
  const creator = isOwnKind ? playlist.createdBy.trim() : 'Orvalia';

  // Checks the kind again, because the name below gets this function on `canEdit` alone, while the
  // cover already tests `isOwnKind`.
  const edit = () =>
    isOwnKind &&
    requirePermission('playlist:edit', () => dispatch(editPlaylistModalActions.setPlaylist({ playlist })));

  // Prefers the local image, then the large one, then the plain one. A brand admin gets `onEdit`
  // even without `canEdit`, but `canChoose` needs both.
  const cover = (
    <MediaPageCover
      image={playlist.localCoverImage || playlist.coverImageLarge || playlist.coverImage}
      name={name}
      onEdit={isOwnKind && (canEdit || isBrandAdmin) ? edit : undefined}
      canChoose={canEdit && isBrandAdmin}
    />
  );

  // The bar repeats the name for the eye and hides it from screen readers, which find it in
  // `MediaPageName`.
  return (
    <MediaPageHeader
      {...sticky}
      cover={cover}
      bar={
        <>
          <PlaylistPlayButton playlist={playlist} premade={premade} size={20} />
          <strong aria-hidden>{name}</strong>
          <PageMoreButton item={playlist} />
        </>
      }
    >
      <div className="media-page-kind">
        <span>
          {t('Playlist')} {creator && `• ${creator}`}
        </span>
        {isOwnKind && isBrandAdmin && <HeaderVisibilityChip visibility={playlist.visibility} />}
        {!isOffline && (isOwnKind || !premade) && <ItemZones type="playlist" item={playlist} />}
      </div>
      <MediaPageName name={name} onEdit={canEdit ? edit : undefined} />
      {isSizeWaiting ? (
        <Skeleton width={160} height={14} className="playlist-size-skeleton" />
      ) : (
        <PlaylistSize playlist={playlist} />
      )}
      {description && <p>{description}</p>}
      <PlaylistTags {...playlist.metrics} />
    </MediaPageHeader>
  );
}

function PlaylistSize({ playlist }: Pick<PlaylistHeaderProps, 'playlist'>) {
  // Read here and not in the header, so that a change of the tracks alone doesn't render the whole
  // header again.
  const tracks = useAppSelector(state => state.playlist.tracks);
  const { count, duration } = measurePlaylist(playlist, tracks);
  // An empty playlist shows no line at all, rather than a count and a time of zero.
  if (count === 0) return null;
  return (
    <div>
      {formatSongs(count)} • {formatPlayTime(duration)}
    </div>
  );
}

function HeaderVisibilityChip({ visibility }: { visibility: PlaylistVisibility }) {
  const { t } = useTranslation('playlist');
  // Any visibility other than 'shared' gets the lock.
  const Icon = visibility === 'shared' ? GlobeIcon : LockIcon;
  const { name, note } = visibilityTexts(visibility);
  return (
    <Tooltip title={t(note)} placement="top">
      <span className="header-zone-chip">
        <Icon size={13} />
        {t(name)}
      </span>
    </Tooltip>
  );
}
