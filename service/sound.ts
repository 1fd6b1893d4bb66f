import { addEcho, addHit, addTone, RATE, type InstrumentName, type Loop } from './instruments';
import { composeTune, type Note, type Tune } from './tune';
import type { SoundParameters } from './world';

/**
 * The sound of a track is calculated, not stored. It repeats a short tune, whose layers are added and removed during
 * the track. So any part can be calculated at once, however late in the track.
 */
type Layers = Int16Array[]; // harmony, bass, drums, melody and arpeggio, of equal length

const HEADER_BYTES = 44;

/**
 * Each text stands for half a repetition of the tune. An `x` means that the layer at this position of `Layers` plays.
 * A track starts with `OPENING`, and then repeats `COURSE` until it ends.
 */
const OPENING = ['x...x', 'xxx.x'];
const COURSE = ['xxxx.', 'xxxx.', 'xxxxx', 'xxxxx', 'xx..x', 'xxx.x'];
const CHANGE_S = 0.12; // how long a layer takes to fade in or out
const FADE_IN_S = 0.01;
const FADE_OUT_S = 4;

const countSamples = (track: SoundParameters) => Math.round(track.duration * RATE);

/** Size of the track's WAV file (16 bit, mono) in bytes. */
export function soundSize(track: SoundParameters): number {
  return HEADER_BYTES + countSamples(track) * 2;
}

/** The bytes from `from` to `to` (inclusive) of the track's WAV file. */
export function soundPart(track: SoundParameters, from: number, to: number): Buffer {
  const first = Math.max(0, (from - HEADER_BYTES) >> 1);
  const end = Math.max(first, ((to - HEADER_BYTES) >> 1) + 1);
  const part = Buffer.alloc(HEADER_BYTES + (end - first) * 2);
  writeHeader(part, soundSize(track));
  if (end > first) writeSamples(part, track, first, end);

  // `part` contains the header, followed by the samples from `first` on.
  const skipped = from < HEADER_BYTES ? from : from - first * 2;
  return part.subarray(skipped, skipped + to - from + 1);
}

function writeHeader(file: Buffer, size: number) {
  file.write('RIFF', 0);
  file.writeUInt32LE(size - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20); // uncompressed
  file.writeUInt16LE(1, 22); // one channel
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(size - HEADER_BYTES, 40);
}

/** The layers' volume is calculated once for this many samples, and interpolated in between. */
const BLOCK = 256;

function writeSamples(part: Buffer, track: SoundParameters, first: number, end: number) {
  const layers = layersOf(track);
  const [harmony, bass, drums, melody, arpeggio] = layers;
  if (!harmony || !bass || !drums || !melody || !arpeggio) return;
  const total = countSamples(track);
  // The file is little-endian, and so are all machines that run this.
  const samples = new Int16Array(part.buffer, part.byteOffset + HEADER_BYTES, end - first);

  for (let block = Math.floor(first / BLOCK); block * BLOCK < end; block++) {
    const start = block * BLOCK;
    const gains = layers.map((_, layer) => gainAt(layer, start, harmony.length, total));
    const steps = gains.map(
      (gain, layer) => (gainAt(layer, start + BLOCK, harmony.length, total) - gain) / BLOCK,
    );
    const [g0 = 0, g1 = 0, g2 = 0, g3 = 0, g4 = 0] = gains;
    const [s0 = 0, s1 = 0, s2 = 0, s3 = 0, s4 = 0] = steps;
    const last = Math.min(start + BLOCK, end);
    let place = Math.max(start, first) % harmony.length;
    for (let at = Math.max(start, first); at < last; at++) {
      const into = at - start;
      const sum =
        (g0 + s0 * into) * (harmony[place] ?? 0) +
        (g1 + s1 * into) * (bass[place] ?? 0) +
        (g2 + s2 * into) * (drums[place] ?? 0) +
        (g3 + s3 * into) * (melody[place] ?? 0) +
        (g4 + s4 * into) * (arpeggio[place] ?? 0);
      samples[at - first] = Math.max(-32_000, Math.min(32_000, sum));
      if (++place === harmony.length) place = 0;
    }
  }
}

/** The volume of a layer at a sample of the track. */
function gainAt(layer: number, sample: number, loopLength: number, total: number): number {
  const half = loopLength / 2;
  const section = Math.floor(sample / half);
  const toNext = ((section + 1) * half - sample) / (CHANGE_S * RATE);
  const now = isOn(layer, section);
  const gain = toNext < 1 ? now * toNext + isOn(layer, section + 1) * (1 - toNext) : now;
  const fadeIn = Math.min(1, sample / (FADE_IN_S * RATE));
  const fadeOut = Math.max(0, Math.min(1, (total - sample) / (Math.min(FADE_OUT_S * RATE, total / 4) || 1)));
  return gain * fadeIn * fadeOut;
}

function isOn(layer: number, section: number): number {
  const sounding = OPENING[section] ?? COURSE[(section - OPENING.length) % COURSE.length];
  return sounding?.[layer] === 'x' ? 1 : 0;
}

/** The cache holds the tracks that were played last. Each takes up to 6 MB. */
const CACHED_TRACKS = 8;
const cache = new Map<string, Layers>();

function layersOf({ id, bpm, genres }: SoundParameters): Layers {
  const key = `${id} ${bpm} ${genres[0]}`;
  const layers = cache.get(key) ?? playTune(composeTune(id, Math.max(30, Math.min(200, bpm || 100)), genres));
  cache.delete(key);
  cache.set(key, layers);
  for (const oldest of cache.keys()) {
    if (cache.size <= CACHED_TRACKS) break;
    cache.delete(oldest);
  }
  return layers;
}

function playTune(tune: Tune): Layers {
  const eighth = Math.round((30 / tune.beatsPerMinute) * RATE);
  const length = tune.bars * 8 * eighth;
  const sampleOf = (at: number) => (at % 2 ? at - 1 + tune.swing * 2 : at) * eighth;
  const play = (loop: Loop, instrument: InstrumentName, notes: Note[], level: number) => {
    for (const { at, length: eighths, pitch, level: own } of notes) {
      addTone(loop, instrument, Math.round(sampleOf(at)), Math.round(eighths * eighth), pitch, own * level);
    }
  };
  const layer = (write: (loop: Loop) => void) => {
    const loop = new Float32Array(length);
    write(loop);
    return loop;
  };

  return [
    layer(loop => {
      play(loop, 'pad', tune.pad, tune.chords.length ? 0.16 : 0.3);
      play(loop, 'keys', tune.chords, 0.2);
    }),
    layer(loop => play(loop, 'bass', tune.bass, 0.36)),
    layer(loop => {
      for (let at = 0; at < tune.bars * 8; at++) {
        const place = Math.round(sampleOf(at));
        if (tune.drums.kick[at % 16] === 'x') addHit(loop, 'kick', place, 0.42);
        if (tune.drums.snare[at % 16] === 'x') addHit(loop, 'snare', place, 0.2);
        if (tune.drums.hat[at % 16] === 'x') addHit(loop, 'hat', place, at % 2 ? 0.12 : 0.17);
      }
    }),
    layer(loop => {
      play(loop, tune.lead, tune.melody, 0.42);
      addEcho(loop, eighth * 3, 0.28);
    }),
    layer(loop => {
      play(loop, tune.lead === 'guitar' ? 'keys' : 'guitar', tune.arpeggio, 0.2);
      addEcho(loop, eighth * 3, 0.35);
    }),
  ].map(toSamples);
}

function toSamples(loop: Loop): Int16Array {
  const samples = new Int16Array(loop.length);
  for (let at = 0; at < loop.length; at++) samples[at] = (loop[at] ?? 0) * 20_000;
  return samples;
}
