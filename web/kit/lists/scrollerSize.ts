import { getAvailableGridWidth } from './gridSizing';

const GAP = 10;
/** The share of the next card that stays visible, to show that the row continues. */
const PEEK = 0.3;

/** Sizes of a row that scrolls sideways and of its cards, in pixels. */
type ScrollerSize = {
  /** `undefined` if the style sheet sets no `--min-column-width`. */
  columnWidth?: number;
  /** From the left edge of one card to that of the next. */
  pitch: number;
  gap: number;
  /** Space on both sides of the cards. */
  edge: number;
  /** The width of the visible part. */
  width: number;
};

/** The rows of a page usually have the same size, so the next row starts with that of the last one. */
let latest: ScrollerSize | undefined;

export const guessSize = (): ScrollerSize =>
  latest ?? { pitch: 190, gap: GAP, edge: 0, width: globalThis.innerWidth };

/**
 * `widthChange`: how many pixels wider the page gets because a side panel closes; negative if one opens. Returns null
 * while the row isn't laid out.
 */
export function measureSize(
  viewport: HTMLElement,
  content: HTMLElement,
  widthChange: number,
): ScrollerSize | null {
  const width = viewport.clientWidth;
  if (width === 0) return null;
  const style = getComputedStyle(content);
  const least = parseFloat(style.getPropertyValue('--min-column-width')) || 0;
  const gap = parseFloat(style.columnGap) || GAP;
  const edge = parseFloat(getComputedStyle(viewport).paddingLeft) || 0;
  const inner = width + widthChange - edge;
  const frame = { gap, edge, width };
  if (least === 0 || inner <= 0) {
    return (latest = { ...frame, pitch: measureItemPitch(content) ?? guessSize().pitch });
  }
  const available = getAvailableGridWidth(viewport, width + widthChange) - edge;
  const columnWidth = fitColumn(inner, available, least, gap);
  return (latest = { ...frame, columnWidth, pitch: columnWidth + gap });
}

/** Ignores changes of less than half a pixel, so that the cards aren't re-rendered. */
export function updateSize(before: ScrollerSize, now: ScrollerSize): ScrollerSize {
  const isClose =
    typeof before.columnWidth === typeof now.columnWidth && Math.abs(before.pitch - now.pitch) < 0.5;
  const { columnWidth, pitch } = isClose ? before : now;
  const isSame = isClose && before.width === now.width && before.edge === now.edge;
  return isSame ? before : { ...now, columnWidth, pitch };
}

/**
 * Returns the card width at which whole cards and a part of the next one fill the row. How many cards fit depends on
 * `available`, the row's width without a right panel: when that panel opens, cards get narrower, not fewer.
 */
export function fitColumn(width: number, available: number, least: number, gap: number) {
  const whole = Math.max(1, Math.floor((Math.max(least, available) - PEEK * least) / (least + gap)));
  return (width - whole * gap) / (whole + PEEK);
}

/** Returns null while no card has a size. */
function measureItemPitch(content: HTMLElement): number | null {
  const boxes = [...content.children].map(card => card.getBoundingClientRect()).filter(box => box.width > 0);
  const [first, second] = boxes;
  if (!first) return null;
  const gap = parseFloat(getComputedStyle(content).columnGap) || GAP;
  const pitch = second ? Math.abs(second.left - first.left) : first.width + gap;
  return pitch > 1 ? pitch : null;
}

type ScrollerView = {
  /** The first card that is at least partly visible. */
  first: number;
  cardsInView: number;
  canGoBack: boolean;
  canGoOn: boolean;
  isNearEnd: boolean;
};

export function findView(
  { pitch, gap, edge, width }: ScrollerSize,
  scrolled: number,
  count: number,
): ScrollerView {
  const whole = count * pitch - gap + 2 * edge;
  const rest = whole - scrolled - width;
  return {
    first: Math.floor(scrolled / pitch),
    cardsInView: Math.ceil(width / pitch),
    canGoBack: scrolled > 4,
    canGoOn: rest > 4,
    isNearEnd: whole > width && rest <= 2 * pitch,
  };
}

export const isSameView = (before: ScrollerView, now: ScrollerView) =>
  before.first === now.first &&
  before.cardsInView === now.cardsInView &&
  before.canGoBack === now.canGoBack &&
  before.canGoOn === now.canGoOn;
