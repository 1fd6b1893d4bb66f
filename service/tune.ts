import { hashText, makeDice, type Dice } from './random';

/** A short tune that can be repeated without a gap. */
export interface Tune {
  beatsPerMinute: number;
  bars: number; // each has four beats, or eight eighths
  swing: number; // position of the second eighth within a beat; 0.5 = straight
  lead: 'keys' | 'guitar' | 'bell' | 'reed';
  pad: Note[];
  chords: Note[];
  bass: Note[];
  melody: Note[];
  arpeggio: Note[];
  drums: { kick: string; snare: string; hat: string }; // two bars of eighths, "x" = a hit
}
export interface Note {
  at: number; // eighths from the start
  length: number; // in eighths
  pitch: number; // MIDI note number: 69 = 440 Hz, +1 = a semitone
  level: number; // 0..1
}

/**
 * Each character of a rhythm is an eighth; rhythms are one or two bars long. Digits of `bass` are steps of the scale,
 * counted from the chord's root: 1 = the root, 8 = the octave.
 */
interface Feel {
  genres: string;
  swing: number;
  kick: string;
  snare: string;
  hat: string;
  chords: string;
  bass: string;
}
const CALM: Feel = {
  genres: 'nature classical chillout acoustic kids',
  swing: 0.5,
  kick: '',
  snare: '',
  hat: '',
  chords: '',
  bass: '1.......1...5...',
};
const STRAIGHT: Feel = {
  genres: '',
  swing: 0.53,
  kick: 'x...xx..x..xx...',
  snare: '..x...x.',
  hat: 'xxxxxxxx',
  chords: 'x...x.x.x..x..x.',
  bass: '1..1..5.1..5..8.',
};
const FEELS: Feel[] = [
  CALM,
  {
    genres: 'jazz jazz-piano jazz-pop jazz-beats oldies christmas soul',
    swing: 0.63,
    kick: 'x.......',
    snare: '..x...x.',
    hat: 'x.xxx.xx',
    chords: 'x..x......x..x..',
    bass: '1.3.5.6.8.5.3.5.',
  },
  {
    genres: 'bossa-nova lounge bar world',
    swing: 0.5,
    kick: 'x..xx..x',
    snare: 'x..x..x...x..x..',
    hat: 'xxxxxxxx',
    chords: 'x..x..x...x..x..',
    bass: '1..55..1',
  },
  {
    genres: 'reggae dancehall',
    swing: 0.56,
    kick: '....x...',
    snare: '....x...',
    hat: 'x.x.x.xx',
    chords: '..x...x.',
    bass: '1..1.5....3.5.1.',
  },
  {
    genres:
      'dance disco electronic fitness house-club house-deep house-sunset workout-pop workout-rock workout-hip-hop kpop hit',
    swing: 0.5,
    kick: 'x.x.x.x.',
    snare: '..x...x.',
    hat: '.x.x.x.x',
    chords: '.x..x..x.x..x...',
    bass: '.1.1.1.8.1.1.5.8',
  },
];

const MAJOR = [0, 2, 4, 5, 7, 9, 11];
const MINOR = [0, 2, 3, 5, 7, 8, 10];
/** Each row has four chords. A number is the step of the scale on which the chord starts; 0 is the first. */
const MAJOR_CHORDS = [
  [0, 5, 3, 4],
  [0, 4, 5, 3],
  [3, 4, 2, 5],
  [1, 4, 0, 5],
  [0, 2, 3, 4],
  [5, 3, 0, 4],
];
const MINOR_CHORDS = [
  [0, 5, 2, 6],
  [0, 3, 5, 6],
  [0, 6, 5, 6],
  [3, 6, 2, 5],
];

export function composeTune(id: string, beatsPerMinute: number, genres: readonly string[]): Tune {
  const dice = makeDice(hashText(id));
  const isSlow = beatsPerMinute < 62;
  const feel = isSlow
    ? CALM
    : (FEELS.find(({ genres: own }) => own.split(' ').includes(genres[0] ?? '')) ?? STRAIGHT);
  const scale = dice.next() < 0.62 ? MAJOR : MINOR;
  const key = dice.between(0, 11);
  const progression = dice.pick(scale === MAJOR ? MAJOR_CHORDS : MINOR_CHORDS);
  const bars = beatsPerMinute < 85 ? 4 : 8;
  const withSeventh = feel.swing > 0.6 || dice.next() < 0.3;

  const pitchOf = (step: number) => key + (scale[((step % 7) + 7) % 7] ?? 0) + 12 * Math.floor(step / 7);
  /** The tone `step` steps above the root of the bar's chord. The root is in the octave above `lowest`. */
  const toneOf: ToneOf = (bar, step, lowest) => {
    const root = pitchOf(progression[bar % 4] ?? 0);
    return intoOctave(root, lowest) + pitchOf((progression[bar % 4] ?? 0) + step) - root;
  };
  // All tones except the root stay in one octave, so that the chords are close to each other.
  const voices = (bar: number) => [
    toneOf(bar, 0, 43),
    ...(withSeventh ? [2, 4, 6] : [2, 4]).map(step => intoOctave(toneOf(bar, step, 56), 56)),
  ];
  const everyBar = (write: (bar: number) => Note[]) =>
    Array.from({ length: bars }, (_, bar) => write(bar)).flat();

  return {
    beatsPerMinute,
    bars,
    swing: feel.swing,
    lead: dice.pick(['keys', 'guitar', 'bell', 'reed'] as const),
    pad: everyBar(bar => voices(bar).map(pitch => ({ at: bar * 8, length: 8, pitch, level: 0.5 }))),
    chords: everyBar(bar =>
      hits(feel.chords, bar).flatMap(at =>
        voices(bar).map(pitch => ({ at: bar * 8 + at, length: 1.4, pitch, level: 0.5 })),
      ),
    ),
    bass: everyBar(bar =>
      hits(feel.bass, bar).map(at => ({
        at: bar * 8 + at,
        length: isSlow ? 6 : 1.8,
        pitch: toneOf(bar, Number(figure(feel.bass, bar, at)) - 1, 31),
        level: 0.9,
      })),
    ),
    melody: writeMelody(dice, bars, toneOf),
    arpeggio: writeArpeggio(dice, bars, voices),
    drums: { kick: twoBars(feel.kick), snare: twoBars(feel.snare), hat: twoBars(feel.hat) },
  };
}

type ToneOf = (bar: number, step: number, lowest: number) => number;

/**
 * Composes two phrases of two bars, A and B. The tune is A A B A, or only A B if it is short, and ends with a long
 * note. Tones on the first and third beat of a bar belong to the chord.
 */
function writeMelody(dice: Dice, bars: number, toneOf: ToneOf): Note[] {
  const makeIdea = () => {
    const rhythm = dice.pick([
      'x.xxx...x..xx...',
      'x..x..x.x.......',
      '..xxx.x...xxx...',
      'x...x.xxx...x...',
      'x.x.xx.xx.......',
    ]);
    let tone = dice.pick([0, 2, 4]);
    return hits(rhythm, 0, 16).map(at => {
      tone = Math.max(-1, Math.min(7, tone + dice.pick([-2, -1, -1, 1, 1, 2])));
      if (at % 4 === 0) tone = dice.pick([0, 2, 4].filter(wanted => Math.abs(wanted - tone) < 4));
      return { at, tone };
    });
  };
  const ideas = [makeIdea(), makeIdea()];
  const order = bars === 8 ? [0, 0, 1, 0] : [0, 1];
  return order.flatMap((which, place) => {
    const idea = ideas[which] ?? [];
    const isLast = place === order.length - 1;
    return idea.map(({ at, tone }, number) => {
      const next = idea[number + 1]?.at ?? 16;
      const closing = isLast && number === idea.length - 1;
      return {
        at: place * 16 + at,
        length: Math.min(next - at, closing ? 6 : 3),
        pitch: toneOf(place * 2 + (at < 8 ? 0 : 1), closing ? 0 : tone, 62),
        level: at % 4 === 0 ? 0.8 : 0.62,
      };
    });
  });
}

function writeArpeggio(dice: Dice, bars: number, voices: (bar: number) => number[]): Note[] {
  const order = dice.pick([
    [0, 1, 2, 1, 3, 2, 1, 2],
    [0, 2, 1, 2, 0, 2, 3, 2],
    [3, 2, 1, 0, 1, 2, 3, 2],
  ]);
  const everySecond = dice.next() < 0.35;
  return Array.from({ length: bars * 8 }, (_, at) => {
    const tones = [...voices(Math.floor(at / 8))].sort((a, b) => a - b);
    const voice = order[at % 8] ?? 0;
    const pitch = (tones[voice % tones.length] ?? 60) + (voice >= tones.length ? 24 : 12);
    return { at, length: 2, pitch, level: at % 8 === 0 ? 0.6 : 0.42 };
  }).filter(note => !everySecond || note.at % 2 === 0);
}

/** Transposes a tone into the octave above `lowest`. */
function intoOctave(pitch: number, lowest: number): number {
  return lowest + ((((pitch - lowest) % 12) + 12) % 12);
}

const figure = (rhythm: string, bar: number, at: number) => rhythm[(bar * 8 + at) % rhythm.length] ?? '.';
const hits = (rhythm: string, bar: number, length = 8) =>
  Array.from({ length }, (_, at) => at).filter(at => rhythm && figure(rhythm, bar, at) !== '.');
const twoBars = (rhythm: string) => rhythm.repeat(16).slice(0, rhythm ? 16 : 0);
