/** "HIP HOP" gives "Hip hop". */
export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

/** "coffee_shop-max" gives "Coffee Shop Max". */
export const toTitleCase = (text: string) =>
  text.replace(/[-_]/g, ' ').replace(/\b[a-z]/g, letter => letter.toUpperCase());
