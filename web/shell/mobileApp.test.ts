import { expect, it } from 'vitest';
import { buildAndroidIntentUrl, isSafeAppLink } from './mobileApp';

it.each([
  ['orvalia://playlist/p1', true],
  ['Orvalia://playlist/p1', true],
  ['https://evil.example', false],
  ['javascript:alert(1)', false],
  ['data:text/html,x', false],
  ['intent://x#Intent;end', false],
  ['playlist/p1', false],
])('allows the link %s: %s', (link, isSafe) => {
  expect(isSafeAppLink(link)).toBe(isSafe);
});

it.each([
  ['orvalia://', 'intent://open#Intent;scheme=orvalia;'],
  ['orvalia://playlist/p1', 'intent://playlist/p1#Intent;scheme=orvalia;'],
  ['orvalia://a#Intent;package=evil', 'intent://a%23Intent%3Bpackage=evil#Intent;scheme=orvalia;'],
])('asks Android to open %s', (target, start) => {
  const url = buildAndroidIntentUrl(target, 'https://play.example/?a=1&openApp=0');
  expect(url).toBe(`${start}S.browser_fallback_url=https%3A%2F%2Fplay.example%2F%3Fa%3D1%26openApp%3D0;end`);
});
