import type { ReactNode } from 'react';
import { useAppSelector } from '../../../core/store/hooks';
import { isExternalTrack } from '../../../core/tracks/trackRules';
import { useDisabledReason } from '../../../playback/playButton/useDisabledReason';
import { isPreviewBlocked, isRemotePlaybackActive } from '../../../playback/state/playerSelectors';
import { usePreviewUrl } from './previewHooks';
import type { SongViewCellProps } from './songViewTypes';

type Offer = {
  label: string;
  /** Why the button is disabled. */
  refusal?: string;
  /** The reason why the button is disabled, or that it plays a preview. */
  tooltip?: string;
};

type PlayOfferProps = Pick<
  SongViewCellProps,
  'song' | 'context' | 'isSkipped' | 'isCurrent' | 'isPlaying' | 't'
> & {
  children: (offer: Offer) => ReactNode;
};

/** Passes the texts of a row's play button to `children`. Renders nothing if there is nothing to play. */
export function PlayOffer(row: PlayOfferProps) {
  const { song, context, isSkipped, isCurrent } = row;
  if (isSkipped) return null;
  if (context?.previewTrack || isExternalTrack(song)) return <PreviewOffer {...row} />;
  // Rows of a pre-made playlist have no context, because it only plays as a whole.
  if (!context && !isCurrent) return null;
  return <MusicOffer {...row} />;
}

function MusicOffer({ song, context, isCurrent, isPlaying, t, children }: PlayOfferProps) {
  const refusal = useDisabledReason(context ?? {}, isCurrent);
  return children({ label: `${t(isPlaying ? 'Pause' : 'Play')} ${song.title}`, refusal, tooltip: refusal });
}

function PreviewOffer({ song, context, isPlaying, t, children }: PlayOfferProps) {
  const isOutside = !context?.previewTrack;
  const previewUrl = usePreviewUrl(isOutside ? song : null);
  const isBlocked = useAppSelector(isOutside ? isRemotePlaybackActive : isPreviewBlocked);
  if (isOutside && previewUrl === null) return null;
  const label = t(isPlaying ? 'Pause preview' : 'Play preview');
  const reason = isOutside
    ? t('Previews are not available while a streaming device is connected.')
    : t('Previews are not available during remote playback or casting.');
  const refusal = isBlocked ? reason : undefined;
  return children({ label, refusal, tooltip: refusal ?? label });
}
