import { useRef, useState, type MouseEvent, type ReactNode, type SyntheticEvent } from 'react';
import { createPortal } from 'react-dom';
import { Tooltip as LibraryTooltip, type TooltipProps as LibraryTooltipProps } from 'antd';
import { popupContainer } from '../menus/popupContainer';

export type TooltipProps = {
  /** Without a title there is no tooltip. */
  title: ReactNode;
  placement?: LibraryTooltipProps['placement'];
  zIndex?: number;
  children: ReactNode;
};

const REST_MS = 100;
const TAP_SHOWS_MS = 3_000;

/** Timer for the hovered element; there is only one at a time. */
let rest = 0;

type Place = Pick<TooltipProps, 'placement' | 'zIndex'>;

/**
 * Lists have hundreds of elements with a tooltip. Rendering all these tooltips would take longer than the rows, so Ant
 * Design's tooltip is rendered only while it is visible. It is attached to an invisible copy of the element's box, so
 * that the element itself is never re-rendered.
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
    /** Opens the tooltip after `REST_MS`, unless `close` is called before. */
    open(element: Element) {
      clearTimeout(rest);
      clearTimeout(end.current);
      const show = () => {
        // The element may have been removed meanwhile.
        if (!element.isConnected) return;
        setTarget({ box: element.getBoundingClientRect(), container: popupContainer(element) });
      };
      rest = window.setTimeout(show, REST_MS);
    },
    /** For taps: no `pointerleave` follows that could close the tooltip. */
    closeLater() {
      end.current = window.setTimeout(() => setTarget(null), TAP_SHOWS_MS);
    },
    draw: (title: ReactNode, place?: Place) =>
      target &&
      createPortal(
        <LibraryTooltip
          open
          // Called on Escape. If the tooltip stayed open, Escape would never close the dialog around it.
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

/** Without a title the state is dropped: otherwise the tooltip would open by itself when the title returns. */
export const Tooltip = (props: TooltipProps) => (props.title ? <Titled {...props} /> : props.children);

function Titled({ title, placement, zIndex, children }: TooltipProps) {
  const tip = useTip();

  const open = ({ currentTarget }: SyntheticEvent) => {
    const element = currentTarget.firstElementChild;
    // Ant Design's popups don't work in a second document, such as the mini player's window.
    if (element?.ownerDocument === document) tip.open(element);
    else if (typeof title === 'string') currentTarget.setAttribute('title', title);
  };

  /** A tap on a disabled control shows the reason. */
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
