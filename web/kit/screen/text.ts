/** "hip hop" and "HIP HOP" become "Hip hop". "Hip Hop" and "R&B" stay as they are. */
export function capitalize(text: string): string {
  const isShouted = text === text.toUpperCase() && !/\p{L}&\p{L}/u.test(text);
  return text.charAt(0).toUpperCase() + (isShouted ? text.slice(1).toLowerCase() : text.slice(1));
}

/** "coffee_shop-max" gives "Coffee Shop Max". */
export const toTitleCase = (text: string) =>
  text.replace(/[-_]/g, ' ').replace(/\b[a-z]/g, letter => letter.toUpperCase());
