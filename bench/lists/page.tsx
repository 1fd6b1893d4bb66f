/*
 * Renders the page on which the list measure clicks and scrolls. The data of all lists is created
 * while the module loads, so a click pays for rendering and not for the data. `Lists` keeps the
 * name of the chosen list in its state and mounts one list at a time, within the store, router and
 * theme providers set up at the end.
 */
import { ConfigProvider } from 'antd';
import { useRef, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { createStores } from '../../web/core/store/store';
import { ActionMenuDropdown } from '../../web/kit/menus/ActionMenuDropdown';
import { IconButton } from '../../web/kit/buttons/IconButton';
import { HeartIcon, MoreIcon } from '../../web/kit/icons/actionIcons';
import { LazyImage } from '../../web/kit/pictures/LazyImage';
import { orvaliaTheme } from '../../web/kit/theme/theme';
import '../../web/kit/theme/tokens.css';
import { VirtualList } from '../../web/kit/lists/VirtualList';
import { MediaItemList } from '../../web/media/MediaItemList';
import type { PlayerState } from '../../web/playback/state/playerTypes';
import { sampleStation } from '../../web/shell/kit/sampleMedia';
import { startTexts } from '../../web/texts/language';

// Each list is rendered when its button is clicked, as if its data had just arrived.

const ROWS = Array.from({ length: 5000 }, (_, at) => ({ id: `t${at}`, title: `Song ${at}` }));
const STATIONS = Array.from({ length: 200 }, (_, at) =>
  sampleStation(`s${at}`, `Station ${at}`, '', 'waves'),
);
/**
 * The labels serve as keys too, so they have to differ.
 */
const MENU = ['Add to playlist', 'Add to queue', 'Report track'].map(label => ({ key: label, label }));
const DRAWINGS = ['waves', 'moon', 'keys', 'cups', 'leaves', 'bridge', 'lamp', 'dots'];

/**
 * The same server under another host name, which the browser treats as a different origin. If the
 * page is already open under the numeric address, nothing changes.
 */
const files = location.origin.replace('localhost', '127.0.0.1');
const doNothing = () => {};

/**
 * Defined outside the component, so the list gets the same function at every render. Row 10 shows
 * `keys-1`, from 10 % 8 = 2 and 10 % 9 = 1. As 8 and 9 share no divisor, the pictures repeat only
 * after 72 rows. The height of 64 has to agree with the list's `itemHeight`.
 */
const drawRow = ({ title }: (typeof ROWS)[number], index: number) => (
  <ActionMenuDropdown items={MENU}>
    <div className="bench-row" style={{ display: 'flex', alignItems: 'center', gap: 12, height: 64 }}>
      <LazyImage
        src={`${files}/covers/${DRAWINGS[index % 8]}-${index % 9}`}
        alt=""
        wrapperStyle={{ width: 44, height: 44 }}
      />
      <span style={{ flex: 1 }}>{title}</span>
      <IconButton label={`Like ${title}`} icon={<HeartIcon />} onClick={doNothing} />
      <ActionMenuDropdown items={MENU} trigger={['click']}>
        <IconButton label={`More options for ${title}`} icon={<MoreIcon />} onClick={doNothing} />
      </ActionMenuDropdown>
    </div>
  </ActionMenuDropdown>
);

function Lists() {
  const [shown, setShown] = useState('');
  // The list scrolls within `main` instead of the window, so it gets this element to follow its
  // position.
  const page = useRef<HTMLDivElement>(null);
  // `bench/lists.ts` finds the buttons by their exact text, the scrolling element by the id `page`
  // and the rows by `bench-row`, so these names have to change in both places. The bare block is
  // 64 × 5,000 = 320,000 pixels high, the same as all rows together.
  return (
    <main ref={page} id="page" style={{ height: '100vh', overflow: 'auto' }}>
      {['tracks', 'cards', 'bare'].map(name => (
        <button key={name} type="button" onClick={() => setShown(name)}>
          {name}
        </button>
      ))}
      {shown === 'tracks' && (
        <VirtualList
          items={ROWS}
          itemHeight={64}
          overscan={8}
          scrollElement={page}
          getKey={({ id }) => id}
          renderItem={drawRow}
        />
      )}
      {shown === 'cards' && <MediaItemList items={STATIONS} horizontalScroll />}
      {shown === 'bare' && <div className="bench-row" style={{ height: 64 * ROWS.length }} />}
    </main>
  );
}

startTexts({});
const player: Partial<PlayerState> = { playing: false, mediaToPlay: null, currentTrack: null };
/**
 * The reducer returns its state unchanged for every action, so the player stays at rest during a
 * measurement. Its state has just three fields, which the cast hides from the compiler.
 */
const { store } = createStores({
  playerReducer: state => state ?? (player as PlayerState),
  preloadedState: {},
});
const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <Provider store={store}>
      <ConfigProvider theme={orvaliaTheme} wave={{ disabled: true }}>
        <MemoryRouter>
          <Lists />
        </MemoryRouter>
      </ConfigProvider>
    </Provider>,
  );
