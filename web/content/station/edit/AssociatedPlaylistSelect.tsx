import { useTranslation } from 'react-i18next';
import { assetUrl } from '../../../core/config';
import { selectLibraryItemName, selectMyPlaylists } from '../../../core/library/librarySelectors';
import { useAppSelector } from '../../../core/store/hooks';
import { Select } from '../../../kit/fields/Select';
import { SearchIcon } from '../../../kit/icons/navigationIcons';
import { EmptyState } from '../../../kit/pageParts/EmptyState';
import { LazyImage } from '../../../kit/pictures/LazyImage';
import './AssociatedPlaylistSelect.css';

type AssociatedPlaylistSelectProps = {
  value?: string | null;
  onChange?: (id: string | undefined) => void;
  id?: string;
  'aria-label': string;
};

/** A playlist of the library whose tracks count when the station chooses its own. */
export function AssociatedPlaylistSelect({ value, ...field }: AssociatedPlaylistSelectProps) {
  const { t } = useTranslation(['station', 'search']);
  const playlists = useAppSelector(selectMyPlaylists);
  // The zone may not be allowed to play the chosen one, which then is not offered.
  const presentName = useAppSelector(state => selectLibraryItemName(state, value));
  const draw = (id: unknown) => {
    const playlist = playlists.find(each => each.id === id);
    if (!playlist) return presentName ?? '-';
    return (
      <span className="playlist-option">
        <LazyImage
          src={playlist.coverImage}
          defaultSrc={assetUrl('images/default-playlist.png')}
          alt=""
          wrapperClassName="playlist-option-cover"
        />
        <span className="playlist-option-name">{playlist.name}</span>
        <span className="playlist-option-size">
          {playlist.tracks?.length ?? 0} {t('Songs')}
        </span>
      </span>
    );
  };
  return (
    <Select
      {...field}
      value={value ?? undefined}
      showSearch
      allowClear
      placeholder={t('Playlist associated with this station')}
      options={playlists.map(({ id, name }) => ({ value: id, label: name }))}
      optionRender={option => draw(option.value)}
      labelRender={({ value: id }) => draw(id)}
      notFoundContent={
        <EmptyState
          icon={<SearchIcon size={24} />}
          title={t('No results found', { defaultValue: 'No results found' })}
          text={t('No playlists match your search')}
        />
      }
    />
  );
}
