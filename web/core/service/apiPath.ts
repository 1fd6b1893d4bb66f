/**
 * Template tag for request paths: `` apiPath`/zones/${id}` ``. Ids may come from the page's URL, so each one must be a
 * single segment: ".." would lead to another endpoint, "" to the list.
 */
export function apiPath(parts: TemplateStringsArray, ...values: string[]): string {
  return parts.reduce((path, part, index) => {
    const value = values[index - 1] ?? '';
    if (value === '' || value === '.' || value === '..') throw new Error(`Not a path segment: "${value}"`);
    return path + encodeURIComponent(value) + part;
  });
}
