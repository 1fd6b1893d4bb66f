import { expect, it } from 'vitest';
import { withoutSecrets } from './addresses';

it.each([
  [
    'https://play.example/impersonate/%7B%22token%22%7D?redirect=/a',
    'https://play.example/impersonate?redirect=/a',
  ],
  ['GET /search?a=1&token=abc&b=2 failed', 'GET /search?a=1&token=&b=2 failed'],
  ['/login#account-auth=abc', '/login#account-auth='],
  ['/search/impersonate?q=token', '/search/impersonate?q=token'],
])('removes sessions from "%s"', (text, clean) => {
  expect(withoutSecrets(text)).toBe(clean);
});
