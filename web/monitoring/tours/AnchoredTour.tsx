import { Tour, type TourProps, type TourStepProps } from 'antd';
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { isUserBusy } from '../../kit/screen/isUserBusy';
import { returnFocus } from '../../kit/screen/keepFocus';
import { findAnchor } from './findAnchor';
import './AnchoredTour.css';

export type AnchoredStep = Omit<TourStepProps, 'target'> & {
  /** Selectors of the element that the step explains. The first visible match counts. */
  anchors?: string[];
};

type AnchoredTourProps = Omit<TourProps, 'steps' | 'open' | 'current'> & {
  className: string;
  steps: AnchoredStep[];
  current: number;
};

const CHECK_INTERVAL_MS = 100;
const GAP = { radius: 7, offset: 5 };

/**
 * Ant Design's tour, open while it is mounted. The panel follows the explained element, which may appear late, move or
 * disappear. As long as there is no such element, the panel is centred.
 */
export function AnchoredTour({ className, steps, current, onClose, ...props }: AnchoredTourProps) {
  const { anchors = [], ...step } = steps[current] ?? { title: '' };
  const anchor = useAnchor(anchors, current);
  useLayoutEffect(returnFocus, []);
  useFocusedPanel(className, current);
  return (
    <Tour
      open
      gap={GAP}
      indicatorsRender={() => null}
      scrollIntoViewOptions={{ block: 'nearest' }}
      zIndex={1250} // above the side panels of narrow windows, below dialogs
      {...props}
      current={current}
      // An Escape in a dialog over the tour is meant for the dialog.
      onClose={step => !document.activeElement?.closest('[role="dialog"]') && onClose?.(step)}
      className={`anchored-tour ${className} ${anchor ? 'has-anchor' : ''}`}
      steps={steps.map((other, index) =>
        index === current ? { ...step, target: anchor } : { title: other.title },
      )}
    />
  );
}

function useAnchor(selectors: string[], current: number) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const find = useEffectEvent(() => findAnchor(...selectors));

  useLayoutEffect(() => {
    let shown: HTMLElement | null = null;
    let place = '';
    let hasMoved = false;
    const look = () => {
      const found = find();
      if (found !== shown) found?.scrollIntoView({ block: 'nearest' });
      shown = found;
      setAnchor(found);
      const { x, y, width, height } = found?.getBoundingClientRect() ?? new DOMRect();
      const newPlace = [x, y, width, height].join();
      // On a `scroll` event, Ant Design moves an invisible outline to the element, but aligns the panel with the
      // outline's old position. A second event aligns it with the new one.
      if (newPlace !== place || hasMoved) window.dispatchEvent(new Event('scroll'));
      hasMoved = newPlace !== place;
      place = newPlace;
    };
    look();
    const timer = setInterval(look, CHECK_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [current]);
  return anchor;
}

/** Moves the focus to the last button of each step. Screen readers announce the step's text as its description. */
function useFocusedPanel(className: string, current: number) {
  useEffect(() => {
    const frame = requestAnimationFrame(() => {
      const find = (parts: string) => [
        ...document.querySelectorAll<HTMLElement>(`.${className} :is(${parts})`),
      ];
      const texts = find('.ant-tour-title, .ant-tour-description').map(({ innerText }) => innerText);
      const button = find('.ant-tour-actions button').at(-1);
      button?.setAttribute('aria-description', texts.join('\n'));
      if (isUserBusy()) return;
      button?.blur(); // otherwise screen readers don't announce the next step, which has the same button
      button?.focus({ preventScroll: true });
    });
    return () => cancelAnimationFrame(frame);
  }, [className, current]);
}
