/*
 * Offers the user's playlists and stations in two groups sorted by name, with a cover for each
 * entry. The lists come from the store, and the music of `slot` is added if its group lacks it.
 * The selection itself is kept by the parent: `value` and `onChange` go straight on to `Select`,
 * and the chosen option is only looked up for its cover and description.
 */
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../../../core/config';
import {
  selectLibraryItemById,
  selectMyPlaylists,
  selectMyStations,
} from '../../../core/library/librarySelectors';
import type { PendingTimeSlot, TimeSlot } from '../../../core/schedules/scheduleTypes';
import { useAppSelector } from '../../../core/store/hooks';
import { Select } from '../../../kit/fields/Select';
import { TreeSelectEmpty } from '../../../kit/fields/TreeSelectEmpty';
import { description } from '../../../kit/hints/description';
import { LazyImage } from '../../../kit/pictures/LazyImage';
import { sortByName } from '../sortByName';

type Offered = { id: string; name: string; coverImage: string };

/**
 * `id`, `value` and `onChange` are optional, because `Form.Item` injects them into its child.
 */
type MusicSourceSelectProps = {
  slot: TimeSlot | PendingTimeSlot;
  id?: string;
  value?: string;
  onChange?: (id: string | undefined) => void;
};

/** Selects a playlist or station from the user's library. */
export function MusicSourceSelect({ slot, ...field }: MusicSourceSelectProps) {
  const { t } = useTranslation(['schedule', 'home', 'errors', 'search', 'titles']);
  const playlists = useAppSelector(selectMyPlaylists);
  const stations = useAppSelector(selectMyStations);
  // A slot without a station counts as a playlist. If it has no music yet, `playedId` is undefined
  // and no option is added.
  const playedType = slot.station ? 'station' : 'playlist';
  const playedId = slot[playedType];
  const played = useAppSelector(state => selectLibraryItemById(state, playedId));
  // The slot's music is added to the options, because it may be shared, deleted, or not allowed in the current zone.
  const { name = t(playedType, { ns: 'titles' }), coverImage = '' } = played ?? {};
  // Music that isn't in the store gets the general title of its type as its name, so the field
  // needn't show a bare id.
  const present = playedId ? [{ id: playedId, name, coverImage }] : [];
  // The slot's music joins only the group of its own type, and only if it isn't there yet, so no
  // option appears twice.
  const group = (label: string, items: Offered[], type: typeof playedType) => ({
    label,
    options: sortByName(
      type === playedType && !items.some(({ id }) => id === playedId) ? [...items, ...present] : items,
    ).map(({ id, name, coverImage }) => ({ value: id, label: name, coverImage })),
  });
  const groups = [
    group(t('PLAYLISTS', { ns: 'home' }), playlists, 'playlist'),
    group(t('STATIONS', { ns: 'home' }), stations, 'station'),
  ];
  // Looked up by the field's current value and not by the slot, so the cover follows the selection
  // and disappears when it is cleared.
  const chosen = groups.flatMap(({ options }) => options).find(({ value }) => value === field.value);
  const drawCover = (image: string) => (
    <LazyImage src={image} defaultSrc={DEFAULT_COVER_IMAGE} alt="" wrapperClassName="slot-music-cover" />
  );
  return (
    <Select
      {...field}
      // Screen readers don't announce the selected label, because it is beside the `input` element.
      {...description(chosen?.label)}
      prefix={chosen && drawCover(chosen.coverImage)}
      placeholder={t('Please select a music source')}
      allowClear
      showSearch
      options={groups}
      optionRender={({ label, data }) => (
        <span className="slot-music">
          {drawCover(data.coverImage)}
          <span>{label}</span>
        </span>
      )}
      listItemHeight={40}
      classNames={{ popup: { root: 'slot-music-list' } }}
      notFoundContent={
        <TreeSelectEmpty
          title={t('No results found', { ns: 'errors' })}
          description={t('No results where found for your search', { ns: 'search' })}
        />
      }
    />
  );
}
