import {
  Children,
  useContext,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type CSSProperties,
  type ReactNode,
  type RefObject,
} from 'react';
import { useTranslation } from 'react-i18next';
import { watchGridSize } from './gridSizing';
import { ChevronLeftIcon, ChevronRightIcon } from '../icons/signIcons';
import { onLayoutAnimationStart } from './layoutSignal';
import { RowTitle } from './rowTitle';
import { findView, guessSize, isSameView, measureSize, updateSize } from './scrollerSize';
import './HorizontalScroller.css';

type HorizontalScrollerProps = {
  /** Each child is one card. */
  children: ReactNode;
  /** The style sheet of this class sets the minimum width of a card, `--min-column-width`. */
  className?: string;
  hideFade?: boolean;
  /** Number of cards rendered beyond each edge of the view. */
  overscan?: number;
  /** Called after each scroll near the last card, even while more cards are loading. */
  onReachEnd?: () => void;
};

/** Rows with at most this many cards are rendered completely. */
const WINDOWED_ABOVE = 6;
const ARROWS_STAY_MS = 700;

/** A row of cards that scrolls sideways. Only the cards near the view are rendered. */
export function HorizontalScroller({
  children,
  className = '',
  hideFade = false,
  overscan = 4,
  onReachEnd,
}: HorizontalScrollerProps) {
  const { t } = useTranslation('controls');
  const title = useContext(RowTitle);
  const cards = Children.toArray(children);
  const count = cards.length;
  const viewport = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);

  const [size, setSize] = useState(guessSize);
  const [view, setView] = useState(() => findView(size, 0, count));
  // Cards beyond the edges are rendered a moment later, so that the page appears sooner.
  const ahead = useDeferredValue(overscan, 0);
  const [isHovered, setIsHovered] = useState(false);
  const [isMoving, setIsMoving] = useState(false);
  const rest = useRef(0);

  const look = useEffectEvent((now = size, widthChange = 0) => {
    if (!viewport.current) return;
    const seen = { ...now, width: now.width + Math.max(0, widthChange) };
    const next = findView(seen, viewport.current.scrollLeft, count);
    setView(before => (isSameView(before, next) ? before : next));
    if (next.isNearEnd) onReachEnd?.();
  });

  /** `widthChange`: how many pixels wider the page gets because a side panel closes; negative if one opens. */
  const measure = useEffectEvent((widthChange = 0) => {
    const measured =
      viewport.current && content.current && measureSize(viewport.current, content.current, widthChange);
    if (!measured) return;
    setSize(before => updateSize(before, measured));
    look(measured, widthChange);
  });

  useLayoutEffect(() => measure(), [count]);

  const isWindowed = count > WINDOWED_ABOVE;

  const showArrows = useEffectEvent(() => {
    setIsMoving(true);
    clearTimeout(rest.current);
    rest.current = window.setTimeout(() => setIsMoving(false), ARROWS_STAY_MS);
  });

  useEffect(() => {
    const element = viewport.current;
    if (!element) return;
    const unwatch = watchGridSize(element, () => measure());
    // The cards get their final width at once, while the panel is still moving.
    const offStart = onLayoutAnimationStart(widthChange => measure(widthChange));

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

  const { pitch, columnWidth } = size;
  const { canGoBack, canGoOn, cardsInView } = view;
  // After cards were removed, the row may still be scrolled beyond the last one.
  const first = Math.min(view.first, count - cardsInView);
  const start = Math.max(0, first - ahead);
  const end = start + cardsInView + 2 * ahead;
  const isActive = isHovered || isMoving;
  const fades = hideFade ? '' : `${canGoBack ? 'fades-left' : ''} ${canGoOn ? 'fades-right' : ''}`;
  const style: CSSProperties & Record<`--${string}`, string | undefined> = {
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
        // `pointerleave` also fires when a finger is lifted, while the row is still scrolling.
        if (pointerType !== 'touch') setIsMoving(false);
      }}
    >
      <div
        ref={viewport}
        role="region"
        aria-label={title ?? t('Scrollable content')}
        className={`horizontal-scroll-grid__viewport ${fades}`}
      >
        <div ref={content} className={`horizontal-scroll-grid__content ${className}`} style={style}>
          {isWindowed ? cards.slice(start, end) : cards}
        </div>
      </div>
      <Arrow side="left" isVisible={canGoBack && isActive} viewport={viewport} />
      <Arrow side="right" isVisible={canGoOn && isActive} viewport={viewport} />
    </div>
  );
}

/** By default, browsers don't scroll to a focused card that is already partly visible. */
function showWhole({ target }: FocusEvent) {
  if (target instanceof Element && target.matches(':focus-visible'))
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

type Side = 'left' | 'right';

type ArrowProps = { side: Side; isVisible: boolean; viewport: RefObject<HTMLDivElement | null> };

function Arrow({ side, isVisible, viewport }: ArrowProps) {
  const { t } = useTranslation('controls');
  const Icon = side === 'left' ? ChevronLeftIcon : ChevronRightIcon;
  const scroll = () => {
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
    const left = side === 'left' ? 0 : viewport.current?.scrollWidth;
    viewport.current?.scrollTo({ left, behavior: isCalm ? 'instant' : 'smooth' });
  };
  return (
    <button
      type="button"
      aria-label={side === 'left' ? t('Scroll to start') : t('Scroll to end')}
      aria-hidden={!isVisible}
      tabIndex={isVisible ? 0 : -1}
      className={`horizontal-scroll-grid__arrow horizontal-scroll-grid__arrow--${side} ${isVisible ? 'is-visible' : ''}`}
      onClick={scroll}
    >
      <Icon />
    </button>
  );
}
