// @vitest-environment happy-dom
import { describe, expect, it, vi } from 'vitest';
import { detectOperatingSystem, getPlatformTag, isDefaultCoverImage, isDesktopApp } from './config';

const IPAD = 'Mozilla/5.0 (iPad; CPU OS 17_0 like Mac OS X) Macintosh';
const ANDROID = 'Mozilla/5.0 (Linux; Android 14)';

describe('the operating system', () => {
  it.each([
    { agent: IPAD, platform: 'MacIntel', system: 'ios' },
    { agent: ANDROID, platform: 'Linux armv8l', system: 'android' },
    { agent: 'Mozilla/5.0', platform: 'MacIntel', system: 'macos' },
    { agent: 'Mozilla/5.0 (Windows NT 10.0)', platform: '', system: 'windows' },
    { agent: 'Mozilla/5.0', platform: 'Linux x86_64', system: 'linux' },
    { agent: 'Mozilla/5.0', platform: 'PlayStation', system: 'web' },
  ])('is $system on $platform', ({ agent, platform, system }) => {
    vi.stubGlobal('navigator', { userAgent: agent, platform });
    expect(detectOperatingSystem()).toBe(system);
  });
});

it.each([
  { flag: true, isDesktop: true, tag: 'desktop' },
  { flag: 'true', isDesktop: false, tag: 'web' },
  { flag: 1, isDesktop: false, tag: 'web' },
])('the host flag $flag means desktop: $isDesktop', ({ flag, isDesktop, tag }) => {
  vi.stubGlobal('IN_DESKTOP_ENV', flag);
  expect([isDesktopApp(), getPlatformTag()]).toEqual([isDesktop, tag]);
});

it('reads known settings from the HTML, and ignores others', async () => {
  vi.resetModules();
  const settings = {
    API_URL: 'https://api.example.com/api',
    ELEVENLABS_AGENT_ID: '  ',
    CLIENT_ID: '',
    OTHER: 'x',
  };
  document.head.innerHTML = `<script id="settings" type="application/json">${JSON.stringify(settings)}</script>`;
  const { AppConfig, isAiAssistantConfigured } = await import('./config');
  expect(AppConfig.API_URL).toBe('https://api.example.com/api');
  expect(AppConfig.CLIENT_ID).toMatch(/^[0-9a-f]{24}$/);
  expect(AppConfig).not.toHaveProperty('OTHER');
  expect(isAiAssistantConfigured()).toBe(false);
});

it('recognises default covers by their file name', () => {
  const covers = [
    '',
    ' ',
    undefined,
    'https://x/default.jpg?v=2',
    'https://x/default.jpg.png',
    'https://x/a.jpg',
  ];
  expect(covers.map(isDefaultCoverImage)).toEqual([true, true, true, true, false, false]);
});
