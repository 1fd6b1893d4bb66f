import { isAction, type Middleware } from '@reduxjs/toolkit';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch } from '../../core/store/storeTypes';
import { vi } from 'vitest';
import * as clocks from '../../core/clock';
import { createSoundFollower } from './soundFollower';

// Audio elements and a clock for tests: time passes only when a test lets it.

type FakeFile = {
  duration?: number;
  /** Time until the file is loaded. */
  delayMs?: number;
  /** Can't be played. */
  isBroken?: boolean;
  /** Seconds of the file after which it fails with an error. */
  breaksAt?: number;
  /** Seconds of the file after which no more data arrive, without an error. */
  stallsAt?: number;
};

const STEP_MS = 50;
/** Browsers allow sound for about five seconds after a click. */
const PRESS_MS = 5_000;

class FakeAudio extends EventTarget {
  #src = '';
  #volume = 1;
  /** A click has unlocked this element. Others may only play at volume 0. */
  #isUnlocked = false;
  muted = false;
  paused = true;
  duration = NaN;
  currentTime = 0;
  readyState = 0;
  readonly NETWORK_IDLE = 1;
  error: { code: number } | null = null;
  preload = 'metadata';
  #loadedAt = Infinity;
  #settle: { resolve: () => void; reject: (error: Error) => void } | undefined;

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
    this.#loadedAt = Infinity;
    if (this.preload === 'auto') this.fetch();
  }
  get volume() {
    return this.#volume;
  }
  set volume(level: number) {
    if (this.sound.isPhone) return;
    this.#volume = level;
    if (!this.paused && !this.maySound()) this.pause();
  }
  get networkState() {
    return this.readyState > 1 ? 1 : 2;
  }
  get ended() {
    return this.currentTime >= this.duration;
  }
  private get file() {
    return this.sound.files[this.#src] ?? {};
  }
  private fetch() {
    this.#loadedAt = Math.min(this.#loadedAt, this.sound.now + (this.file.delayMs ?? 0));
  }
  private abort() {
    this.#settle?.reject(new DOMException('', 'AbortError'));
    this.#settle = undefined;
  }
  private maySound() {
    this.#isUnlocked ||= this.sound.now - this.sound.pressedAt < PRESS_MS;
    return this.#isUnlocked || this.#volume === 0;
  }
  private emit(name: string) {
    this.dispatchEvent(new Event(name));
  }

  private fail() {
    this.error = { code: 4 };
    this.paused = true;
    this.#settle?.reject(new DOMException('', 'NotSupportedError'));
    this.#settle = undefined;
    this.emit('error');
    this.emit('pause');
  }

  load() {
    this.src = this.#src;
    this.maySound();
  }
  play() {
    if (!this.maySound()) return Promise.reject(new DOMException('', 'NotAllowedError'));
    if (this.paused) queueMicrotask(() => this.emit('play'));
    this.paused = false;
    if (this.ended) this.currentTime = 0;
    this.fetch();
    return new Promise<void>((resolve, reject) => {
      this.#settle = { resolve, reject };
    });
  }
  pause() {
    if (this.paused) return;
    this.paused = true;
    this.abort();
    queueMicrotask(() => this.emit('pause'));
  }

  private receive(readyState: number, duration: number) {
    this.readyState = readyState;
    this.duration = duration;
    this.emit('durationchange');
  }

  pass(ms: number) {
    const { duration = 200, isBroken, breaksAt = Infinity, stallsAt = Infinity } = this.file;
    if (this.readyState < 4 && !this.error && this.sound.now >= this.#loadedAt) {
      if (isBroken) this.fail();
      else this.receive(4, duration);
    }
    if (this.#settle && this.readyState === 4) {
      this.#settle.resolve();
      this.#settle = undefined;
      return;
    }
    // Browsers load only the metadata of a paused file.
    if (this.#src && this.paused && this.readyState === 0 && !isBroken) this.receive(1, duration);
    if (this.paused || this.readyState < 2 || this.currentTime >= stallsAt) return;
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
  /** When the user last clicked. A test begins just after a click on Play. */
  pressedAt = 0;
  /** Like iOS, which ignores `volume`. */
  isPhone = false;
  files: Record<string, FakeFile> = {};
  private readonly timers = new Set<{ due: number; ms: number; run: () => void }>();
  private readonly audios = [new FakeAudio(this), new FakeAudio(this)] as const;

  // `FakeAudio` has only the members that the engine uses.
  readonly elements = this.audios as unknown as readonly [HTMLAudioElement, HTMLAudioElement];

  readonly clock: clocks.Clock = {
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

  /** Connects the sound to a store, like `playerMiddleware`. */
  readonly middleware: Middleware<object, RootState, AppDispatch> = api => {
    // Retries use the same clock.
    vi.spyOn(clocks, 'pageClock').mockReturnValue(this.clock);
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

  /** What is audible: `{ url: volume }`. */
  get heard() {
    return Object.fromEntries(
      this.audios
        .filter(({ paused, readyState, muted }) => !paused && readyState > 1 && !muted)
        .map(({ src, volume }) => [src, Math.round(volume * 100) / 100]),
    );
  }
}
