/*
 * Works out the label, the tooltip and the state of a row's play buttons. Three cases differ: a
 * station's preview, the preview of an external track, and normal playback, which is never blocked
 * here.
 */
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../../core/hooks';
import { isExternalTrack } from '../../../core/search/searchRules';
import { isPreviewBlocked, isRemotePlaybackActive } from '../../../playback/state/playerSelectors';
import { usePreviewUrl } from './previewHooks';
import type { SongViewCellProps } from './songViewTypes';

type PlayOffer = {
  /** There is something to hear. */
  isPlayable: boolean;
  /** Not now. */
  isBlocked: boolean;
  label: string;
  /** Only previews explain themselves. */
  tooltip?: string;
};

type Row = Pick<SongViewCellProps, 'song' | 'context' | 'isSkipped' | 'isPlaying'>;

/** What the play buttons of a row say, and whether they can be pressed. */
export function usePlayOffer({ song, context, isSkipped, isPlaying }: Row): PlayOffer {
  const { t } = useTranslation(['playlist', 'search']);
  // A station's preview comes first, as in `activateSong`, even if the song is external.
  const isOutside = !context?.previewTrack && isExternalTrack(song);
  const isPreview = isOutside || Boolean(context?.previewTrack);
  // Hooks must run on every render, so null stands for "no lookup": it prefetches nothing.
  const previewUrl = usePreviewUrl(isOutside ? song : null);
  const isBlocked = useAppSelector(
    state => isPreview && (isOutside ? isRemotePlaybackActive(state) : isPreviewBlocked(state)),
  );
  // An external track becomes playable once its preview URL is known.
  const offer = { isPlayable: !isSkipped && (!isOutside || previewUrl !== null), isBlocked };
  if (!isPreview) return { ...offer, label: `${t(isPlaying ? 'Pause' : 'Play')} ${song.title}` };
  const label = t(isPlaying ? 'Pause preview' : 'Play preview');
  const refusal = isOutside
    ? t('Previews are not available while a streaming device is connected.')
    : t('Previews are not available during remote playback or casting.');
  // When blocked, only the tooltip gives the reason. The label still names the action.
  return { ...offer, label, tooltip: isBlocked ? refusal : label };
}
