import { useCallback, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { isExternalTrack } from '../../core/search/searchRules';
import type { Track } from '../../core/tracks/trackTypes';
import { MediaSection } from '../../kit/media/MediaSection';
import { SongViewCells } from '../../library/tracks/rows/SongViewCells';
import { SongRow } from '../../library/tracks/SongTable';
import { SongsTableRows } from '../../library/tracks/table/SongsTableRows';
import type { RowCells } from '../../library/tracks/table/SongsTableContext';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { searchPath, useSearchText } from '../searchAddress';
import { detectArtistFocus } from './artistFocus';
import { useFittedRowCount } from './fittedRows';

const { TitleWithCover, Licensing, AddToLiked, Time, Actions } = SongViewCells;

const toCells = (fields: RowCells['fields']): RowCells => ({
  fields,
  fieldWidths: fields.map(field => (field === Time ? 64 : undefined)),
});
const CELLS = toCells([TitleWithCover, AddToLiked, Time, Actions]);
/** Only where there is something to say: it takes much room. */
const CELLS_WITH_LICENSING = toCells([TitleWithCover, Licensing, AddToLiked, Time, Actions]);

/** The first tracks, as many as fit the window. */
export function SongsSearchSection() {
  const { t } = useTranslation('search');
  const text = useSearchText();
  const found = useAppSelector(({ search }) => search.songs);
  const list = useRef<HTMLDivElement>(null);
  const count = useFittedRowCount(list);
  const songs = useMemo(() => found.slice(0, count), [found, count]);
  const artist = useMemo(() => detectArtistFocus(text, found), [text, found]);
  const cells = songs.some(isExternalTrack) ? CELLS_WITH_LICENSING : CELLS;
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <SongRow {...selection} {...{ song, index, songs, cells }} hideIndex view="LIST" />
    ),
    [songs, cells],
  );
  return (
    <MediaSection
      title={artist ? t('Featuring {{artist}}', { artist }) : t('Songs')}
      moreUrl={found.length > songs.length ? searchPath(text, 'tracks') : undefined}
    >
      <div ref={list} className="found-songs">
        <SongsTableRows view="LIST" items={songs} renderItem={drawRow} enableMultiSelection />
      </div>
    </MediaSection>
  );
}
