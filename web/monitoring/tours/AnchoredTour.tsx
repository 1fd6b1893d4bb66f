import { Tour, type TourProps, type TourStepProps } from 'antd';
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { isUserBusy } from '../../kit/screen/isUserBusy';
import { returnFocus } from '../../kit/screen/keepFocus';
import { findAnchor } from './findAnchor';
import './AnchoredTour.css';

export type AnchoredStep = Omit<TourStepProps, 'target'> & {
  /** Selectors of what the step explains; the first that is on screen counts. */
  anchors?: string[];
};

type AnchoredTourProps = Omit<TourProps, 'steps' | 'open' | 'current'> & {
  className: string;
  steps: AnchoredStep[];
  current: number;
};

const LOOK_EVERY_MS = 100;
const GAP = { radius: 7, offset: 5 };

/**
 * The library's tour, for as long as it is drawn. What a step explains may come late, move with a panel or
 * go: the panel follows, and stands in the middle while there is nothing.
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
      zIndex={1250} // over the panels of a narrow window, under dialogs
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
      // The library measures anew when the window scrolls. Once more after the last move: the panel hangs
      // on a frame that is drawn only then.
      if (newPlace !== place || hasMoved) window.dispatchEvent(new Event('scroll'));
      hasMoved = newPlace !== place;
      place = newPlace;
    };
    look();
    const timer = setInterval(look, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [current]);
  return anchor;
}

/** The keyboard goes on from the button that leads on. Who hears the page hears the step with it. */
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
      button?.blur(); // else nobody hears that the same one now leads on from another step
      button?.focus({ preventScroll: true });
    });
    return () => cancelAnimationFrame(frame);
  }, [className, current]);
}
