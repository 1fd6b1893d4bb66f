import { memo, useCallback, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { isExternalTrack } from '../../core/search/searchRules';
import type { Track } from '../../core/tracks/trackTypes';
import { MediaSection } from '../../kit/media/MediaSection';
import { SongView } from '../../library/tracks/rows/SongView';
import { SongViewCells } from '../../library/tracks/rows/SongViewCells';
import { SongsTableRows } from '../../library/tracks/table/SongsTableRows';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { searchPath, useSearchText } from '../searchAddress';
import { detectArtistFocus } from './artistFocus';
import { useFittedRowCount } from './fittedRows';

const { TitleWithCover, Licensing, AddToLiked, Time, Actions } = SongViewCells;
const CELLS = [TitleWithCover, AddToLiked, Time, Actions];
/** Only where there is something to say: it takes much room. */
const CELLS_WITH_LICENSING = [TitleWithCover, Licensing, AddToLiked, Time, Actions];

const WIDTHS = new Map(
  [CELLS, CELLS_WITH_LICENSING].map(cells => [cells, cells.map(cell => (cell === Time ? 64 : undefined))]),
);

/** The first tracks, as many as fit the window. */
export function SongsSearchSection() {
  const { t } = useTranslation('search');
  const text = useSearchText();
  const found = useAppSelector(({ search }) => search.songs);
  const list = useRef<HTMLDivElement>(null);
  const count = useFittedRowCount(list);
  const songs = useMemo(() => found.slice(0, count), [found, count]);
  const artist = useMemo(() => detectArtistFocus(text, found), [text, found]);
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <FoundSongRow {...selection} song={song} index={index} songs={songs} />
    ),
    [songs],
  );
  return (
    <MediaSection
      title={artist ? t('Featuring {{artist}}', { artist }) : t('Songs')}
      moreUrl={found.length > songs.length ? searchPath(text, 'tracks') : undefined}
    >
      <div ref={list} className="found-songs is-preview">
        <SongsTableRows view="LIST" items={songs} renderItem={drawRow} enableMultiSelection />
      </div>
    </MediaSection>
  );
}

type FoundSongRowProps = RowSelectionProps & { song: Track; index: number; songs: Track[] };

const FoundSongRow = memo(function FoundSongRow({ songs, ...row }: FoundSongRowProps) {
  const { index, selectedTrackIds } = row;
  const context = useMemo(() => ({ songs, index }), [songs, index]);
  const cells = songs.some(isExternalTrack) ? CELLS_WITH_LICENSING : CELLS;
  return (
    <SongView
      {...row}
      activable
      hideIndex
      view="LIST"
      fields={cells}
      fieldWidths={WIDTHS.get(cells)}
      songs={songs}
      context={context}
      isMultiSelection={selectedTrackIds.length > 1}
    />
  );
});
