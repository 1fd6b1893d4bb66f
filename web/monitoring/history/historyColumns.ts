/*
 * Column definitions for the two tables of the playback history, one for tracks and one for
 * objects. Both draw on the shared `TRACK_COLUMNS`: the track table takes ten of them, the object
 * table borrows `playedAt` alone.
 */
import { TableHeaders } from '../../library/tracks/headers/TableHeaders';
import type { AnyColumn } from '../../library/tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';

const { title, genres, releaseYear, bpm, language, styles, time, playedAt, liked, actions } = TRACK_COLUMNS;

/**
 * A spread makes a new object, so overrides made here leave the shared definition untouched.
 * Entries without a spread are the shared objects themselves and must not be mutated.
 */
export const PLAYBACK_HISTORY_TRACK_COLUMNS = [
  { ...title, defaultWidth: 280, minWidth: 180 },
  genres,
  { ...releaseYear, defaultHidden: true, collapsePriority: 1 },
  bpm,
  { ...language, collapsePriority: 2 },
  { ...styles, collapsePriority: 3 },
  { ...time, resizable: true, hideBelowWidth: 768, defaultWidth: 90, minWidth: 60 },
  playedAt,
  liked,
  actions,
];

/** `PlaybackHistoryObjectView` renders the cells. */
export const PLAYBACK_HISTORY_OBJECT_COLUMNS: AnyColumn[] = [
  {
    key: 'name',
    label: 'Name',
    headerComponent: TableHeaders.Title,
    alwaysVisible: true,
    resizable: true,
    defaultWidth: 360,
    minWidth: 200,
  },
  {
    key: 'type',
    label: 'order:TYPE',
    headerComponent: TableHeaders.Type,
    toggleable: true,
    resizable: true,
    hideBelowWidth: 768,
    defaultWidth: 160,
    minWidth: 100,
  },
  { ...playedAt, minWidth: 140, cellComponent: undefined },
  { key: 'actions', alwaysVisible: true },
];
