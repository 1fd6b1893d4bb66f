import {
  Children,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type CSSProperties,
  type ReactNode,
  type RefObject,
} from 'react';
import { getAvailableGridWidth, watchGridSize } from './gridSizing';
import { ChevronLeftIcon, ChevronRightIcon } from './icons/signIcons';
import { onLayoutAnimationStart } from './layoutSignal';
import './HorizontalScroller.css';

type HorizontalScrollerProps = {
  /** Each child is one card. */
  children: ReactNode;
  /** Of the row; `--min-column-width` of its style sheet says how narrow cards may get. */
  className?: string;
  hideFade?: boolean;
  /** Cards drawn beyond each edge of the view. */
  overscan?: number;
  /** Called again and again while the end is near: whoever loads already must not listen. */
  onReachEnd?: () => void;
};

/** Shorter rows are drawn whole. */
const WINDOWED_ABOVE = 6;
const GAP = 10;
/** How much of one more card shows that the row goes on. */
const PEEK = 0.3;
const FIRST_PITCH = 190;
const ARROWS_STAY_MS = 700;

/** A row of cards that scrolls sideways; only the cards near the view are drawn. */
export function HorizontalScroller({
  children,
  className = '',
  hideFade = false,
  overscan = 4,
  onReachEnd,
}: HorizontalScrollerProps) {
  const cards = Children.toArray(children);
  const count = cards.length;
  const viewport = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);

  const [canGoBack, setCanGoBack] = useState(false);
  const [canGoOn, setCanGoOn] = useState(false);
  const [isHovered, setIsHovered] = useState(false);
  const [isMoving, setIsMoving] = useState(false);
  const rest = useRef(0);

  const [columnWidth, setColumnWidth] = useState<number>();
  const [pitch, setPitch] = useState(FIRST_PITCH);
  const [start, setStart] = useState(0);
  const [end, setEnd] = useState(() => Math.ceil(innerWidth / FIRST_PITCH) + 2 * overscan);

  /** `widthChange` is what a side panel is about to give or take. */
  const fitColumns = useEffectEvent((widthChange = 0) => {
    if (!viewport.current || !content.current) return;
    const style = getComputedStyle(content.current);
    const least = parseFloat(style.getPropertyValue('--min-column-width')) || 0;
    const gap = parseFloat(style.columnGap) || GAP;
    const width = viewport.current.clientWidth + widthChange;
    const edge = parseFloat(getComputedStyle(viewport.current).paddingLeft) || 0;
    const available = getAvailableGridWidth(viewport.current, width) - edge;
    const fitted = least > 0 && width > edge ? fitColumn(width - edge, available, least, gap) : undefined;
    setColumnWidth(before => (isClose(before, fitted) ? before : fitted));
  });

  const look = useEffectEvent((widthChange = 0) => {
    if (!viewport.current || !content.current) return;
    const { scrollLeft, clientWidth, scrollWidth } = viewport.current;
    if (clientWidth === 0) return; // not laid out
    const right = scrollLeft + Math.max(clientWidth, clientWidth + widthChange);
    const measured = measureItemPitch(content.current) ?? pitch;
    setCanGoBack(scrollLeft > 4);
    setCanGoOn(right < scrollWidth - 4);
    setPitch(before => (isClose(before, measured) ? before : measured));
    const first = Math.max(0, Math.floor(scrollLeft / measured) - overscan);
    setStart(first);
    setEnd(first + Math.ceil((right - scrollLeft) / measured) + 2 * overscan);
    if (scrollWidth > right - scrollLeft && right >= scrollWidth - 2 * measured) onReachEnd?.();
  });

  useLayoutEffect(() => fitColumns(), [count]);
  useLayoutEffect(() => look(), [count, columnWidth]);

  const showArrows = useEffectEvent(() => {
    setIsMoving(true);
    clearTimeout(rest.current);
    rest.current = window.setTimeout(() => setIsMoving(false), ARROWS_STAY_MS);
  });

  useEffect(() => {
    const element = viewport.current;
    if (!element) return;
    const unwatch = watchGridSize(element, () => {
      fitColumns();
      look();
    });
    // The cards take their final size at once, while the panel still moves.
    const offStart = onLayoutAnimationStart(widthChange => {
      fitColumns(widthChange);
      if (widthChange > 0) look(widthChange);
    });

    const stop = new AbortController();
    const options = { passive: true, signal: stop.signal };
    element.addEventListener('scroll', () => look(), options);
    element.addEventListener('focusin', showWhole, options);
    for (const sign of ['scroll', 'wheel', 'touchstart', 'touchmove']) {
      element.addEventListener(sign, () => showArrows(), options);
    }
    return () => {
      unwatch();
      offStart();
      stop.abort();
      clearTimeout(rest.current);
    };
  }, []);

  const isWindowed = count > WINDOWED_ABOVE;
  const isActive = isHovered || isMoving;
  const fades = hideFade ? '' : `${canGoBack ? 'fades-left' : ''} ${canGoOn ? 'fades-right' : ''}`;
  const size: CSSProperties & Record<`--${string}`, string | undefined> = {
    '--hs-column-width': columnWidth ? `${columnWidth}px` : undefined,
    '--rest-before': isWindowed ? `${start * pitch}px` : undefined,
    '--rest-after': isWindowed ? `${Math.max(0, count - end) * pitch}px` : undefined,
  };
  return (
    <div
      className="horizontal-scroll-grid"
      onPointerEnter={() => setIsHovered(true)}
      onPointerLeave={({ pointerType }) => {
        setIsHovered(false);
        // A finger leaves whenever it is lifted, and the row scrolls on.
        if (pointerType !== 'touch') setIsMoving(false);
      }}
    >
      <div
        ref={viewport}
        role="region"
        aria-label="Scrollable content"
        className={`horizontal-scroll-grid__viewport ${fades}`}
      >
        <div ref={content} className={`horizontal-scroll-grid__content ${className}`} style={size}>
          {isWindowed ? cards.slice(start, end) : cards}
        </div>
      </div>
      <Arrow side="left" isVisible={canGoBack && isActive} viewport={viewport} />
      <Arrow side="right" isVisible={canGoOn && isActive} viewport={viewport} />
    </div>
  );
}

/** By itself the browser leaves a card alone of which a part is in view. */
function showWhole({ target }: FocusEvent) {
  if (target instanceof Element && target.matches(':focus-visible'))
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

const isClose = (before: number | undefined, now: number | undefined) =>
  before === now || Math.abs((before ?? NaN) - (now ?? NaN)) < 0.5;

/**
 * The width of a card, so that whole cards and a part of the next one fill the row. `available` decides how
 * many they are: a page that loses width to a side panel gets narrower cards, not fewer.
 */
export function fitColumn(width: number, available: number, least: number, gap: number) {
  const whole = Math.max(1, Math.floor((Math.max(least, available) - PEEK * least) / (least + gap)));
  return (width - whole * gap) / (whole + PEEK);
}

/** From the left edge of one card to the next one's; null while no card has a size. */
export function measureItemPitch(content: HTMLElement): number | null {
  const boxes = [...content.children].map(card => card.getBoundingClientRect()).filter(box => box.width > 0);
  const [first, second] = boxes;
  if (!first) return null;
  const gap = parseFloat(getComputedStyle(content).columnGap) || GAP;
  const pitch = second ? Math.abs(second.left - first.left) : first.width + gap;
  return pitch > 1 ? pitch : null;
}

type Side = 'left' | 'right';

type ArrowProps = { side: Side; isVisible: boolean; viewport: RefObject<HTMLDivElement | null> };

function Arrow({ side, isVisible, viewport }: ArrowProps) {
  const Icon = side === 'left' ? ChevronLeftIcon : ChevronRightIcon;
  const scroll = () => {
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
    const left = side === 'left' ? 0 : viewport.current?.scrollWidth;
    viewport.current?.scrollTo({ left, behavior: isCalm ? 'instant' : 'smooth' });
  };
  return (
    <button
      type="button"
      aria-label={side === 'left' ? 'Scroll to start' : 'Scroll to end'}
      aria-hidden={!isVisible}
      tabIndex={isVisible ? 0 : -1}
      className={`horizontal-scroll-grid__arrow horizontal-scroll-grid__arrow--${side} ${isVisible ? 'is-visible' : ''}`}
      onClick={scroll}
    >
      <Icon />
    </button>
  );
}
