// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import i18next, { type TOptions } from 'i18next';
import { useTranslation } from 'react-i18next';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { changeInterfaceLanguage, normalizeLanguageCode, startTexts } from './language';
import { RichText, type Values } from './RichText';

const swedish = vi.hoisted(() => ({ load: vi.fn<() => Promise<object>>() }));
vi.mock('./sv/swedishTexts', () => swedish.load());
vi.mock('./de/germanTexts', () => ({ default: {} }));

startTexts({ playerName: 'Tessiv' });

/** Returns the text that a component renders for this key. */
function shown(namespaces: string | string[], key: string, options: TOptions = {}) {
  const Screen = () => useTranslation(namespaces).t(key, options);
  const { container, unmount } = render(<Screen />);
  const text = container.textContent;
  unmount();
  return text;
}

describe('look-up', () => {
  const device = { zone: 'device', context: 'device' };
  const team = { location: 'team', context: 'team' };

  it.each([
    ['locations', 'Add zone', { zone: 'Zone', context: 'zone' }, 'Add a new Zone'],
    ['locations', 'Add zone', { zone: 'Device', context: 'device' }, 'Add a new Device'],
    ['locations', 'brandAdminEmptyTitle', team, "You haven't invited your first team yet"],
    ['playingBar', 'Select a zone', { ...device, context: 'team' }, 'Select a device'],
    ['order', 'RESULTS', { count: 1 }, '1 result'],
    ['order', 'RESULTS', { count: 0 }, '0 results'],
    ['order', 'RESULTS', { count: 3 }, '3 results'],
    ['playlist', 'playlistImportResultStatusReady', { count: 1 }, '1 track ready to play'],
    ['playlist', 'playlistImportResultStatusReady', { count: 12 }, '12 tracks ready to play'],
    [['search', 'navbar'], 'searchLibrary', {}, 'Search in your library'],
    ['permissions', 'account:Language', {}, 'Language'],
    ['home', 'footer.about', {}, 'About'],
    ['meta', 'home.title', {}, 'Home'],
    ['pricing', 'Everything in Summit, plus:', {}, 'Everything in Summit, plus:'],
    ['zones', 'dudezid', {}, 'Tessiv'],
    ['zones', 'dudezid', { playerName: 'Mine' }, 'Mine'],
    ['playlist', "{{name}}'s station", { name: 'Late \u202Eeci' }, "\u2068Late \u202Eeci\u2069's station"],
    ['playlist', "{{name}}'s station", { name: 'Tom & "<b>Jerry</b>"' }, `Tom & "<b>Jerry</b>"'s station`],
    [
      'playlist',
      "{{name}}'s station",
      { name: '{{playerName}} $t(Add)' },
      "{{playerName}} $t(Add)'s station",
    ],
    ['playlist', "{{name}}'s station", {}, "{{name}}'s station"],
    ['errors', 'example.com: not found', {}, 'example.com: not found'],
    ['titles', 'get_app', { defaultValue: 'Get {{app}}', app: 'it' }, 'Get it'],
  ])('%s, %s with %j', (namespaces, key, options, text) => {
    expect(shown(namespaces, key, options)).toBe(text);
  });
});

describe('rich text', () => {
  const tags = { deviceChip: <i />, bold: <strong />, playChip: <u /> };
  const html = (textKey: string, values?: Values, ns = 'playingBar') =>
    render(<RichText ns={ns} textKey={textKey} values={values} tags={tags} />).container.innerHTML;

  it('shows a name that contains tags as text', () => {
    expect(html('This zone is linked to the device', { device: 'Bar </deviceChip> <b>1</b>' })).toBe(
      'This zone is linked to <i>Bar &lt;/deviceChip&gt; &lt;b&gt;1&lt;/b&gt;</i>.',
    );
  });

  it('shows the text of a tag that has no element', () => {
    expect(html('dudezidControls')).toMatch(/^You can <u>play<\/u>, pause, .* sent to the Tessiv\.$/);
  });
});

describe('change of language', () => {
  const inSwedish = { default: { navbar: { Home: 'Hem' } } };

  afterEach(() => {
    vi.restoreAllMocks();
    return act(() => changeInterfaceLanguage('en'));
  });

  it('shows English if a language fails to load, and retries next time', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    swedish.load.mockRejectedValue(new Error('blocked'));
    await changeInterfaceLanguage('sv');
    expect([i18next.language, shown('navbar', 'Home')]).toEqual(['en', 'Home']);
    expect(warn).toHaveBeenCalledExactlyOnceWith(
      'Failed to load language resources for "sv":',
      expect.any(Error),
    );

    vi.resetModules();
    swedish.load.mockReset().mockResolvedValue(inSwedish);
    await changeInterfaceLanguage('sv');
    expect(shown('navbar', 'Home')).toBe('Hem');
    expect(shown('navbar', 'Browse')).toBe('Browse');

    await changeInterfaceLanguage('en');
    await changeInterfaceLanguage('sv');
    expect(swedish.load).toHaveBeenCalledOnce();
  });

  it('re-renders components, and the last of two quick changes counts', async () => {
    const Screen = () => useTranslation('navbar').t('Home');
    const { container } = render(<Screen />);
    await act(() => changeInterfaceLanguage('es'));
    expect(container.textContent).toBe('Inicio');

    await act(() => Promise.all([changeInterfaceLanguage('fr'), changeInterfaceLanguage('en')]));
    expect([i18next.language, container.textContent]).toEqual(['en', 'Home']);
  });

  it('uses the English text if a plural form is missing', async () => {
    await changeInterfaceLanguage('cs');
    i18next.addResourceBundle('en', 'sample', {
      DOORS_one: '{{count}} door',
      DOORS_other: '{{count}} doors',
    });
    i18next.addResourceBundle('cs', 'sample', { DOORS_one: '{{count}} dveře' });
    expect([1, 3].map(count => shown('sample', 'DOORS', { count }))).toEqual(['1 dveře', '3 doors']);
  });

  it('accepts a language without texts, but no unknown one', async () => {
    await changeInterfaceLanguage('de');
    expect([i18next.language, shown('navbar', 'Home')]).toEqual(['de', 'Home']);
    await changeInterfaceLanguage('pt');
    expect(i18next.language).toBe('en');
  });

  it.each([
    ['de-AT', 'de'],
    [' SV ', 'sv'],
    ['pt-BR', null],
    ['', null],
    [undefined, null],
  ])('converts the code %j to %j', (code, language) => {
    expect(normalizeLanguageCode(code)).toBe(language);
  });
});
