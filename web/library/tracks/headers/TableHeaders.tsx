/*
 * Defines the column headers of the track tables. Each component takes the same `TableHeaderProps`
 * and adds what is fixed for its column: the layout box, the title and, if the column can be
 * sorted, the sort key. Text titles go through `TextHeader` and icon titles straight to
 * `HeaderCell`, while the index and the empty header are plain boxes without sorting. The props
 * are spread first, so that the fixed values win.
 */
import { useTranslation } from 'react-i18next';
import { ClockIcon } from '../../../kit/icons/mediaIcons';
import { HistoryIcon } from '../../../kit/icons/navigationIcons';
import { columnBox, type ColumnBoxName } from '../columnBox';
import type { SortKey } from '../sorting/sortTracks';
import { HeaderCell } from './HeaderCell';
import type { TableHeaderProps } from './headerTypes';

type TextHeaderProps = TableHeaderProps & {
  box: ColumnBoxName;
  textKey: string;
  ns?: 'playlist' | 'locations';
  sortKey?: SortKey;
  isSortedToo?: boolean;
};

/**
 * `textKey` and `ns` are used up here for the translation; everything else goes on to
 * `HeaderCell`.
 */
function TextHeader({ textKey, ns = 'playlist', ...props }: TextHeaderProps) {
  const { t } = useTranslation(ns);
  return <HeaderCell {...props} title={t(textKey)} />;
}

const TableHeaderIndex = ({ width }: TableHeaderProps) => (
  <div role="columnheader" {...columnBox('index', width)}>
    #
  </div>
);

/** The title is "Name" in tables of played stations, playlists and schedules, and "Title" in tables of tracks. */
function TableHeaderTitle(props: TableHeaderProps) {
  const { columnKey, sortColumn } = props;
  if (columnKey === 'name') {
    // The keys "name" and "title" mean the same column. If the table is sorted by "title", this
    // header still shows the arrow, and a click on it sends "name".
    const isSortedToo = sortColumn === 'title';
    return (
      <TextHeader
        {...props}
        box="title"
        textKey="Name"
        ns="locations"
        sortKey="name"
        isSortedToo={isSortedToo}
      />
    );
  }
  const isSortedToo = columnKey === 'title' && sortColumn === 'name';
  return <TextHeader {...props} box="title" textKey="Title" sortKey="title" isSortedToo={isSortedToo} />;
}

/** In the LIST view the artist is below the title. */
const TableHeaderArtists = (props: TableHeaderProps) =>
  props.isList ? null : <TextHeader {...props} box="artists" textKey="Artist" sortKey="artistName" />;

const TableHeaderBPM = (props: TableHeaderProps) => (
  <TextHeader {...props} box="bpm" textKey="BPM" sortKey="bpm" />
);

const TableHeaderReleaseYear = (props: TableHeaderProps) => (
  <TextHeader {...props} box="releaseYear" textKey="Release Year" sortKey="releaseYear" />
);

/**
 * The clock has no text, so `label` gives the header its name for screen readers.
 */
function TableHeaderTime(props: TableHeaderProps) {
  const { t } = useTranslation('playlist');
  return (
    <HeaderCell
      {...props}
      box="time"
      title={<ClockIcon size={17} />}
      label={t('Duration')}
      sortKey="duration"
    />
  );
}

function TableHeaderPlayedAt(props: TableHeaderProps) {
  const { t } = useTranslation('playlist');
  const { columnKey, sortColumn } = props;
  // A column with the key "date" sorts by "date", any other by "playedAt". A missing key counts as
  // "playedAt", so that a column that can't be resized also shows the arrow when the table is
  // sorted by "date".
  return (
    <HeaderCell
      {...props}
      box="playedAt"
      title={<HistoryIcon size={18} />}
      label={t('Played at')}
      sortKey={columnKey === 'date' ? 'date' : 'playedAt'}
      isSortedToo={(columnKey ?? 'playedAt') === 'playedAt' && sortColumn === 'date'}
    />
  );
}

const TableHeaderType = (props: TableHeaderProps) => (
  <TextHeader {...props} box="type" textKey="Type" ns="locations" sortKey="type" />
);

/**
 * Without a `sortKey` the title is no button, even if the table passes `onSort`.
 */
const TableHeaderGenres = (props: TableHeaderProps) => (
  <TextHeader {...props} box="genres" textKey="Genres" />
);

/**
 * Shares the `tags` box with the styles column, so both get the same layout.
 */
const TableHeaderLanguage = (props: TableHeaderProps) => (
  <TextHeader {...props} box="tags" textKey="Language" />
);

const TableHeaderStyles = (props: TableHeaderProps) => <TextHeader {...props} box="tags" textKey="Styles" />;

/**
 * Clearing `columnKey` removes the edge for resizing. The `added` box keeps its share of the space
 * whatever `width` says, so dragging would have no effect.
 */
const TableHeaderDateAdded = (props: TableHeaderProps) => (
  <TextHeader {...props} columnKey={undefined} box="added" textKey="Date Added" />
);

/** For columns without a title. */
const TableHeaderSpace = ({ width }: TableHeaderProps) => <div {...columnBox('marks', width)} />;

/** For the `headerComponent` of a column. */
export const TableHeaders = {
  Index: TableHeaderIndex,
  Title: TableHeaderTitle,
  Artists: TableHeaderArtists,
  BPM: TableHeaderBPM,
  ReleaseYear: TableHeaderReleaseYear,
  Time: TableHeaderTime,
  PlayedAt: TableHeaderPlayedAt,
  Type: TableHeaderType,
  Genres: TableHeaderGenres,
  Language: TableHeaderLanguage,
  Styles: TableHeaderStyles,
  DateAdded: TableHeaderDateAdded,
  Space: TableHeaderSpace,
};
