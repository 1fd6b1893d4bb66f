/** A copy in random order; every order is equally likely. */
export const shuffleItems = <T>(items: readonly T[]): T[] =>
  items
    .map(item => ({ item, place: Math.random() }))
    .sort((a, b) => a.place - b.place)
    .map(({ item }) => item);
