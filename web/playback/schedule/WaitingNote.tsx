/*
 * Fills the place of the current track with a cover and two lines of text. The id of the waiting
 * schedule drives it: without an id nothing is rendered, otherwise name and start time come from
 * the store.
 */
import { useTranslation } from 'react-i18next';
import { SCHEDULE_COVER_IMAGE } from '../../core/config';
import { selectLibraryItemName } from '../../core/library/librarySelectors';
import { useAppSelector } from '../../core/store/hooks';
import { TrackCover } from '../track/TrackCover';
import { describeNextStart } from './nextStart';
import { selectWaitingSchedule } from './followedSchedule';

/**
 * Shown instead of a track while a schedule waits for its next slot: the schedule's name, and when the music starts.
 */
export function WaitingNote() {
  const { t } = useTranslation('playingBar');
  const scheduleId = useAppSelector(selectWaitingSchedule);
  const name = useAppSelector(state => selectLibraryItemName(state, scheduleId));
  const until = useAppSelector(state => scheduleId && describeNextStart(state, scheduleId));
  // Must stay below the selectors, because React needs the same hooks in each render.
  if (!scheduleId) return null;
  // `until` is undefined if no next music is found or a slot has already begun.
  const text = until || t('No song playing');
  return (
    <>
      <TrackCover src={SCHEDULE_COVER_IMAGE} alt="" className="playing-container-cover" />
      <div className="playing-container-text">
        <div className="playing-container-title">
          <span title={name}>{name}</span>
        </div>
        <div className="playing-container-artist">
          <span title={text}>{text}</span>
        </div>
      </div>
    </>
  );
}
