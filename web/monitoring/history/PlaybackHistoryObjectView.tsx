/*
 * Draws one row of the objects table: cover and name, type, start time and a menu. Column widths
 * and visibility come from the context of the surrounding table. The menu works on the library's
 * record of the medium if the store holds one, and otherwise on a small substitute built from the
 * event.
 */
import dayjs from 'dayjs';
import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import type { ZoneEvent } from '../../core/history/historyTypes';
import { selectLibraryItemById } from '../../core/library/librarySelectors';
import { mediaToRoute } from '../../core/mediaKinds';
import { useAppSelector } from '../../core/store/hooks';
import { TagChip } from '../../kit/chips/TagChip';
import { mediaTypeIcon } from '../../kit/icons/sourceIcons';
import { ItemContextMenu, ItemMenuButton } from '../../kit/menus/itemMenus';
import type { MenuSubject } from '../../kit/menus/registeredMenus';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { GENRE_CHIP_COLOR } from '../../media/chipColors';
import { SongCell } from '../../library/tracks/rows/SongCell';
import { useSongsTableContext } from '../../library/tracks/table/SongsTableContext';
import { getDayPattern } from '../../texts/formats';

type PlaybackHistoryObjectViewProps = { obj: ZoneEvent; index: number };

/** A row of the history: a station, playlist or schedule, and when the zone started it. */
export const PlaybackHistoryObjectView = memo(function PlaybackHistoryObjectView({
  obj,
  index,
}: PlaybackHistoryObjectViewProps) {
  const { t } = useTranslation(['locations', 'order']);
  const navigate = useNavigate();
  // The checks below compare with false, so a column without an entry is visible. The name and the
  // actions can't be hidden.
  const { columnVisibility, columnWidths } = useSongsTableContext();
  // The id of the medium is in "media", while the event has its own _id. A playlist started twice
  // gives two events with the same media, so routes and library lookups use media, and row keys
  // use _id.
  const { media, name, coverImage, date } = obj;
  // The route, the icon and the label take the type in lower case. The substitute for the menu
  // turns it back into upper case, the form under which menus are registered, such as PLAYLIST.
  const type = obj.type.toLowerCase();
  // The row subscribes to the library itself. A record that arrives after the row was drawn
  // therefore still reaches the menu, even though memo skips renders with unchanged props.
  const held = useAppSelector(state => selectLibraryItemById(state, media));
  // The menu's editors show all fields of the library's record. Without one, the menu needs only these.
  const item = useMemo(
    () => held ?? ({ _id: media, id: media, name, coverImage, type: type.toUpperCase() } as MenuSubject),
    [held, media, name, coverImage, type],
  );
  const path = mediaToRoute({ type, id: media });
  return (
    <ItemContextMenu item={item}>
      <div className="song-row history-object" data-track-row-index={index}>
        <SongCell box="title" width={columnWidths.name} className="song-title-cell">
          <LazyImage
            wrapperClassName="song-cover"
            src={coverImage || DEFAULT_COVER_IMAGE}
            defaultSrc={DEFAULT_COVER_IMAGE}
            alt={name}
          />
          <button
            type="button"
            className="song-title"
            title={name}
            onClick={() => {
              // Without a route for this type, a click does nothing.
              if (path) void navigate(path);
            }}
          >
            {name || '-'}
          </button>
        </SongCell>
        {columnVisibility.type !== false && (
          <SongCell box="type" width={columnWidths.type}>
            <TagChip
              size="small"
              color={GENRE_CHIP_COLOR}
              icon={mediaTypeIcon(type, { size: 13 })}
              text={t(type)}
            />
          </SongCell>
        )}
        {columnVisibility.playedAt !== false && (
          <SongCell box="playedAt" width={columnWidths.playedAt} className="song-figure">
            {dayjs(date).format(`${getDayPattern('DD/MM/YYYY')} HH:mm`)}
          </SongCell>
        )}
        <SongCell box="actions">
          <ItemMenuButton item={item} className="icon-button" />
        </SongCell>
      </div>
    </ItemContextMenu>
  );
});
