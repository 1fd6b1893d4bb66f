/*
 * Lets the user search and pick one of their playlists, each shown with its cover and number of
 * tracks. The list comes from the store, while the value and its changes belong to the surrounding
 * form. The name of the selected playlist is looked up separately from the options, so that it can
 * be shown even if the playlist is not among them.
 */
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
  /**
   * The value, `onChange` and `id` are optional here because antd's `Form.Item` passes them to its
   * child.
   */
  value?: string | null;
  onChange?: (id: string | undefined) => void;
  id?: string;
  'aria-label': string;
};

/** Selects a playlist whose tracks the service takes into account when it chooses those of the station. */
export function AssociatedPlaylistSelect({ value, ...field }: AssociatedPlaylistSelectProps) {
  const { t } = useTranslation(['station', 'search']);
  const playlists = useAppSelector(selectMyPlaylists);
  // The selected playlist is missing in `playlists` if the current zone may not play it.
  const presentName = useAppSelector(state => selectLibraryItemName(state, value));
  // Needed only for the cover in front of the name. If the playlist isn't in the list, there is no
  // cover, and the label is `presentName` or, failing that, a dash.
  const chosen = playlists.find(({ id }) => id === value);
  const drawCover = (image: string) => (
    <LazyImage
      src={image}
      defaultSrc={assetUrl('images/default-playlist.png')}
      alt=""
      wrapperClassName="playlist-option-cover"
    />
  );
  // A null value is passed on as undefined, which stands for no selection.
  return (
    <Select
      {...field}
      value={value ?? undefined}
      showSearch
      allowClear
      placeholder={t('Playlist associated with this station')}
      prefix={chosen && drawCover(chosen.coverImage)}
      options={playlists.map(({ id, name, coverImage, tracks }) => ({
        value: id,
        label: name,
        coverImage,
        size: tracks.length,
      }))}
      optionRender={({ label, data }) => (
        <span className="playlist-option">
          {drawCover(data.coverImage)}
          <span className="playlist-option-name">{label}</span>
          <span className="playlist-option-size">
            {data.size} {t('Songs')}
          </span>
        </span>
      )}
      labelRender={() => presentName ?? '-'}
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
