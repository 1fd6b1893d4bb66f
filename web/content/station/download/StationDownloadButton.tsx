/*
 * Puts a question to the user in the middle of an asynchronous download. The download button first
 * asks for the item: this counts the tracks, opens the dialog and waits for a promise that the
 * dialog's callbacks resolve. The answer and the station to keep are then stored in a ref, from
 * which the later callbacks take the limit and the station.
 */
import { useRef, useState } from 'react';
import type { Station } from '../../../core/stations/stationTypes';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { OfflineDownloadButton } from '../../../library/offline/OfflineDownloadButton';
import { DownloadLimitModal } from './DownloadLimitModal';
import { countTracksToKeep, findStationToKeep, sampleTracksToKeep } from './stationDownload';

/**
 * `answer` resolves the waiting promise. Null means that the user cancelled.
 */
type Question = { totalTracks: number; answer: (count: number | null) => void };

/** Downloads as many tracks of a station as the user chooses. */
export function StationDownloadButton({ station, premade }: { station: Station; premade: boolean }) {
  const dispatch = useAppDispatch();
  const shownTracks = useAppSelector(state => state.station.tracks);
  const [question, setQuestion] = useState<Question>();
  // Kept apart from `question`, which isn't cleared, so the dialog still has its total and choices
  // while it closes.
  const [isAsking, setIsAsking] = useState(false);
  // A ref, because the callbacks need the new value at once, without waiting for a render.
  const wanted = useRef({ station, count: 0 });

  async function askForCount() {
    const totalTracks = await dispatch(countTracksToKeep(station));
    // With nothing to download, this ends like a cancelled question, without opening the dialog.
    if (totalTracks <= 0) return null;
    setIsAsking(true);
    // Pauses here until the user chooses or cancels. A promise settles only once, so a second
    // click changes nothing.
    const count = await new Promise<number | null>(answer => setQuestion({ totalTracks, answer }));
    setIsAsking(false);
    return count;
  }

  return (
    <>
      <OfflineDownloadButton
        type="station"
        item={station}
        // The user chooses the number of tracks before a pre-made station is copied to the library. After that, the
        // page shows the copy, which would close the dialog.
        getItemForDownload={async () => {
          const count = await askForCount();
          if (!count) return null;
          // Stored only after the station has been found or copied. If that fails, the previous
          // value remains.
          wanted.current = { count, station: await dispatch(findStationToKeep(station, premade)) };
          return wanted.current.station;
        }}
        getTracksForDownload={() => shownTracks}
        onRequestTrackLimit={() => wanted.current.count}
        getTracksForDownloadWithLimit={count =>
          dispatch(sampleTracksToKeep(wanted.current.station, count, shownTracks))
        }
      />
      <DownloadLimitModal
        open={isAsking}
        totalTracks={question?.totalTracks ?? 0}
        onSelect={count => question?.answer(count)}
        onCancel={() => question?.answer(null)}
      />
    </>
  );
}
