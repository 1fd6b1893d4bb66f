/*
 * Draws a slider that is operated by pointer or keyboard, while the parent holds the value.
 * `press` starts a drag, `move` continues it and `finish` ends it; meanwhile the dragged value
 * lives in a ref and is painted straight into the DOM. During a drag `onChange` waits for the next
 * frame, but at its end, and for keys, it is called at once.
 */
import { useEffect, useLayoutEffect, useRef, type KeyboardEvent, type PointerEvent } from 'react';
import { description } from '../hints/description';
import { Tooltip } from '../hints/Tooltip';
import './VolumeSlider.css';

type SliderDirection = 'HORIZONTAL' | 'VERTICAL';

type VolumeSliderProps = {
  isEnabled: boolean;
  /** Why the slider is disabled. */
  reason?: string;
  direction?: SliderDirection;
  /** From 0 to 1, like all values of this component. */
  value: number;
  ariaLabel: string;
  /** Announced by screen readers instead of the percentage. */
  valueText?: string;
  /**
   * For the arrow keys. Page Up and Page Down use `PAGE_STEP` instead.
   */
  step?: number;
  /** At most once a frame while dragging. */
  onChange: (value: number) => void;
  /**
   * Only a drag calls this; a key press reports `onChange` and `onChangeEnd` without a start.
   */
  onChangeStart?: (value: number) => void;
  /**
   * Follows the last `onChange` with the same value, also when a drag is cancelled.
   */
  onChangeEnd?: (value: number) => void;
  /** Called with the value below the pointer while it hovers over the slider. */
  onIntent?: (value: number) => void;
  /**
   * Not called when the pointer leaves the slider during a drag.
   */
  onIntentEnd?: () => void;
};

const PAGE_STEP = 0.1;

export function VolumeSlider(props: VolumeSliderProps) {
  const { isEnabled, reason, direction = 'HORIZONTAL', value, ariaLabel, valueText, step = 0.02 } = props;
  const track = useRef<HTMLDivElement>(null);
  const slider = useRef<HTMLDivElement>(null);
  // Not null exactly while a drag lasts, which the handlers use to tell dragging from hovering.
  // The box is measured once, when the drag starts, so moves don't have to measure the layout
  // again.
  const drag = useRef<{ box: DOMRect; value: number }>(null);
  const frame = useRef(0);
  // A frame's callback can run after another render, and has to call the `onChange` of that render
  // instead of the one it was created with.
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });
  // A frame requested just before unmounting would otherwise still call `onChange`.
  useEffect(() => () => cancelAnimationFrame(frame.current), []);

  // While hovering there is no stored box, so the track is measured each time. Without a track,
  // the current value is returned.
  const valueAt = ({ clientX, clientY }: PointerEvent, box = track.current?.getBoundingClientRect()) =>
    box ? valueFromPointer(direction, box, clientX, clientY) : value;

  // Sets the style directly: re-rendering the slider and its parent on each pointer move would be slow.
  const paint = (shown: number) => {
    track.current?.style.setProperty('--value', String(shown));
    slider.current?.setAttribute('aria-valuenow', String(Math.round(shown * 100)));
  };
  // During a drag the parent's value can lag behind the pointer, so the dragged value wins;
  // otherwise the handle would jump back. A layout effect runs before the browser paints, so the
  // old position isn't shown in between.
  useLayoutEffect(() => paint(drag.current?.value ?? value), [value]);

  const moveTo = (to: number) => {
    if (drag.current) drag.current.value = to;
    paint(to);
    // Of several moves within a frame only the last keeps its request, so the parent gets one
    // `onChange` with the newest value.
    cancelAnimationFrame(frame.current);
    frame.current = requestAnimationFrame(() => latest.current.onChange(to));
  };

  const press = (event: PointerEvent<HTMLDivElement>) => {
    const box = track.current?.getBoundingClientRect();
    // Button 0 is the main mouse button, and also a touch.
    if (!isEnabled || !box || event.button !== 0) return;
    capture(event);
    const pressed = valueAt(event, box);
    drag.current = { box, value: pressed };
    // Comes before `moveTo`, so the parent learns of the start before the first change.
    props.onChangeStart?.(pressed);
    moveTo(pressed);
  };

  const move = (event: PointerEvent) => {
    if (!isEnabled) return;
    if (drag.current) moveTo(valueAt(event, drag.current.box));
    else props.onIntent?.(valueAt(event));
  };

  const finish = (last: number) => {
    // Cleared before the callbacks, so that a render they cause paints the parent's value again.
    drag.current = null;
    // A waiting frame would otherwise report an older value after the last one.
    cancelAnimationFrame(frame.current);
    paint(last);
    props.onChange(last);
    props.onChangeEnd?.(last);
  };

  const pressKey = (event: KeyboardEvent) => {
    const wanted = isEnabled ? valueFromKey(event.key, value, step) : undefined;
    if (wanted === undefined) return;
    // The browser would also scroll the page with these keys.
    event.preventDefault();
    props.onChange(wanted);
    props.onChangeEnd?.(wanted);
  };

  return (
    <div className="volume-sider-container">
      <div ref={track} className={`volume-sider ${isEnabled ? '' : 'disabled'}`}>
        <div
          ref={slider}
          role="slider"
          className="volume-sider-focus"
          tabIndex={isEnabled ? 0 : -1}
          aria-label={ariaLabel}
          aria-orientation={direction === 'VERTICAL' ? 'vertical' : 'horizontal'}
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={Math.round(value * 100)}
          aria-valuetext={valueText}
          {...description(reason)}
          aria-disabled={!isEnabled}
          onKeyDown={pressKey}
        />
        <div className="position-sider" />
        <div className="handler-sider" />
        <div
          className="volume-sider-hit"
          role="presentation"
          onPointerDown={press}
          onPointerMove={move}
          onPointerUp={event => drag.current && finish(valueAt(event, drag.current.box))}
          // `pointercancel` has no coordinates.
          onPointerCancel={() => drag.current && finish(drag.current.value)}
          onPointerEnter={event => isEnabled && !drag.current && props.onIntent?.(valueAt(event))}
          onPointerLeave={() => !drag.current && props.onIntentEnd?.()}
        />
        {reason && (
          <Tooltip title={reason}>
            <div className="volume-sider-hit" />
          </Tooltip>
        )}
      </div>
    </div>
  );
}

/** Sends pointer events to the slider even outside of it, until the button is released. */
function capture({ currentTarget, pointerId }: PointerEvent<HTMLDivElement>) {
  // `setPointerCapture` throws when the pointer is no longer active, and `press` would then stop
  // before it has stored the drag.
  try {
    currentTarget.setPointerCapture(pointerId);
  } catch {
    // The pointer is already released. The drag also works without capture.
  }
}

type Box = Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>;

/**
 * `y` grows downwards but the value grows upwards, so a vertical share is subtracted from 1. With
 * a top of 100 and a height of 200, a `y` of 150 gives 1 - 0.25 = 0.75.
 */
const valueFromPointer = (direction: SliderDirection, box: Box, x: number, y: number) =>
  direction === 'HORIZONTAL' ? share(x - box.left, box.width) : 1 - share(y - box.top, box.height, 1);

/**
 * `ofNothing` replaces a division by zero when the track has no size. The vertical case passes 1,
 * which becomes 1 - 1 = 0, so both directions give 0.
 */
const share = (part: number, whole: number, ofNothing = 0) => (whole ? clamp01(part / whole) : ofNothing);

const clamp01 = (value: number) => Math.min(1, Math.max(0, value));

/**
 * Gives `undefined` for keys that the slider doesn't use. Callers must compare with `undefined`,
 * because 0 is a valid result, as for Home.
 */
function valueFromKey(key: string, value: number, step: number) {
  switch (key) {
    case 'ArrowRight':
    case 'ArrowUp':
      return clamp01(value + step);
    case 'ArrowLeft':
    case 'ArrowDown':
      return clamp01(value - step);
    case 'PageUp':
      return clamp01(value + PAGE_STEP);
    case 'PageDown':
      return clamp01(value - PAGE_STEP);
    case 'Home':
      return 0;
    case 'End':
      return 1;
  }
}
