/*
 * Renders the current track with its controls as a modal dialog in `document.body`. It holds no
 * open flag: the parent shows it by rendering it, and each way of closing ends in `onClose`.
 * `useInertPage` blocks the page for as long as the player is mounted, and `useAutoClose` calls
 * `onClose` on Escape, on navigation or for certain other dialogs. The source title and the queue
 * button close the player before they lead elsewhere.
 */
import { useEffect, useEffectEvent, useRef, useState, type CSSProperties, type RefObject } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { selectPlayingLibraryItem } from '../../core/library/librarySelectors';
import { mediaToRoute } from '../../core/mediaKinds';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { uiActions } from '../../core/ui/uiActions';
import { IconButton } from '../../kit/buttons/IconButton';
import { QueueIcon } from '../../kit/icons/playerIcons';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { CrossfadeButton } from '../controls/CrossfadeButton';
import { PlaybackControls } from '../controls/PlaybackControls';
import { TrackProgress } from '../controls/PlaybackProgressBar';
import { VolumeStrip } from '../controls/VolumeStrip';
import { TrackToggles } from '../likeBan/TrackToggles';
import { OfflineNote } from '../track/OfflineNote';
import { TrackMoreButton } from '../track/TrackMoreButton';
import './MobileFullScreenPlayer.css';

type MobileFullScreenPlayerProps = {
  /** Colour of the background. */
  tint: string;
  /**
   * Has to make the parent stop rendering the player, because nothing in here unmounts it.
   */
  onClose: () => void;
};

/** The phone's large player: covers the whole window until it is closed. */
export function MobileFullScreenPlayer({ tint, onClose }: MobileFullScreenPlayerProps) {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const track = useAppSelector(selectCurrentTrack, looksSame);
  const dialog = useRef<HTMLDivElement>(null);
  useInertPage(dialog);
  useAutoClose(onClose);
  // Comes after the hooks, which React must call on each render, with or without a track.
  if (!track) return null;

  // The player covers the whole window, so it has to close for the queue to be seen.
  const openQueue = () => {
    onClose();
    dispatch(uiActions.openQueue());
  };
  const style: CSSProperties & Record<'--cover-tint', string> = { '--cover-tint': tint };
  // The portal puts the dialog outside the element `root`. `useInertPage` makes that element
  // inert, and a dialog inside it would be disabled along with the page.
  return createPortal(
    <div
      ref={dialog}
      role="dialog"
      tabIndex={-1}
      aria-modal="true"
      aria-label={t('Now playing')}
      className="mobile-fullscreen-player"
      style={style}
    >
      <header className="mobile-fullscreen-player__header">
        <button
          type="button"
          className="mobile-fullscreen-player__button"
          aria-label={t('Close')}
          onClick={onClose}
        >
          <CaretDownIcon size={26} />
        </button>
        <SourceTitle onOpen={onClose} />
        <div className="mobile-fullscreen-player__button">
          <TrackMoreButton className="mobile-fullscreen-player__more" />
        </div>
      </header>
      <div className="mobile-fullscreen-player__main">
        <LazyImage
          wrapperClassName="mobile-fullscreen-player__cover"
          src={track.coverImage}
          defaultSrc={DEFAULT_COVER_IMAGE}
          alt={track.title}
          loading="eager"
        />
      </div>
      <div className="mobile-fullscreen-player__body">
        {/* The `key` scrolls a long title back to its beginning when the track changes. */}
        {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- arrow keys scroll the names */}
        <div key={track.id} className="mobile-fullscreen-player__names" tabIndex={0}>
          <h1 className="mobile-fullscreen-player__title">{track.title}</h1>
          <p className="mobile-fullscreen-player__artist">
            {track.artistName} <OfflineNote />
          </p>
        </div>
        <TrackProgress />
        <div className="mobile-fullscreen-player__controls">
          <FullScreenTrackToggles track={track} />
          <PlaybackControls />
          <div className="mobile-fullscreen-player__side">
            <CrossfadeButton />
            <FullScreenQueueButton onOpen={openQueue} />
          </div>
        </div>
        <VolumeStrip />
      </div>
    </div>,
    document.body,
  );
}

/** The name of the media that play, and a link to their page. */
function SourceTitle({ onOpen }: { onOpen: () => void }) {
  const { t } = useTranslation('playingBar');
  const navigate = useNavigate();
  // The name can be missing if no library item is found for the playing media. The title is then
  // the general `Now playing`.
  const name = useAppSelector(state => selectPlayingLibraryItem(state)?.name);
  const route = useAppSelector(({ player }) => mediaToRoute(player.mediaToPlay));
  const title = name ?? t('Now playing');
  // Without a route there is no page to open, so the title is plain text and not a button.
  if (!route) return <span className="mobile-fullscreen-player__source">{title}</span>;
  // Closes explicitly instead of leaving it to `useAutoClose`, which reacts only to a changed
  // path. If the route is the page already open below, the path stays the same and the player
  // would stay open.
  const open = () => {
    onOpen();
    void navigate(route);
  };
  return (
    <button type="button" className="mobile-fullscreen-player__source" onClick={open}>
      {title}
    </button>
  );
}

const FullScreenTrackToggles = ({ track }: { track: Track }) => (
  <div className="mobile-fullscreen-player__side">
    <TrackToggles track={track} size={26} />
  </div>
);

function FullScreenQueueButton({ onOpen }: { onOpen: () => void }) {
  const { t } = useTranslation('playingBar');
  // Selects a boolean, so that changes of the queue render the button only when it becomes empty
  // or stops being so.
  const isEmpty = useAppSelector(({ player }) => player.queue.length === 0);
  return (
    <IconButton
      className="mobile-fullscreen-player__queue"
      label={t('Queue')}
      icon={<QueueIcon size={24} />}
      disabled={isEmpty}
      tooltip={isEmpty ? t('The queue is empty', { ns: 'controls' }) : undefined}
      onClick={onOpen}
    />
  );
}

/** Makes the page below inert, and returns the focus to it afterwards. */
function useInertPage(dialog: RefObject<HTMLElement | null>) {
  useEffect(() => {
    // Read before the focus moves into the dialog, so that the cleanup knows where to return it.
    const before = document.activeElement;
    const page = document.getElementById('root');
    // The body's own inline value, which is put back on closing instead of just being cleared.
    const { overflow } = document.body.style;
    document.body.style.overflow = 'hidden';
    page?.setAttribute('inert', '');
    dialog.current?.focus({ preventScroll: true });
    // `inert` has to go before the focus returns, because an inert element can't take it.
    return () => {
      document.body.style.overflow = overflow;
      page?.removeAttribute('inert');
      if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, [dialog]);
}

/** Closes the player on Escape, and when a page or dialog opens behind it. */
function useAutoClose(onClose: () => void) {
  // Lets both effects below call the latest `onClose` without listing it as a dependency, so a new
  // function from the parent doesn't register the key listener again.
  const close = useEffectEvent(onClose);
  const { pathname } = useLocation();
  // Keeps the path of the first render, since later values passed to `useState` are ignored. If
  // the player opened at `/library`, a move to `/search` makes `mustClose` true, while a change of
  // only the query string doesn't.
  const [openedAt] = useState(pathname);
  const isDialogOpen = useAppSelector(
    ({ trackReportModal, ui }) => trackReportModal.open || ui.permissionsModalOpen,
  );
  const mustClose = isDialogOpen || pathname !== openedAt;
  useEffect(() => {
    if (mustClose) close();
  }, [mustClose]);
  useEffect(() => {
    const press = ({ key, target }: KeyboardEvent) => {
      // Escape closes only the menu if one is open.
      const isForMenu = target instanceof Element && target.closest('[role="menu"]');
      // The test uses the element that got the key press, so a menu counts only if the focus is on
      // it or inside it.
      if (key === 'Escape' && !isForMenu) close();
    };
    addEventListener('keydown', press);
    return () => removeEventListener('keydown', press);
  }, []);
}
