/**
 * Template tag for request paths: `` apiPath`/zones/${id}` ``. Ids come from addresses too, so each
 * value stays one segment: ".." would reach another resource, "" the list.
 */
export function apiPath(parts: TemplateStringsArray, ...values: string[]): string {
  return parts.reduce((path, part, index) => {
    const value = values[index - 1] ?? '';
    if (value === '' || value === '.' || value === '..') throw new Error(`Not a path segment: "${value}"`);
    return path + encodeURIComponent(value) + part;
  });
}
