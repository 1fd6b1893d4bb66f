import { createCache, StyleProvider } from '@ant-design/cssinjs';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { useAppSelector } from '../../core/store/hooks';
import { mainStore } from '../../core/store/mainStore';
import { ignoreSecondClicks } from '../../kit/buttons/doubleClicks';
import { MiniPlayerContent } from './MiniPlayerContent';

const SIZE = { width: 250, height: 400 };

/** Makes URLs absolute: a copied style sheet has no URL that they could be relative to. */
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
    // Scripts can't read the rules of style sheets from other origins. So these are linked instead of copied.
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
 * Opens the mini player in a picture-in-picture window. It has its own React root, because the playing bar unmounts on
 * some pages.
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
      {/* Inserts the styles of Ant Design into the picture-in-picture window. */}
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
