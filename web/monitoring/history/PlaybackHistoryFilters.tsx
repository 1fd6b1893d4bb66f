/*
 * Draws the heading and the filters above the history list. The location and the zone belong to
 * the page, which receives changes through callbacks, whereas the dates and the search are read
 * from and written to the playbackHistory slice. The filters depend on each other: the zone select
 * needs a location or a zone, and the dates need a zone.
 */
import { Input } from 'antd';
import { useMemo } from 'react';
import { playbackHistoryActions } from '../../core/history/playbackHistorySlice';
import { useLabelPreferences } from '../../core/labels';
import { selectLocationsInitialLoading } from '../../core/locations/locationsSelectors';
import { dateLib } from '../../core/schedules/dateLib';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isEqual } from '../../core/store/reuseEqual';
import { DateRange } from '../../kit/fields/DateRange';
import { Select } from '../../kit/fields/Select';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { getDayPattern } from '../../texts/formats';
import { DATE_PRESETS, isInFuture, toWholeDays } from './datePresets';
import { HISTORY_SEARCH_ID, selectZoneOptions, type HistoryMode } from './historyPlace';

type PlaybackHistoryFiltersProps = {
  mode?: HistoryMode;
  selectedLocationId?: string;
  selectedZoneId?: string;
  /**
   * Gets undefined if the select is cleared.
   */
  onLocationChange: (id: string | undefined) => void;
  onZoneChange: (id: string | undefined) => void;
};

export function PlaybackHistoryFilters({
  mode = 'tracks',
  selectedLocationId,
  selectedZoneId,
  onLocationChange,
  onZoneChange,
}: PlaybackHistoryFiltersProps) {
  const { t, tLabel, tLocationLabel } = useLabelPreferences();
  const isWaiting = useAppSelector(selectLocationsInitialLoading);
  // The map builds a new array on each run, so isEqual is needed to avoid a render after every
  // store change. With fewer than two locations the select is disabled.
  const locations = useAppSelector(
    state => state.locations.locations.map(({ id, location_name }) => ({ value: id, label: location_name })),
    isEqual,
  );
  // Either selection is enough to build options, because a zone can be selected without a
  // location, as with "?zoneId=van". With neither, the list is empty and its select is disabled.
  const zones = useAppSelector(
    state =>
      selectedLocationId || selectedZoneId
        ? selectZoneOptions(state, selectedLocationId).map(({ id, name }) => ({ value: id, label: name }))
        : [],
    isEqual,
  );
  const locationText = tLocationLabel('Select a location');
  const zoneText = tLabel('Select a zone');
  return (
    <>
      <h2 className="history-heading">{t(mode === 'tracks' ? 'Tracks played' : 'Objects played')}</h2>
      <div className="history-filters">
        <Select
          size="large"
          allowClear
          showSearch
          placeholder={locationText}
          aria-label={locationText}
          disabled={isWaiting || locations.length < 2}
          value={selectedLocationId}
          options={locations}
          onChange={(id: string | undefined) => onLocationChange(id)}
        />
        <Select
          size="large"
          allowClear
          showSearch
          placeholder={zoneText}
          aria-label={zoneText}
          disabled={isWaiting || (!selectedLocationId && !selectedZoneId)}
          value={selectedZoneId}
          options={zones}
          onChange={(id: string | undefined) => onZoneChange(id)}
        />
        <HistoryDates disabled={isWaiting || !selectedZoneId} />
        <HistorySearch mode={mode} />
      </div>
    </>
  );
}

function HistoryDates({ disabled }: { disabled: boolean }) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const [from, to] = useAppSelector(state => state.playbackHistory.dates);
  // The value is a function, so the range is computed from the time at which it is called, not
  // from the time of this memo. A page left open past midnight therefore still gets the right
  // "Today".
  const presets = useMemo(
    () => DATE_PRESETS.map(({ textKey, range }) => ({ label: t(textKey), value: () => range(dateLib()) })),
    [t],
  );
  // If the pattern is DD-MM-YYYY, the looser format below becomes D-M-YYYY, and "1-3-2025" is read
  // as 1 March.
  const day = getDayPattern('DD-MM-YYYY');
  return (
    <DateRange
      size="large"
      allowClear={false}
      // The second format accepts typed dates without leading zeros.
      format={[day, day.replace('DD', 'D').replace('MM', 'M')]}
      placeholder={[t('Start date', { ns: 'forms' }), t('End date', { ns: 'forms' })]}
      disabled={disabled}
      disabledDate={isInFuture}
      presets={presets}
      value={[dateLib(from), dateLib(to)]}
      onChange={range => {
        // A range lacking either end is ignored, so the store keeps its previous dates. A complete
        // one is widened to whole days: 5 March 15:00 to 12 March 15:00 is stored as the start of
        // 5 March to the end of 12 March.
        if (range?.[0] && range[1])
          dispatch(playbackHistoryActions.setDates(toWholeDays([range[0], range[1]])));
      }}
    />
  );
}

/** A component of its own, so that typing doesn't re-render the selects. */
function HistorySearch({ mode }: { mode: HistoryMode }) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // The field holds no text of its own. Each keystroke goes to the store, from which the lists
  // filter, and clearing the search there also empties the field. HistoryState finds the field by
  // its id to focus it afterwards.
  const search = useAppSelector(state => state.playbackHistory.search);
  const text = t(mode === 'tracks' ? 'searchTracksPlaybackHistory' : 'searchObjectsPlaybackHistory');
  return (
    <Input
      id={HISTORY_SEARCH_ID}
      size="large"
      allowClear
      prefix={<SearchIcon size={16} />}
      placeholder={text}
      aria-label={text}
      value={search}
      onChange={event => dispatch(playbackHistoryActions.setSearch(event.target.value))}
    />
  );
}
