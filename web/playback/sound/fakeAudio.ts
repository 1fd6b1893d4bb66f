import { isAction, type Middleware } from '@reduxjs/toolkit';
import type { RootState } from '../../core/rootState';
import type { AppDispatch } from '../../core/storeTypes';
import type { Clock } from './clock';
import { createSoundFollower } from './soundFollower';

// Audio elements and a clock for tests: time passes only when a test lets it.

type FakeFile = {
  duration?: number;
  /** How long it takes to start. */
  delayMs?: number;
  /** Can't be played. */
  isBroken?: boolean;
  /** Seconds after which the rest can't be had. */
  breaksAt?: number;
  /** The browser wants the user to act first. */
  isRefused?: boolean;
};

const STEP_MS = 50;
/** A browser takes what happens so soon after a press for its outcome. */
const PRESS_MS = 5_000;

class FakeAudio extends EventTarget {
  #src = '';
  #volume = 1;
  /** A press has reached it: others may only be silent. */
  #isFree = false;
  muted = false;
  paused = true;
  duration = NaN;
  currentTime = 0;
  readyState = 0;
  error: { code: number } | null = null;
  #settle: { at: number; resolve: () => void; reject: (error: Error) => void } | undefined;

  constructor(private readonly sound: FakeSound) {
    super();
  }

  get src() {
    return this.#src;
  }
  set src(url: string) {
    this.abort();
    this.#src = url;
    this.paused = true;
    this.duration = NaN;
    this.currentTime = 0;
    this.readyState = 0;
    this.error = null;
  }
  get volume() {
    return this.#volume;
  }
  set volume(level: number) {
    if (this.sound.isPhone) return;
    this.#volume = level;
    if (!this.paused && !this.maySound()) this.pause();
  }
  get ended() {
    return this.currentTime >= this.duration;
  }
  private get file() {
    return this.sound.files[this.#src] ?? {};
  }
  private abort() {
    this.#settle?.reject(new DOMException('', 'AbortError'));
    this.#settle = undefined;
  }
  private maySound() {
    this.#isFree ||= this.sound.now - this.sound.pressedAt < PRESS_MS;
    return this.#isFree || this.#volume === 0;
  }
  private emit(name: string) {
    this.dispatchEvent(new Event(name));
  }

  private fail() {
    this.error = { code: 4 };
    this.paused = true;
    this.emit('error');
    this.emit('pause');
  }

  load() {
    this.src = this.#src;
    this.maySound();
  }
  play() {
    if (!this.maySound()) return Promise.reject(new DOMException('', 'NotAllowedError'));
    this.paused = false;
    if (this.ended) this.currentTime = 0;
    return new Promise<void>((resolve, reject) => {
      this.#settle = { at: this.sound.now + (this.file.delayMs ?? 0), resolve, reject };
    });
  }
  pause() {
    if (this.paused) return;
    this.paused = true;
    this.abort();
    queueMicrotask(() => this.emit('pause'));
  }

  pass(ms: number) {
    const { duration = 200, isBroken, isRefused, breaksAt = Infinity } = this.file;
    if (this.#settle && this.sound.now >= this.#settle.at) {
      const { resolve, reject } = this.#settle;
      this.#settle = undefined;
      if (isRefused || isBroken) this.paused = true;
      if (isBroken) this.fail();
      if (isRefused || isBroken) {
        reject(new DOMException('', isRefused ? 'NotAllowedError' : 'NotSupportedError'));
        return;
      }
      this.duration = duration;
      this.readyState = 4;
      this.emit('durationchange');
      resolve();
      return;
    }
    if (this.#src && this.paused && this.readyState === 0 && !isBroken && !isRefused) {
      // A browser reads as much of a paused file.
      this.duration = duration;
      this.readyState = 1;
      this.emit('durationchange');
    }
    if (this.paused || this.readyState < 2) return;
    this.currentTime = Math.min(this.duration, this.currentTime + ms / 1_000);
    if (this.currentTime >= breaksAt) {
      this.fail();
      return;
    }
    if (this.sound.now % 250 === 0) this.emit('timeupdate');
    if (!this.ended) return;
    this.emit('pause');
    this.emit('ended');
    this.paused = true;
  }
}

const settle = async () => {
  for (let turn = 0; turn < 30; turn += 1) await Promise.resolve();
};

export class FakeSound {
  now = 0;
  /** Whoever starts the music has just pressed something. */
  pressedAt = 0;
  /** Its buttons alone set the volume. */
  isPhone = false;
  files: Record<string, FakeFile> = {};
  private readonly timers = new Set<{ due: number; ms: number; run: () => void }>();
  private readonly audios = [new FakeAudio(this), new FakeAudio(this)] as const;

  // Only what the engine uses is there.
  readonly elements = this.audios as unknown as readonly [HTMLAudioElement, HTMLAudioElement];

  readonly clock: Clock = {
    now: () => this.now,
    every: (ms, run) => {
      const timer = { due: this.now + ms, ms, run };
      this.timers.add(timer);
      return () => this.timers.delete(timer);
    },
    after: (ms, run) => {
      const cancel = this.clock.every(ms, () => {
        cancel();
        run();
      });
      return cancel;
    },
  };

  /** Has the sound follow a store, as in the page. */
  readonly middleware: Middleware<object, RootState, AppDispatch> = api => {
    const { follow } = createSoundFollower(api, this.elements, this.clock);
    return next => action => {
      const result = next(action);
      if (isAction(action)) follow(action);
      return result;
    };
  };

  async pass(seconds: number) {
    await settle();
    const end = this.now + seconds * 1_000;
    while (this.now < end) {
      this.now += STEP_MS;
      for (const audio of this.audios) audio.pass(STEP_MS);
      await settle();
      for (const timer of this.timers) {
        if (timer.due > this.now) continue;
        timer.due += Math.max(timer.ms, STEP_MS);
        timer.run();
      }
      await settle();
    }
  }

  /** What is heard: `{ file: level }`. */
  get heard() {
    return Object.fromEntries(
      this.audios
        .filter(({ paused, readyState, muted }) => !paused && readyState > 1 && !muted)
        .map(({ src, volume }) => [src, Math.round(volume * 100) / 100]),
    );
  }
}
