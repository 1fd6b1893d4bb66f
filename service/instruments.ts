/*
 * Mixes synthetic tones, drum hits and echoes into a loop; positions and lengths count samples.
 * `addTone` and `addHit` add to what the loop already holds, so sounds can overlap. `addEcho`
 * repeats the loop's content at the time of the call, so sounds added later get no echo. Waves and
 * drums are computed on first use and then shared by all loops through the maps here.
 */
import { makeDice } from './random';

export const RATE = 22_050;

/** Samples that can be repeated without a gap: a tone that would go beyond the end continues at the start. */
export type Loop = Float32Array;

interface Instrument {
  overtones: number[]; // strengths of the frequency itself, its double, triple …
  attackS: number;
  fadeS: number; // how long a held tone takes to fade to about a third
  releaseS: number;
}
const INSTRUMENTS = {
  pad: { overtones: [1, 0.3, 0.2, 0.08, 0.05], attackS: 0.12, fadeS: 9, releaseS: 0.18 },
  keys: { overtones: [1, 0.32, 0.1, 0.06, 0.02], attackS: 0.003, fadeS: 0.9, releaseS: 0.07 },
  guitar: { overtones: [1, 0.55, 0.32, 0.16, 0.1, 0.05], attackS: 0.002, fadeS: 0.5, releaseS: 0.06 },
  bell: { overtones: [1, 0.05, 0, 0.22, 0, 0, 0.03], attackS: 0.002, fadeS: 0.45, releaseS: 0.12 },
  reed: { overtones: [1, 0.12, 0.28, 0.04, 0.09], attackS: 0.02, fadeS: 2.5, releaseS: 0.06 },
  bass: { overtones: [1, 0.5, 0.2, 0.07], attackS: 0.005, fadeS: 0.8, releaseS: 0.04 },
} satisfies Record<string, Instrument>;
export type InstrumentName = keyof typeof INSTRUMENTS;

const WAVE_LENGTH = 4096; // a power of two, for the bit mask in `addTone`
const waves = new Map<InstrumentName, Float32Array>();

function waveOf(name: InstrumentName): Float32Array {
  let wave = waves.get(name);
  if (!wave) {
    const { overtones } = INSTRUMENTS[name];
    // Dividing by the sum keeps the wave between -1 and 1, however many overtones there are.
    const total = overtones.reduce((sum, strength) => sum + strength, 0);
    wave = Float32Array.from({ length: WAVE_LENGTH }, (_, at) =>
      overtones.reduce(
        (sum, strength, over) =>
          sum + (strength / total) * Math.sin((2 * Math.PI * (over + 1) * at) / WAVE_LENGTH),
        0,
      ),
    );
    waves.set(name, wave);
  }
  return wave;
}

/** Adds a tone. Its strength changes gradually, so that there are no clicks. */
export function addTone(
  loop: Loop,
  name: InstrumentName,
  at: number,
  length: number,
  pitch: number,
  level: number,
) {
  const { attackS, fadeS, releaseS } = INSTRUMENTS[name];
  const wave = waveOf(name);
  // Table entries to move per sample. Pitch 69 is 440 Hz and 12 steps double it: 440 * 4096 /
  // 22050 is about 81.7.
  const stride = (440 * 2 ** ((pitch - 69) / 12) * WAVE_LENGTH) / RATE;
  const fade = Math.exp(-1 / (fadeS * RATE));
  // The tone runs on for six release times, until about e^-6, or 0.25 %, of its strength is left.
  const end = length + Math.round(releaseS * 6 * RATE);
  let speed = 1 / (attackS * RATE);
  let phase = 0;
  let strength = 0;
  let goal = level;
  let place = at % loop.length;
  for (let n = 0; n < end; n++) {
    // `length` must be a whole number, or `n` never equals it and the release doesn't start. The
    // goal then stays 0, as `fade` only multiplies it.
    if (n === length) {
      goal = 0;
      speed = 1 / (releaseS * RATE);
    }
    strength += (goal - strength) * speed;
    goal *= fade;
    // `&` drops the fraction of `phase` and wraps it: 4100.7 becomes 4100 and then entry 4.
    loop[place] = (loop[place] ?? 0) + strength * (wave[phase & (WAVE_LENGTH - 1)] ?? 0);
    phase += stride;
    if (++place === loop.length) place = 0;
  }
}

type DrumName = 'kick' | 'snare' | 'hat';
const drums = new Map<DrumName, Float32Array>();

function drumOf(name: DrumName): Float32Array {
  let drum = drums.get(name);
  if (!drum) {
    const dice = makeDice(7);
    let slow = 0;
    drum = Float32Array.from({ length: RATE * 0.35 }, (_, at) => {
      const time = at / RATE;
      const rise = Math.min(1, time / 0.002);
      if (name === 'kick') {
        // The pitch falls from 130 to 48 Hz.
        const turns = 48 * time + ((130 - 48) / 30) * (1 - Math.exp(-30 * time));
        return rise * Math.sin(2 * Math.PI * turns) * Math.exp(-13 * time);
      }
      const noise = dice.next() * 2 - 1;
      // `slow` follows the noise with a lag and so keeps its lower part. The snare uses that part,
      // the hat what remains. It carries over from sample to sample, so they must be computed in
      // order.
      slow += (noise - slow) * 0.45;
      return name === 'hat'
        ? rise * (noise - slow) * Math.exp(-70 * time) * 0.5
        : rise * (slow * 0.8 + 0.3 * Math.sin(2 * Math.PI * 185 * time)) * Math.exp(-22 * time);
    });
    drums.set(name, drum);
  }
  return drum;
}

export function addHit(loop: Loop, name: DrumName, at: number, level: number) {
  const drum = drumOf(name);
  for (let n = 0; n < drum.length; n++) {
    const place = (at + n) % loop.length;
    loop[place] = (loop[place] ?? 0) + level * (drum[n] ?? 0);
  }
}

/** Adds two weaker repetitions of the sound. */
export function addEcho(loop: Loop, delay: number, level: number) {
  // Reading from a copy keeps the repetitions from being repeated themselves.
  const dry = loop.slice();
  for (const [times, strength] of [
    [1, level],
    [2, level * level],
  ] as const) {
    // Starts reading `delay * times` samples before the end, so the loop's tail echoes into its
    // start. With 1000 samples and a delay of 300, sample 0 gets number 700 and sample 300 gets
    // number 0.
    let from = loop.length - ((delay * times) % loop.length);
    for (let at = 0; at < loop.length; at++) {
      if (from >= loop.length) from = 0;
      loop[at] = (loop[at] ?? 0) + strength * (dry[from++] ?? 0);
    }
  }
}
