import { SongViewClickeableCover, SongViewCover, SongViewPlayableCover } from './coverCells';
import { SongViewGenres, SongViewLanguage, SongViewLicensing, SongViewStyles } from './chipCells';
import { SongViewActions, SongViewAddToLiked } from './controlCells';
import {
  SongViewAddedAt,
  SongViewArtists,
  SongViewBPM,
  SongViewPlayedAt,
  SongViewReleaseYear,
  SongViewSpace,
  SongViewTime,
} from './textCells';
import { SongViewTitle, SongViewTitleWithCover, SongViewTitleWithPlayableCover } from './titleCells';

/** Components for the `cellComponent` of a column in a track table. */
export const SongViewCells = {
  Title: SongViewTitle,
  ClickeableCover: SongViewClickeableCover,
  Cover: SongViewCover,
  PlayableCover: SongViewPlayableCover,
  TitleWithCover: SongViewTitleWithCover,
  TitleWithPlayableCover: SongViewTitleWithPlayableCover,
  Artists: SongViewArtists,
  Licensing: SongViewLicensing,
  AddedAt: SongViewAddedAt,
  Genres: SongViewGenres,
  PlayedAt: SongViewPlayedAt,
  ReleaseYear: SongViewReleaseYear,
  BPM: SongViewBPM,
  Language: SongViewLanguage,
  Styles: SongViewStyles,
  AddToLiked: SongViewAddToLiked,
  Actions: SongViewActions,
  Time: SongViewTime,
  Space: SongViewSpace,
};
