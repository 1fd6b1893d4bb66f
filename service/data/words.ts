import type { Dice } from '../random';

// Words for the random names of generated tracks, artists, stations and playlists.
const QUALITIES = (
  'Amber Borrowed Brass Cardboard Cobalt Crooked Distant Electric Empty Faded Fifth Folded Forgotten Frozen Gentle ' +
  'Gilded Half-Lit Hollow Honest Idle Invisible Little Lonely Lost Lucky Midnight Narrow Northern Open Painted Paper ' +
  'Patient Perfect Plastic Quiet Restless Rusty Salted Second Secret Silver Sleepy Slow Small Southern Spare Stolen ' +
  'Tall Tender Tilted Tin Unsigned Velvet Wandering Warm Wasted Wild Wooden Yellow'
).split(' ');
const THINGS = (
  'Alphabet Anchor Arcade Balcony Bicycle Boulevard Button Calendar Carousel Chimney Coat Compass Corner Curtain ' +
  'Doorbell Engine Envelope Escalator Ferry Fountain Garden Harbour Horizon Island Jacket Kettle Kitchen Ladder ' +
  'Lantern Letter Lighthouse Map Mirror Motel Orchard Parade Pavement Pocket Postcard Promise Radio Railway River ' +
  'Rooftop Shadow Signal Skyline Staircase Stranger Suitcase Sunday Telephone Ticket Tower Umbrella Valley Weekend ' +
  'Window Winter Yard'
).split(' ');
const FIRST_NAMES = (
  'Ada Anouk Ansel Beatriz Bruno Carmen Cyrus Dagny Elias Esme Fabian Freya Gideon Greta Hugo Ilse Ingrid Jonas Juno ' +
  'Kasper Leonie Linus Mabel Magnus Maren Milo Nadia Niko Odette Oskar Petra Quentin Rafael Romy Silas Sunniva Thea ' +
  'Tilda Ulrich Vera Wanda Yara Zeno'
).split(' ');
const LAST_NAMES = (
  'Abernath Ashcombe Bellwether Brandvold Calderay Castelmoor Dunmarrow Eastlake Fennimore Gallowhill Hartmoor ' +
  'Hollenbeck Inglemere Jorvald Kettleby Lindermann Marchbank Merrivale Nightingarde Oakhurst Pellerin Quillfeather ' +
  'Rosendahl Sandoval-Pryce Silverthorn Tidewell Underhay Vallencourt Westerby Windermoor Yarrowby Zellermann'
).split(' ');

export function makeTitle({ pick, next }: Dice): string {
  const form = next();
  if (form < 0.55) return `${pick(QUALITIES)} ${pick(THINGS)}`;
  if (form < 0.75) return `The ${pick(QUALITIES)} ${pick(THINGS)}`;
  if (form < 0.88) return `${pick(THINGS)} in the ${pick(THINGS)}`;
  return `${pick(THINGS)}, ${pick(QUALITIES)}`;
}

export function makeArtist({ pick, next }: Dice): string {
  const form = next();
  if (form < 0.6) return `${pick(FIRST_NAMES)} ${pick(LAST_NAMES)}`;
  if (form < 0.85) return `The ${pick(QUALITIES)} ${several(pick(THINGS))}`;
  return `${pick(FIRST_NAMES)} & the ${several(pick(THINGS))}`;
}

const several = (thing: string) => (/[^aeo]y$/.test(thing) ? `${thing.slice(0, -1)}ies` : `${thing}s`);
