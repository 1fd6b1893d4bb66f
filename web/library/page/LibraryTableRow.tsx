/*
 * Draws one library item as a row of the table, with cells for title, type, genres, creator and
 * zones. Each cell asks the table's context whether its column is shown and how wide it is, so
 * rows follow the header. A click anywhere in the row opens the item; the controls inside stop
 * their clicks from getting that far. The genre chips are fitted to the real width of their
 * column, which depends on the measured width of the table.
 */
import { createContext, memo, useContext, type MouseEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useHasPermission } from '../../core/auth/permissions';
import type { LibraryItem } from '../../core/library/libraryTypes';
import { missingZonesModalActions } from '../../core/modals/missingZonesModalSlice';
import { isMarkedTracks } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { hiddenChips } from '../../kit/chips/hiddenChips';
import { TagChip } from '../../kit/chips/TagChip';
import { PauseIcon, PlayIcon } from '../../kit/icons/playerIcons';
import { mediaTypeIcon } from '../../kit/icons/sourceIcons';
import { ItemContextMenu, ItemMenuButton } from '../../kit/menus/itemMenus';
import { stopEvent } from '../../kit/screen/stopEvent';
import { GENRE_CHIP_COLOR, REST_CHIP_COLOR } from '../../media/chipColors';
import { getGenreNames } from '../../media/mediaItem';
import { useOpenGenre } from '../../media/useOpenGenre';
import { useZoneAvailability } from '../../playback/playTo/zoneAvailability';
import { TrackCover } from '../../playback/track/TrackCover';
import { fitChips } from '../tracks/rows/fitChips';
import { SongCell } from '../tracks/rows/SongCell';
import { isColumnShown } from '../tracks/table/columnRules';
import { useSongsTableContext } from '../tracks/table/SongsTableContext';
import type { TableView } from '../tracks/table/songsTableTypes';
import { onSecondClick } from '../secondClick';
import { useLibraryItem } from '../useLibraryItem';
import './LibraryTableRow.css';

type LibraryTableRowProps = { item: LibraryItem; view: TableView };

/**
 * Memoized, so a new render of the table redraws a row only if its item or view has changed.
 * Changes in playback still arrive, through the hooks inside.
 */
export const LibraryTableRow = memo(function LibraryTableRow({ item, view }: LibraryTableRowProps) {
  const { t } = useTranslation(['playlist', 'order']);
  const { kind, mediaType, image, isCurrent, isPlaying, open, togglePlay } = useLibraryItem(item);
  // The list of liked tracks gets no play button, no menus and no count of zones.
  const isMarked = isMarkedTracks(item.id);
  const isList = view === 'LIST';
  // False for stations and schedules, which React draws as nothing.
  const trackCount = item.type === 'PLAYLIST' && (
    <span className="library-row-count">{t('TRACKS', { ns: 'order', count: item.tracks.length })}</span>
  );
  // The title button has no handler. It lets the keyboard reach the row, and its click rises to
  // the handler of the row with a `detail` of 0, so it opens the item without waiting for a second
  // click.
  return (
    <ItemContextMenu item={item} hideContextMenu={isMarked}>
      <div
        role="presentation"
        className={`library-row ${isList ? '' : 'is-compact'} ${isCurrent ? 'is-current' : ''}`}
        onClick={({ detail }) => {
          // The item is opened at the first click, without a delay to find out whether a second
          // one follows.
          open();
          // A double click plays the item. Its first click already opens the item's page, so the second one hits an
          // element of that page. `detail` is 0 for keyboard clicks.
          if (detail > 0) onSecondClick(togglePlay);
        }}
      >
        <Cell column="title" className="library-row-title-cell">
          {isList && (
            <TrackCover src={image} alt="" className="library-row-cover" isCurrent={isCurrent}>
              {!isMarked && (
                <button
                  type="button"
                  className="track-cover-button"
                  aria-label={isPlaying ? t('Pause') : t('Play')}
                  onClick={withoutRow(togglePlay)}
                >
                  {isPlaying ? <PauseIcon size={18} /> : <PlayIcon size={18} />}
                </button>
              )}
            </TrackCover>
          )}
          <span className="library-row-texts">
            <button type="button" className="library-row-title" title={item.name}>
              {item.name}
            </button>
            {trackCount}
          </span>
        </Cell>
        <Cell column="type" className="library-row-type">
          <TagChip size="small" color={GENRE_CHIP_COLOR} icon={mediaTypeIcon(mediaType)} text={t(kind)} />
        </Cell>
        <GenresCell item={item} />
        <Cell column="createdBy">
          <span className="library-row-creator" title={item.createdBy}>
            {item.createdBy || '—'}
          </span>
        </Cell>
        <Cell column="enabledZones">
          {isMarked ? '—' : <ZonesChip item={item} type={mediaType} image={image} />}
        </Cell>
        <span className="library-row-actions" role="presentation" onClick={stopEvent}>
          {!isMarked && <ItemMenuButton item={item} className="icon-button" />}
        </span>
      </div>
    </ItemContextMenu>
  );
});

/** For buttons in the row, whose clicks must not open the item, too. */
const withoutRow = (work: () => void) => (event: MouseEvent) => {
  // Without this the click would go on to the row and open the item in addition to doing the work.
  event.stopPropagation();
  work();
};

type CellProps = { column: string; className?: string; children: ReactNode };

function Cell({ column, className = '', children }: CellProps) {
  const { columns, columnVisibility, columnWidths } = useSongsTableContext();
  // A column that the table doesn't have, or that the user has switched off, gets no cell.
  // Otherwise the cells after it would stand under the wrong titles.
  if (!columns.some(each => each.key === column && isColumnShown(each, columnVisibility))) return null;
  return (
    <SongCell
      box={column === 'type' ? 'type' : 'plain'}
      width={columnWidths[column]}
      className={`library-row-cell ${className}`}
    >
      {children}
    </SongCell>
  );
}

/** How many of the genres the column has room for. */
export const fitGenreChips = (width: number | undefined, labels: readonly string[]) =>
  fitChips(width, labels, labels.length, { letter: 7.5, padding: 28, gap: 6 });

/** The width of the table in pixels; 0 until it is measured. */
export const LibraryTableWidth = createContext(0);

/**
 * Returns the real width of the column: if the columns don't fit into the table, they shrink by the same factor.
 */
function useGenresWidth() {
  const { columns, columnVisibility, columnWidths } = useSongsTableContext();
  const tableWidth = useContext(LibraryTableWidth);
  // The column with the row's actions is treated as fixed: its width is taken off the table before
  // the rest is shared out.
  const { actions = 0, genres } = columnWidths;
  // Before the first measurement the configured width has to do. It may be undefined, which
  // `fitGenreChips` accepts.
  if (!tableWidth || genres === undefined) return genres;
  // Adds up the shown columns. The sum starts at minus `actions`, so that this column cancels out
  // when its own width is added.
  const wanted = columns.reduce(
    (sum, column) => sum + (isColumnShown(column, columnVisibility) ? (columnWidths[column.key] ?? 0) : 0),
    -actions,
  );
  // With a table of 1000 pixels, actions of 50 and other columns of 1200, the factor is 950 /
  // 1200, and genres of 240 pixels shrink to 190. The limit of 1 means that spare room doesn't
  // widen the result.
  return genres * Math.min(1, (tableWidth - actions) / wanted);
}

function GenresCell({ item }: { item: LibraryItem }) {
  const { t } = useTranslation('genres');
  const width = useGenresWidth();
  const openGenre = useOpenGenre();
  // Keeps the id beside the translated label: the id is the key and opens the genre, while the
  // label is displayed.
  const genres = getGenreNames(item).map(id => ({ id, label: t(id) }));
  const labels = genres.map(({ label }) => label);
  // Counts with the translated labels, since their length decides the room they take. With three
  // genres and a count of 2, the third goes into the last chip, which stands for all the hidden
  // ones.
  const count = fitGenreChips(width, labels);
  return (
    <Cell column="genres" className="library-row-genres">
      {genres.length === 0 && '—'}
      {genres.slice(0, count).map(({ id, label }) => {
        // If there is nothing to open, the chip gets no handler, and a click on it opens the item
        // like the rest of the row.
        const open = openGenre(id);
        return (
          <TagChip
            key={id}
            size="small"
            color={GENRE_CHIP_COLOR}
            text={label}
            onClick={open && withoutRow(open)}
          />
        );
      })}
      {count < genres.length && (
        <TagChip size="small" color={REST_CHIP_COLOR} {...hiddenChips(labels.slice(count))} />
      )}
    </Cell>
  );
}

type ZonesChipProps = { item: LibraryItem; type: 'station' | 'playlist' | 'schedule'; image: string };

/** In how many zones the item may play. */
function ZonesChip({ item, type, image }: ZonesChipProps) {
  // Count and total become the text, for example 1/2, and the names of the missing zones become
  // the tooltip.
  const { count, total, missingZones } = useZoneAvailability(item.id, type);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // The hook stands before the `||`, and the other value is read on its own line. A hook after the
  // operator would be skipped in some renders, which React doesn't allow.
  const mayManage = useHasPermission('zone:edit') || isBrandAdmin;
  const dispatch = useAppDispatch();
  // Hands the dialog the missing zones as they are at the moment of the click, along with the name
  // and picture of the item.
  const openZones = () =>
    dispatch(
      missingZonesModalActions.open({
        type,
        objectId: item.id,
        objectName: item.name,
        coverImage: image,
        missingZones,
      }),
    );
  // Users who may not manage zones get a chip without a handler: they still see the numbers and
  // the tooltip, and their click opens the item.
  return (
    <TagChip
      size="small"
      color={GENRE_CHIP_COLOR}
      text={`${count}/${total}`}
      tooltip={missingZones.map(({ name }) => name).join(', ')}
      onClick={mayManage ? withoutRow(openZones) : undefined}
    />
  );
}
