/*
 * Turns a free description of music into a suggested station by looking for known words, without
 * any request. The tempo is found first, because its lower bound selects the genres when the text
 * names none.
 */
import type { Station } from './records';
import type { World } from './world';

/**
 * The first matching row wins, so "calm party" gives 115 to 160. Each lower bound must also be a
 * key of `GENRES_FOR_TEMPO`, or the suggestion may have no genres.
 */
const TEMPOS: [RegExp, [number, number]][] = [
  [/\b(party|dance|energetic|fast|workout|club)\b/, [115, 160]],
  [/\b(happy|upbeat|lively|cheerful|fun|bright)\b/, [90, 125]],
  [/\b(calm|quiet|soft|slow|sleep|spa|relax\w*)\b/, [0, 65]],
  [/\b(lounge|chill|evening|dinner|cosy|warm)\b/, [55, 95]],
];

const GENRES_FOR_TEMPO = new Map([
  [0, ['chillout', 'nature', 'jazz-piano']],
  [55, ['lounge', 'bossa-nova', 'soul']],
  [90, ['pop', 'indie-groove', 'disco']],
  [115, ['dance', 'house-club', 'electronic']],
]);

const LANGUAGES = ['english', 'french', 'german', 'latino', 'italian'];

type Suggestion = Pick<Station, 'name' | 'description' | 'languages' | 'genres' | 'bpmRange' | 'targetGroup'>;

/** Finds genres, languages and tempo in a user's description of the music. */
export function suggestStation({ genres }: World, prompt: string): Suggestion {
  const wanted = prompt.toLowerCase();
  const bpmRange = TEMPOS.find(([words]) => words.test(wanted))?.[1] ?? [55, 95];
  // `jazz-piano` is found as "jazz piano" or with its hyphen. Parts of words count too, so a genre
  // `pop` would match "popular".
  const named = genres
    .map(genre => genre.name)
    .filter(name => wanted.includes(name.replaceAll('-', ' ')) || wanted.includes(name));
  const languages = LANGUAGES.filter(language => wanted.includes(language));
  const sentence = prompt.trim().replace(/\s+/g, ' ');
  return {
    name: sentence.split(' ').slice(0, 4).join(' '),
    description: sentence,
    languages: languages.length ? languages : ['english'],
    genres: named.length ? named : (GENRES_FOR_TEMPO.get(bpmRange[0]) ?? []),
    bpmRange,
    targetGroup: { ageGroup: ['25-34', '35-49'], gender: 'manWoman', styles: ['mainstream'] },
  };
}
