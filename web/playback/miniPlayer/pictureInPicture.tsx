import { createCache, StyleProvider } from '@ant-design/cssinjs';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { useAppSelector } from '../../core/store/hooks';
import { mainStore } from '../../core/store/mainStore';
import { ignoreSecondClicks } from '../../kit/buttons/doubleClicks';
import { MiniPlayerContent } from './MiniPlayerContent';

const SIZE = { width: 250, height: 400 };

/** Addresses in a sheet are relative to its own, which its copy doesn't have. */
const toAbsolute = (css: string, base: string) =>
  css.replace(
    /url\("(?!data:|#)([^"]+)"\)/g,
    (_, address: string) => `url("${new URL(address, base).href}")`,
  );

function copySheet(sheet: CSSStyleSheet, target: Document) {
  try {
    const style = target.createElement('style');
    const rules = [...sheet.cssRules].map(({ cssText }) => cssText).join('\n');
    style.textContent = toAbsolute(rules, sheet.href ?? document.baseURI);
    target.head.append(style);
  } catch {
    // From elsewhere: its rules can't be read, but it can be loaded again.
    const link = target.createElement('link');
    Object.assign(link, {
      rel: 'stylesheet',
      href: sheet.href,
      type: sheet.type,
      media: sheet.media.mediaText,
    });
    target.head.append(link);
  }
}

/**
 * A small window of the browser that stays above all others. It has a root of its own, since the playing
 * bar comes and goes with the pages.
 */
export async function openPictureInPicture(): Promise<void> {
  const pipWindow = await window.documentPictureInPicture.requestWindow(SIZE);
  const target = pipWindow.document;
  target.documentElement.lang = document.documentElement.lang;
  for (const sheet of document.styleSheets) copySheet(sheet, target);
  ignoreSecondClicks(pipWindow);
  const root = createRoot(target.body);
  root.render(
    <Provider store={mainStore()}>
      {/* What the component library draws there brings its styles to that document. */}
      <StyleProvider container={target.head} cache={createCache()}>
        <WindowTitle />
        <MiniPlayerContent pipWindow={pipWindow} />
      </StyleProvider>
    </Provider>,
  );
  pipWindow.addEventListener('pagehide', () => root.unmount(), { once: true });
}

function WindowTitle() {
  const title = useAppSelector(({ player: { currentTrack } }) =>
    currentTrack ? `${currentTrack.title} - ${currentTrack.artistName}` : 'Orvalia',
  );
  return <title>{title}</title>;
}
