/** The shown position is ahead of the last reported one by at most this much. */
const MAX_CLOCK_EXTRAPOLATION_S = 1.25;
/**
 * If the reported position is behind the shown one by less than this, the shown one doesn't jump back. It stops until
 * the reported one has caught up.
 */
const MIN_CLOCK_BACKSTEP_S = 0.5;
/** Progress bars are about this many pixels wide, so smaller steps would not be visible. */
const STEPS_IN_A_TRACK = 1_000;
/** Interval of the clock if the duration is unknown: then the page only shows the elapsed seconds. */
const STEP_WITHOUT_LENGTH_MS = 200;

/** Seconds; a `duration` of 0 is unknown. */
type Playback = { time: number; duration: number; isPlaying: boolean; trackId?: string };

/** Interpolates the position of a track, which is reported about once a second. */
export function createPlaybackClock(now = () => performance.now()) {
  let known: Playback = { time: 0, duration: 0, isPlaying: false };
  let anchor = { time: 0, at: 0 };
  let shown = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let report = () => {};

  function findPosition() {
    const { duration, isPlaying } = known;
    let position = anchor.time;
    if (isPlaying) {
      position += Math.min((now() - anchor.at) / 1_000, MAX_CLOCK_EXTRAPOLATION_S);
      const isSmallStepBack = position < shown && shown - position < MIN_CLOCK_BACKSTEP_S;
      if (isSmallStepBack) position = shown;
    }
    return duration > 0 ? Math.min(position, duration) : position;
  }

  function show(position: number) {
    shown = position;
    report();
  }

  function advance() {
    clearTimeout(timer);
    if (!known.isPlaying) return;
    const position = findPosition();
    if (position !== shown) show(position);
    timer = setTimeout(advance, (known.duration * 1_000) / STEPS_IN_A_TRACK || STEP_WITHOUT_LENGTH_MS);
  }

  return {
    read: () => shown,
    follow(next: Playback) {
      const isOtherTrack = next.trackId !== known.trackId;
      known.duration = next.duration;
      if (isOtherTrack || next.time !== known.time) anchor = { time: next.time, at: now() };
      if (isOtherTrack) shown = next.time;
      // On a pause the shown position stays, and the clock continues from there.
      if (next.isPlaying !== known.isPlaying) anchor = { time: findPosition(), at: now() };
      known = { ...next };
      show(findPosition());
      advance();
    },
    /** Supports one listener. */
    subscribe(listener: () => void) {
      report = listener;
      advance();
      return () => {
        report = () => {};
        clearTimeout(timer);
      };
    },
  };
}
