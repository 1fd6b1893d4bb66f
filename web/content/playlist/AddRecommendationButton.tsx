/*
 * Shows the button that adds a recommended track to the open playlist, or requests it if the track
 * is external. Its label and disabled state come from the store, while the spinner is local state.
 * A click checks the permission and dispatches `addTrack`, which receives a callback that keeps
 * the list in place during the change.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../core/auth/permissions';
import { isTrackInOpenPlaylist } from '../../core/playlists/playlistSelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isExternalTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { addTrack } from './addTrack';
import { stayInPlace } from './stayInPlace';

export const AddRecommendationCell = ({ song }: { song: Track }) => (
  <div className="add-recommendation">
    <AddRecommendationButton song={song} />
  </div>
);

function AddRecommendationButton({ song }: { song: Track }) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const isMobile = useIsMobile();
  // Undefined while no playlist is open. A click then does nothing.
  const playlistId = useAppSelector(({ playlist }) => playlist.playlist?.id);
  const isAdded = useAppSelector(
    state =>
      isTrackInOpenPlaylist(state, song.id) ||
      // Requested, but not licensed yet.
      state.playlist.waitingTracks.some(({ sourceId }) => sourceId === song.id),
  );
  const [isBusy, setIsBusy] = useState(false);
  // The first word is for a track that is already in or waiting, the second for one that can still
  // be added.
  const [done, open] = isExternalTrack(song) ? ['Requested', 'Request'] : ['Added', 'Add'];
  const label = t(isAdded ? done : open);

  // Sits on the label, which stays in the document on mobile too, where it is hidden just
  // visually.
  const place = useRef<HTMLSpanElement>(null);
  const add = async (id: string) => {
    setIsBusy(true);
    // Looked up before the dispatch, while the button is certain to be in the list: the change may
    // take its row away.
    const list = place.current?.closest('section');
    // The added track moves to the playlist above. The next recommendation has to take its place under the pointer.
    const isTaken = await dispatch(addTrack(id, song, change => stayInPlace(list, change)));
    // After a success the spinner stays on, so the button can't be pressed again before its row
    // goes.
    if (!isTaken) setIsBusy(false);
  };
  return (
    <BaseButton
      size="small"
      loading={isBusy}
      disabled={isAdded}
      onClick={() => playlistId && requirePermission('playlist:edit', () => void add(playlistId))}
    >
      {isMobile && <span aria-hidden>{isAdded ? '✓' : '+'}</span>}
      <span ref={place} style={isMobile ? VISUALLY_HIDDEN_STYLE : undefined}>
        {label}
      </span>
    </BaseButton>
  );
}
