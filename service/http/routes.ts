/*
 * Compiles a table of routes once into regular expressions, sorted by rank, and returns a function
 * that gives the first route whose method and path both match. Path parameters stay encoded until
 * a handler asks for them.
 */
import { refuse } from './refusal';

interface Found<H> {
  pattern: string; // "/zones/:id"
  handler: H;
  param: (name: string) => string;
}

/**
 * Returns a function that finds the handler of a request in a table with keys like "GET /zones/:id". Literal segments
 * win over parameters: "/playlists/shared" before "/playlists/:id".
 */
export function makeRouter<H>(table: Record<string, H>) {
  const routes = Object.entries(table)
    .map(([key, handler]) => {
      const [method = '', pattern = ''] = key.split(' ');
      return { method, pattern, handler, expression: patternToExpression(pattern), rank: rank(pattern) };
    })
    .toSorted((a, b) => (a.rank < b.rank ? -1 : 1));

  return (method: string, path: string): Found<H> | undefined => {
    const place = withoutFinalSlash(path);
    for (const route of routes) {
      if (route.method !== method) continue;
      const match = route.expression.exec(place);
      if (!match) continue;
      const { groups = {} } = match;
      return {
        pattern: route.pattern,
        handler: route.handler,
        // Decodes on demand, so a malformed escape such as "%zz" gives a 400 only if the handler
        // reads that parameter.
        param: name => decode(groups[name] ?? refuse(404, `The address has no "${name}".`)),
      };
    }
    return undefined;
  };
}

export const withoutFinalSlash = (path: string) => (path.length > 1 ? path.replace(/\/$/, '') : path);

/** "/audio/:id.wav" matches "/audio/65a1.wav"; a final "*" matches the rest. */
export function patternToExpression(pattern: string) {
  // Escaping has to come first, or it would break the groups added next. "/audio/:id.wav" becomes
  // "/audio/(?<id>[^/]+)\.wav".
  const source = withoutFinalSlash(pattern)
    .replace(/[.?+^$()[\]{}|\\]/g, '\\$&')
    .replace(/:(\w+)/g, '(?<$1>[^/]+)')
    .replace(/\*$/, '.*');
  return new RegExp(`^${source}$`);
}

/**
 * "/playlists/shared" gives "000" and "/playlists/:id" gives "001", so the literal one sorts
 * first. The leftmost difference decides.
 */
const rank = (pattern: string) =>
  pattern
    .split('/')
    .map(segment => (segment.startsWith(':') ? '1' : '0'))
    .join('');

function decode(segment: string) {
  try {
    return decodeURIComponent(segment);
  } catch {
    return refuse(400, `"${segment}" is no valid part of an address.`);
  }
}
