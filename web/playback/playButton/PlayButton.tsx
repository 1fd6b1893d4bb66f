import { useRef, useState, type MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { PauseIcon, PlayIcon } from '../../kit/icons/playerIcons';
import { lockedBy } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { BusyRing } from '../../kit/waiting/BusyRing';
import { isPreviewBlocked } from '../state/playerSelectors';
import { lastPress, type Press } from '../start/press';
import { pressPlay, type PlayTarget } from '../start/pressPlay';
import './PlayButton.css';
import { useDisabledReason } from './useDisabledReason';

type PlayButtonProps = PlayTarget & {
  /** Size of the icon in pixels. */
  size?: number;
  big?: boolean;
  inverted?: boolean;
  /** Called before anything else happens. */
  onClick?: (event: MouseEvent) => void;
};

/** The round play button of cards and page headers. */
export function PlayButton({ size = 20, big = false, inverted = false, onClick, ...press }: PlayButtonProps) {
  const { context, isCurrent, mediaName = '' } = press;
  const { t } = useTranslation(['playlist', 'search']);
  const dispatch = useAppDispatch();
  const [isBusy, setIsBusy] = useState(false);
  const startedBy = useRef<Press>(null);
  const isPlaying = useAppSelector(({ player }) => isCurrent && player.playing);
  const isBlocked = useAppSelector(state => Boolean(context.previewTrack) && isPreviewBlocked(state));

  const click = (event: MouseEvent) => {
    onClick?.(event);
    event.stopPropagation();
    // Ignores the second click of a double click. But a track that plays can be paused, even if its queue is still
    // loading.
    if (isBusy && !isPlaying && startedBy.current?.isNewest()) return;
    const work = dispatch(pressPlay(press));
    if (!work) return;
    startedBy.current = lastPress();
    setIsBusy(true);
    // The player has already shown an error message.
    work.catch(() => {}).finally(() => setIsBusy(false));
  };

  const Glyph = isPlaying ? PauseIcon : isBusy ? BusyRing : PlayIcon;
  const previewLabel = isPlaying ? t('Pause preview') : t('Play preview');
  const label = context.previewTrack ? previewLabel : `${isPlaying ? t('Pause') : t('Play')} ${mediaName}`;
  const pressRefusal = useDisabledReason(context, isCurrent);
  const refusal = isBlocked
    ? t('Previews are not available during remote playback or casting.')
    : pressRefusal;
  return (
    <Tooltip title={refusal || (context.previewTrack && previewLabel)}>
      <button
        type="button"
        className={`circle-play ${big ? 'big' : ''} ${isPlaying ? 'active' : ''} ${inverted ? 'inverted' : ''}`}
        aria-label={label.trim()}
        aria-busy={isBusy}
        onClick={click}
        {...lockedBy(refusal)}
      >
        <Glyph size={size} />
      </button>
    </Tooltip>
  );
}
