/*
 * Lays out cards in a horizontally scrolling row and offers step buttons when not all of them fit.
 * The measured width of the box determines how many cards are visible, and this number reaches the
 * stylesheet as `--shown`. The buttons only scroll; the scroll event then updates the position, so
 * that swipes and clicks take the same path and the dots can't disagree with the row.
 */
import { Children, useLayoutEffect, useRef, useState, type CSSProperties, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '../../kit/buttons/IconButton';
import { ChevronLeftIcon, ChevronRightIcon } from '../../kit/icons/signIcons';
import { computeSlidesToShow } from './planRules';
import './PricingCarousel.css';

type PricingCarouselProps = {
  layout: 'standalone' | 'embedded';
  maxSlidesToShow?: number;
  children: ReactNode;
};

/** Shows as many cards as fit. Buttons and swipes scroll to the others. */
export function PricingCarousel({ layout, maxSlidesToShow, children }: PricingCarouselProps) {
  const box = useRef<HTMLDivElement>(null);
  // 0 in the first render, when there is no element yet; the layout effect measures it before the
  // browser paints.
  const width = useElementWidth(box);
  const shown = computeSlidesToShow(width, Children.count(children), { layout, maxSlidesToShow });
  return (
    <div ref={box} className="pricing-carousel">
      {/* When the number of visible cards changes, the key resets the position. */}
      <Slides key={`${layout} ${shown}`} shown={shown}>
        {children}
      </Slides>
    </div>
  );
}

function Slides({ shown, children }: { shown: number; children: ReactNode }) {
  const { t } = useTranslation('pricing');
  const row = useRef<HTMLDivElement>(null);
  const [position, setPosition] = useState(0);
  // The highest position, not the number of cards: with 3 cards of which 2 are visible it is 1,
  // which makes two dots. If all cards fit, it is 0 and the steps are left out.
  const last = Children.count(children) - shown;
  const show = (next: number) => row.current?.children[next]?.scrollIntoView(SCROLL);
  const follow = () => {
    const { scrollLeft = 0, scrollWidth = 0, clientWidth = 0 } = row.current ?? {};
    // The distance that the row can scroll.
    const way = scrollWidth - clientWidth;
    // Converts the scrolled share into a card number. With a distance of 300, `last` at 1 and 160
    // scrolled, 0.53 is rounded to 1. A row that can't scroll would divide by zero and yield NaN,
    // so it gets 0.
    setPosition(way > 0 ? Math.round((scrollLeft / way) * last) : 0);
  };
  return (
    <>
      <div
        ref={row}
        className="pricing-carousel-row"
        style={{ '--shown': shown } as CSSProperties}
        onScroll={follow}
      >
        {children}
      </div>
      {last > 0 && (
        <div className="pricing-carousel-steps" data-each-click>
          <IconButton
            label={t('Previous plan')}
            icon={<ChevronLeftIcon />}
            disabled={position === 0}
            onClick={() => show(position - 1)}
          />
          {Array.from({ length: last + 1 }, (_, at) => (
            <i key={at} className={at === position ? 'is-here' : ''} />
          ))}
          <IconButton
            label={t('Next plan')}
            icon={<ChevronRightIcon />}
            disabled={position === last}
            onClick={() => show(position + 1)}
          />
        </div>
      )}
    </>
  );
}

/**
 * With 'nearest', the page doesn't move vertically if the row is already in view; 'start' puts the
 * chosen card at the beginning of the row.
 */
const SCROLL: ScrollIntoViewOptions = { behavior: 'smooth', block: 'nearest', inline: 'start' };

function useElementWidth(element: { current: HTMLElement | null }) {
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    // Used for the first measurement and for later ones by the observer, so a change of the box
    // width also changes the number of cards.
    const measure = () => setWidth(element.current?.clientWidth ?? 0);
    measure();
    const observer = new ResizeObserver(measure);
    if (element.current) observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return width;
}
