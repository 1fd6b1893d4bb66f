/** By what tables of tracks, and of media that were played, can be sorted. */
export type SortKey =
  | 'title'
  | 'artistName'
  | 'bpm'
  | 'duration'
  | 'releaseYear'
  | 'playedAt'
  | 'date'
  | 'name'
  | 'type';
