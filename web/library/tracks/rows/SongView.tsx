/*
 * Draws one row of a track list and decides what a press on it does. The row reads the player and
 * possible obstacles from the store, adds its own hover and preview state, and hands the result as
 * one `cell` object to the number cell and to each component in `fields`. Clicks, taps and keys
 * that count as a press of the row end in the same `onPlay`, which dispatches `activateSong`.
 * Presses on inner controls are kept out, apart from the row's own hidden-purpose button for
 * keyboards.
 */
import { memo, useCallback, useState, type KeyboardEvent, type MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { TRACK_ROW_INDEX } from '../../../core/pages/anchors';
import { useIsOffline } from '../../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { playsOnTap } from '../../../kit/screen/playsOnTap';
import { useIsMobile } from '../../../kit/screen/windowWidth';
import { SongMenu } from '../menus/SongMenu';
import { activateSong, selectRowObstacle } from './activateSong';
import { toMenuProps } from './songMenuProps';
import { SongViewIndex } from './SongViewIndex';
import type { SongViewProps } from './songViewTypes';
import './SongView.css';

/** Without hover, as on touch screens, rows always show their buttons. Cached, because `matchMedia()` is slow. */
let hoverQuery: MediaQueryList | undefined;
const canHover = () => (hoverQuery ??= matchMedia('(hover: hover)')).matches;

/** False for clicks on buttons in the row, and in menus that they have opened. */
function isOnRowItself({ target, currentTarget }: MouseEvent) {
  // React events bubble along the component tree, also out of portals. A menu can thus send its
  // clicks here although its elements are outside the row's DOM, which `contains` finds out.
  if (!(target instanceof Element) || !currentTarget.contains(target)) return false;
  const control = target.closest('button, a, input, [role="button"]');
  // `closest` may climb past the row, and a control around the row doesn't count. The row's own
  // button counts as the row, otherwise pressing it would not reach `onPlay`.
  return !control || !currentTarget.contains(control) || control.matches('.song-row-button');
}

/** Clicks on chips never start the track: some chips are buttons, and the others look the same. */
const startsTrack = (event: MouseEvent) =>
  isOnRowItself(event) && event.target instanceof Element && !event.target.closest('.chip, .tag-chip');

/** A row in any list of tracks. `SongsTable.tsx` explains how a page renders it. */
export const SongView = memo(function SongView({
  fields = [],
  fieldWidths = [],
  indexWidth,
  ...row
}: SongViewProps) {
  const { song, index, size = 'normal', context, playlist, selected, onRowMouseDown } = row;
  const isMobile = useIsMobile();
  const isOffline = useIsOffline();
  const { t } = useTranslation(['playlist', 'search', 'order']);
  // Starts as true where nothing can hover. Elsewhere the first pointer or focus sets it, and
  // nothing resets it, so icons stay once they are drawn.
  const [wasPointedAt, setWasPointedAt] = useState(() => !canHover());
  const wake = () => setWasPointedAt(true);
  const { onPlay, isStartingPreview } = useActivation(song, context, playlist);
  // Reduced to a boolean, so that a different obstacle with the same outcome doesn't redraw the
  // row.
  const isSkipped = useAppSelector(state => selectRowObstacle(state, row) !== null);
  // Loading is tested first: a current track that loads again shows as loading. The result is a
  // plain string, so other changes in the player's state don't redraw the row.
  const playState = useAppSelector(({ player }) => {
    if (player.loading && player.loadingTrackId === song.id) return 'loading';
    if (player.currentTrack?.id !== song.id) return 'other';
    return player.playing ? 'playing' : 'paused';
  });

  // A preview that is starting overrules the player: the row is then current and loading, but not
  // playing.
  const cell = {
    ...row,
    isList: isMobile || row.view === 'LIST',
    isLoading: isStartingPreview || playState === 'loading',
    isCurrent: isStartingPreview || playState !== 'other',
    isPlaying: !isStartingPreview && playState === 'playing',
    isOffline,
    isSkipped,
    isUntouched: !wasPointedAt && !isMobile,
    t,
    onPlay,
  };
  const classes = [
    'song-row',
    size !== 'normal' && 'is-low',
    row.activable && 'is-drawn-late',
    cell.isCurrent && 'is-current',
    isSkipped && 'is-skipped',
    selected && 'is-selected',
    row.isMultiSelection && !row.isRangeStart && 'goes-on-above',
    row.isMultiSelection && !row.isRangeEnd && 'goes-on-below',
  ];
  const drawnRow = (
    <div
      {...{ [TRACK_ROW_INDEX]: index }}
      className={classes.filter(Boolean).join(' ')}
      role="presentation"
      tabIndex={-1}
      onPointerEnter={wake}
      onFocus={wake}
      onMouseDown={event => {
        // Rows without a number report index 0.
        if (isOnRowItself(event)) onRowMouseDown?.(event, index ?? 0, song.id);
      }}
      onClick={event => {
        // Browsers count clicks in `detail`: 0 for Enter on a focused button, 1 for a first click,
        // 2 for the second of a double click.
        const isFromKeyboard = event.detail === 0;
        if (startsTrack(event) && (isFromKeyboard || (playsOnTap() && event.detail === 1))) onPlay();
      }}
      onDoubleClick={event => {
        // Where `playsOnTap()` holds, the first click has already called `onPlay`, and a second
        // call could pause the track again.
        const isFromKeyboard = event.detail === 0;
        if (startsTrack(event) && (isFromKeyboard || !playsOnTap())) onPlay();
      }}
      onKeyDown={(event: KeyboardEvent) => {
        const isPress = event.key === 'Enter' || event.key === ' ';
        // A key pressed on an inner button becomes a click there. Handling it here too would call
        // `onPlay` twice.
        if (!isPress || event.target !== event.currentTarget || isMobile) return;
        // Comes before the test for repeats, because a held space bar would scroll the page.
        event.preventDefault();
        if (!event.repeat) onPlay();
      }}
    >
      {/* For keyboards and screen readers. With a mouse, the whole row can be clicked. */}
      <button type="button" className="song-row-button" aria-label={`${song.title}, ${song.artistName}`} />
      {index !== undefined && !row.hideIndex && !isMobile && (
        <SongViewIndex {...cell} index={index} width={indexWidth} />
      )}
      {fields.map((Field, at) => (
        <Field key={at} {...cell} width={fieldWidths[at]} />
      ))}
    </div>
  );
  if (row.disableContextMenuActions) return drawnRow;
  return <SongMenu {...toMenuProps(row)}>{drawnRow}</SongMenu>;
});

/** `onPlay` starts, pauses or resumes the track. */
function useActivation(
  song: SongViewProps['song'],
  context: SongViewProps['context'],
  playlist: SongViewProps['playlist'],
) {
  const dispatch = useAppDispatch();
  const [isStartingPreview, setIsStartingPreview] = useState(false);
  // Memoized cells get this function as a prop, so it keeps its identity until one of the
  // dependencies changes.
  const onPlay = useCallback(() => {
    if (isStartingPreview) return;
    const preview = dispatch(activateSong({ song, context, playlist }));
    // Only the preview of a station's track returns a promise. Other presses show their progress
    // through the store.
    if (!preview) return;
    setIsStartingPreview(true);
    // `finally` also ends the loading state when the preview fails. Otherwise the row would ignore
    // further presses.
    void preview.finally(() => setIsStartingPreview(false));
  }, [dispatch, song, context, playlist, isStartingPreview]);
  return { onPlay, isStartingPreview };
}
