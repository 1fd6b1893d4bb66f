import { expect, it } from 'vitest';
import { withPolicy } from './pagePolicy.mjs';

const entry = `<meta http-equiv="Content-Security-Policy" content="object-src 'none'"><title>Orvalia</title>`;
const settings = {
  API_URL: 'https://api.test/api',
  ADDRESS_LOOKUP_URL: 'https://geo.test/api',
  SOUND_HOSTS: 'https://a.test https://*.b.test',
};

const readPolicy = (given: Record<string, string>, place: 'web' | 'desktop') => {
  const policy = /content="([^"]*)"/.exec(withPolicy(entry, { ...settings, ...given }, place))?.[1] ?? '';
  return Object.fromEntries(policy.split('; ').map(rule => [rule.split(' ')[0], rule.split(' ').slice(1)]));
};

it.each([
  {
    place: 'web' as const,
    hosts: ["'self'", 'https://api.test', 'https://geo.test', 'https://a.test', 'https://*.b.test'],
  },
  { place: 'desktop' as const, hosts: ['orvalia-offline:', 'https://api.test', 'https://geo.test'] },
])('the $place page asks only hosts of its settings, and runs only its own scripts', ({ place, hosts }) => {
  expect(readPolicy({}, place)).toEqual({
    'script-src': ["'self'", 'blob:', "'wasm-unsafe-eval'"],
    'connect-src': [...hosts, 'blob:', 'data:'],
    'object-src': ["'none'"],
    'base-uri': ["'self'"],
  });
});

it('an outside feature brings its hosts with its setting, and those of the web alone no others', () => {
  const given = {
    ANALYTICS_ID: 'a',
    ELEVENLABS_AGENT_ID: 'e',
    ASSISTANT_SCRIPT_URL: 'https://talk.test/x.js',
  };
  const scriptsOn = (place: 'web' | 'desktop') => readPolicy(given, place)['script-src'];
  expect(scriptsOn('web')).toContain('https://www.googletagmanager.com');
  expect(scriptsOn('desktop')).toEqual(["'self'", 'https://talk.test', 'blob:', "'wasm-unsafe-eval'"]);
});
