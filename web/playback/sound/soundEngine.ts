import type { Clock } from '../../core/clock';

const FADE_STEP_MS = 50;
const PREVIEW_STEP_MS = 25;
const REPORT_MS = 1_000;
const SHORTEST_CROSSFADE_S = 0.5;
/** A fade-in starts at this volume, not at 0: browsers report blocked autoplay only for audible elements. */
const FADE_START_VOLUME = 0.001;
/** `timeupdate` only fires about every 0.25 s. If a crossfade is due sooner than this, a timer starts it. */
const LOOK_AHEAD_S = 0.3;
/**
 * The next file starts loading at the latest this many seconds before the end, so that a slow response makes no gap.
 */
const FETCH_AHEAD_S = 20;
/** Seconds without playback or data after which the connection counts as lost. */
const DEAD_AFTER_S = 20;

type Crossfade = { crossfadeEnabled: boolean; crossfadeDuration: number };

type SoundOptions = Partial<Crossfade> & {
  /** Seconds. */
  startAt?: number;
  /** Seconds to play of a preview; 0 for the whole file. Undefined if this is no preview. */
  previewDuration?: number;
};

type SoundReports = {
  /** Once a second, and when the player pauses. */
  time(seconds: number): void;
  /** Once for each source. */
  duration(seconds: number): void;
  /** Returns the URL of the next track, if it is known. `broken` is a URL that has failed to load. */
  upcoming(broken?: string): string | undefined;
  /** The next track may fade in now. Returns false if there is none. */
  crossfadePoint(): boolean;
  ended(): void;
  /** The browser blocks autoplay, or has paused the sound, for example for a phone call. */
  blocked(): void;
  /** The browser has resumed the sound itself, for example after a phone call. */
  released(): void;
  /** `isDead`: there was no error, but no data arrive. */
  failed(isDead: boolean): void;
};

type EngineState =
  | { status: 'idle' }
  | { status: 'starting' }
  | { status: 'sounding' }
  | { status: 'fading'; since: number; ms: number }
  /** The source has failed: only a new one can play. */
  | { status: 'broken' };

export type SoundEngine = ReturnType<typeof createSoundEngine>;

/** iOS ignores `volume`: only the phone's own buttons change it. */
function canSetVolume(element: HTMLAudioElement) {
  element.volume = 0;
  const isSet = element.volume === 0;
  element.volume = 1;
  return isSet;
}

/** Plays all sound of the page. One element plays the current track, the other fades out the previous one. */
export function createSoundEngine(
  elements: readonly [HTMLAudioElement, HTMLAudioElement],
  clock: Clock,
  report: SoundReports,
  deadAfter = DEAD_AFTER_S,
) {
  let state: EngineState = { status: 'idle' };
  let [active, other] = elements;
  /** `other` still plays the previous track, until the current one has faded in. */
  let isLeaving = false;
  /** For each element, the URL of the next track, if the element has preloaded it. */
  const ready = new Map<HTMLAudioElement, string>();

  let volume = 1;
  /** Progress of the crossfade from 0 to 1, and the relative volume of the previous track when it began. */
  let progress = 1;
  let leavingLevel = 1;
  let previewLevel = 1;

  // Without control of the volume, a crossfade would play two tracks at full volume.
  const canFade = canSetVolume(other);
  let crossfade: Crossfade = { crossfadeEnabled: false, crossfadeDuration: 6 };
  let previewDuration: number | undefined;
  let isFadingPreview = false;
  /** The current track has changed and is not loaded yet: events of the previous one are ignored. */
  let isSuspended = false;
  let hasAskedForNext = false;
  let isDurationKnown = false;
  let hasSounded = false;
  let quietReports = 0;
  let lastPosition = 0;
  let stopSteps = () => {};
  let stopReports = () => {};

  const isSoundingNow = () => state.status === 'sounding' || state.status === 'fading';

  function setLevels() {
    active.volume = volume * (isLeaving ? progress : previewLevel);
    if (isLeaving) other.volume = volume * leavingLevel * (1 - progress);
  }

  function setState(next: EngineState) {
    stopSteps();
    stopSteps = () => {};
    state = next;
  }

  function endFade() {
    if (isLeaving) other.pause();
    isLeaving = false;
    progress = 1;
    previewLevel = 1;
    isFadingPreview = false;
    setLevels();
  }

  function stop() {
    setState({ status: 'idle' });
    stopReports();
    endFade();
  }

  function load(url: string, startAt = 0) {
    isSuspended = false;
    hasAskedForNext = false;
    isDurationKnown = false;
    if (ready.get(active) !== url || active.error) active.src = url;
    if (startAt > 0) active.currentTime = startAt;
  }

  function start(isSecondTry = false) {
    const starting: EngineState = { status: 'starting' };
    setState(starting);
    stopReports();
    stopReports = clock.every(REPORT_MS, reportTime);
    quietReports = 0;
    ready.delete(active);
    active.play().then(
      () => state === starting && beginSound(),
      (error: Error) => state === starting && handleRejection(error, isSecondTry),
    );
  }

  function beginSound() {
    hasSounded = true;
    reportDuration();
    const left = other.duration - other.currentTime;
    const seconds = Math.min(crossfade.crossfadeDuration, Number.isFinite(left) ? left : Infinity);
    if (isLeaving && !other.paused && !other.ended && seconds > 0) {
      setState({ status: 'fading', since: clock.now(), ms: seconds * 1_000 });
      stopSteps = clock.every(FADE_STEP_MS, fade);
    } else {
      setState({ status: 'sounding' });
      endFade();
    }
    reportTime();
  }

  function fade() {
    if (state.status !== 'fading') return;
    progress = Math.min(1, (clock.now() - state.since) / state.ms);
    setLevels();
    if (progress < 1) return;
    setState({ status: 'sounding' });
    endFade();
  }

  function handleRejection({ name }: Error, isSecondTry: boolean) {
    if (name === 'AbortError') return;
    if (name !== 'NotAllowedError') {
      fail();
    } else if (isSecondTry) {
      stop();
      report.blocked();
    } else {
      // Some mobile browsers allow autoplay only for an element that the user has started before: try the other one.
      const { src, currentTime } = active;
      [active, other] = [other, active];
      endFade();
      load(src, currentTime);
      start(true);
    }
  }

  function fail(isDead = false) {
    if (state.status === 'idle' || state.status === 'broken') return;
    setState({ status: 'broken' });
    stopReports();
    report.failed(isDead);
  }

  function reportTime() {
    const position = active.currentTime;
    if (isSuspended) return;
    quietReports = position === lastPosition ? quietReports + 1 : 0;
    lastPosition = position;
    if (quietReports >= deadAfter) fail(true);
    else if (quietReports === 0) report.time(position);
  }

  function followPosition() {
    if (isSuspended || !isSoundingNow()) return;
    if (previewDuration !== undefined) {
      fadePreview(previewDuration);
    } else {
      fetchAhead();
      findCrossfadePoint();
    }
  }

  /** Preloads the next track as soon as the current one has loaded, or shortly before its end. */
  function fetchAhead() {
    const isLoaded = active.networkState === active.NETWORK_IDLE;
    const isDue = isLoaded || active.duration - active.currentTime < FETCH_AHEAD_S;
    if (!isDue || isLeaving) return;
    const url = report.upcoming(other.error ? ready.get(other) : undefined);
    if (!url || ready.get(other) === url) return;
    ready.set(other, url);
    other.preload = 'auto';
    other.src = url;
  }

  function findCrossfadePoint() {
    const { crossfadeEnabled, crossfadeDuration } = crossfade;
    if (!canFade || !crossfadeEnabled || hasAskedForNext || !Number.isFinite(active.duration)) return;
    // A short track, such as a jingle, plays at least half before it fades.
    const length = Math.min(Math.max(SHORTEST_CROSSFADE_S, crossfadeDuration), active.duration / 2);
    const left = active.duration - length - active.currentTime;
    if (left <= 0) hasAskedForNext = report.crossfadePoint();
    else if (left < LOOK_AHEAD_S) clock.after(left * 1_000, followPosition);
  }

  function fadePreview(duration: number) {
    const end = Math.min(duration || Infinity, active.duration || Infinity);
    const left = end - active.currentTime;
    if (!Number.isFinite(left)) return;
    if (left <= 0) {
      endTrack();
      return;
    }
    const tail = Math.min(0.5, end * 0.05);
    const length = Math.min(3, (end - tail) / 2);
    const isFading = left - tail <= length;
    if (isFading !== isFadingPreview) {
      stopSteps();
      stopSteps = isFading ? clock.every(PREVIEW_STEP_MS, followPosition) : () => {};
    }
    isFadingPreview = isFading;
    previewLevel = isFading ? Math.max(0, (left - tail) / length) ** 3 : 1;
    setLevels();
  }

  function endTrack() {
    active.pause();
    stop();
    if (previewDuration !== undefined) active.currentTime = 0;
    // Reported even after `crossfadePoint()`: the crossfade doesn't start if the user has chosen other music, which may
    // still be loading.
    report.ended();
  }

  function reportDuration() {
    if (isDurationKnown || !Number.isFinite(active.duration) || active.duration === 0) return;
    isDurationKnown = true;
    report.duration(active.duration);
  }

  const events: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
    timeupdate: followPosition,
    durationchange: reportDuration,
    ended() {
      if (!isSuspended && state.status !== 'idle') endTrack();
    },
    pause() {
      // A browser also pauses by itself at the end and after an error.
      if (!active.paused || active.ended || active.error || state.status === 'idle') return;
      // The browser or the system has paused it, for example for a phone call.
      stop();
      report.blocked();
    },
    play() {
      if (state.status !== 'idle' || active.paused) return;
      report.released();
      // The player doesn't resume while a device or a cast speaker plays: then the page must stay silent.
      if (state.status === 'idle') active.pause();
    },
    error: () => fail(),
    progress() {
      quietReports = 0;
    },
  };
  for (const element of elements) {
    for (const [name, answer] of Object.entries(events)) {
      element.addEventListener(name, () => element === active && answer());
    }
  }

  return {
    /** For the first click: Safari allows sound only for elements that were loaded or started during a click. */
    unlock() {
      if (hasSounded) return;
      for (const element of elements) {
        if (!element.paused) continue;
        const { currentTime } = element;
        element.load();
        element.currentTime = currentTime;
      }
    },
    /** Plays a new source. With crossfade, the current track fades out meanwhile. */
    play(
      url: string,
      newVolume = volume,
      { startAt, previewDuration: preview, ...fading }: SoundOptions = {},
    ) {
      volume = newVolume;
      crossfade = { crossfadeEnabled: false, crossfadeDuration: 6, ...fading };
      previewDuration = preview;
      const activeLevel = isSoundingNow() && !active.ended ? (isLeaving ? progress : previewLevel) : 0;
      const otherLevel = isLeaving && !other.ended ? leavingLevel * (1 - progress) : 0;
      if (!canFade || !crossfade.crossfadeEnabled || activeLevel + otherLevel === 0) {
        endFade();
        if (ready.get(other) === url) {
          active.pause();
          [active, other] = [other, active];
          setLevels();
        }
      } else {
        // During a crossfade two tracks play: the louder one continues until the new track has faded in.
        if (activeLevel >= otherLevel) [active, other] = [other, active];
        leavingLevel = Math.max(activeLevel, otherLevel);
        isLeaving = true;
        progress = FADE_START_VOLUME;
        setLevels();
      }
      load(url, startAt);
      start();
    },
    /** Loads a track without playing it. */
    loadAudioFile(url: string, { startAt, previewDuration: preview }: SoundOptions = {}) {
      stop();
      previewDuration = preview;
      load(url, startAt);
    },
    pauseAudio() {
      if (state.status === 'idle') return;
      stop();
      active.pause();
      if (!isSuspended) report.time(active.currentTime);
    },
    startAudio() {
      if (state.status === 'idle' && active.src) start();
    },
    setCrossfade(changed: Crossfade) {
      crossfade = changed;
    },
    setPlayerVolume(changed: number) {
      volume = changed;
      setLevels();
    },
    mute() {
      for (const element of elements) element.muted = true;
    },
    unmute() {
      for (const element of elements) element.muted = false;
    },
    setCurrentTimeForPlayer(seconds: number) {
      if (!isSuspended) active.currentTime = seconds;
    },
    /** Another track is the current one now: the engine ignores events of the one that still plays. */
    prepareForTrackChange() {
      isSuspended = true;
    },
    getCurrentDuration: () => active.duration,
    isSounding: () => isSoundingNow() && !isSuspended && active.readyState >= 3,
  };
}
