import { useRef, useState, type MouseEvent, type ReactNode, type SyntheticEvent } from 'react';
import { createPortal } from 'react-dom';
import { Tooltip as LibraryTooltip, type TooltipProps as LibraryTooltipProps } from 'antd';
import { popupContainer } from '../menus/popupContainer';

export type TooltipProps = {
  /** Without it there is no tooltip. */
  title: ReactNode;
  placement?: LibraryTooltipProps['placement'];
  zIndex?: number;
  children: ReactNode;
};

const REST_MS = 100;
const TAP_SHOWS_MS = 3_000;

/** Of the one target that is pointed at. */
let rest = 0;

type Place = Pick<TooltipProps, 'placement' | 'zIndex'>;

/**
 * The library's tooltip exists only while it shows: lists have hundreds of targets, and one real tooltip
 * for each would take longer to draw than the rows. It hangs on an invisible copy of the target's box, so
 * the target is never drawn anew.
 */
export function useTip() {
  const [target, setTarget] = useState<{ box: DOMRect; container: HTMLElement } | null>(null);
  const end = useRef(0);
  const close = () => {
    clearTimeout(rest);
    setTarget(null);
  };
  return {
    close,
    /** Once the pointer has rested there. */
    open(element: Element) {
      clearTimeout(rest);
      clearTimeout(end.current);
      const show = () => {
        // What was pointed at may be gone by now.
        if (!element.isConnected) return;
        setTarget({ box: element.getBoundingClientRect(), container: popupContainer(element) });
      };
      rest = window.setTimeout(show, REST_MS);
    },
    /** For a finger, which rests on nothing. */
    closeLater() {
      end.current = window.setTimeout(() => setTarget(null), TAP_SHOWS_MS);
    },
    draw: (title: ReactNode, place?: Place) =>
      target &&
      createPortal(
        <LibraryTooltip
          open
          // By Escape, which a dialog around it would wait for in vain.
          onOpenChange={isOpen => !isOpen && close()}
          arrow={false}
          title={title}
          {...place}
          getPopupContainer={() => target.container}
        >
          <span
            style={{
              position: 'fixed',
              pointerEvents: 'none',
              left: target.box.left,
              top: target.box.top,
              width: target.box.width,
              height: target.box.height,
            }}
          />
        </LibraryTooltip>,
        target.container,
      ),
  };
}

/** What was pointed at while it had a title is forgotten with that. */
export const Tooltip = (props: TooltipProps) => (props.title ? <Titled {...props} /> : props.children);

function Titled({ title, placement, zIndex, children }: TooltipProps) {
  const tip = useTip();

  const open = ({ currentTarget }: SyntheticEvent) => {
    const element = currentTarget.firstElementChild;
    // The library's popups do not work in a second document, such as the mini player's window.
    if (element?.ownerDocument === document) tip.open(element);
    else if (typeof title === 'string') currentTarget.setAttribute('title', title);
  };

  /** A tap on what is disabled tells why. */
  const tap = (event: MouseEvent) => {
    const { target, nativeEvent } = event;
    const isTouch = nativeEvent instanceof PointerEvent && nativeEvent.pointerType === 'touch';
    if (!isTouch || !(target instanceof Element) || !target.closest('[aria-disabled="true"]')) return;
    open(event);
    tip.closeLater();
  };

  return (
    <>
      <span
        style={{ display: 'contents' }}
        onPointerEnter={event => event.pointerType !== 'touch' && open(event)}
        onPointerLeave={tip.close}
        onPointerDown={tip.close}
        onFocus={event => event.target.matches(':focus-visible') && open(event)}
        onBlur={tip.close}
        onClickCapture={tap}
      >
        {children}
      </span>
      {tip.draw(title, { placement, zIndex })}
    </>
  );
}
