// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { VolumeSlider } from './VolumeSlider';

/**
 * All callbacks write to this one list, so the tests check their order as well as their values.
 */
let calls: string[];
const log = (name: string) => (value?: number) => void calls.push(`${name} ${value}`);

function draw(value: number, isEnabled = true) {
  const slider = (
    <VolumeSlider
      isEnabled={isEnabled}
      value={value}
      ariaLabel="Volume"
      onChange={log('change')}
      onChangeStart={log('start')}
      onChangeEnd={log('end')}
      onIntent={log('intent')}
    />
  );
  const view = render(slider);
  return { ...view, slider: screen.getByRole('slider'), hit: screen.getByRole('presentation') };
}

/**
 * Slightly more than one frame at 60 Hz, which lasts about 16.7 ms, so a waiting `onChange` is
 * sent.
 */
const runFrame = () => vi.advanceTimersByTime(17);

beforeEach(() => {
  calls = [];
  vi.useFakeTimers();
  // The slider spans 100 px to 300 px.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(100, 0, 200, 4));
});

// Unmounting cancels a frame of the fake clock, so it comes before the real timers return.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

// 0.99 + 0.02 and 0.05 - 0.1 would leave the range, and end at 1 and 0.
it.each([
  { key: 'ArrowUp', from: 0.5, to: 0.52 },
  { key: 'ArrowRight', from: 0.99, to: 1 },
  { key: 'ArrowDown', from: 0.5, to: 0.48 },
  { key: 'PageDown', from: 0.05, to: 0 },
  { key: 'Home', from: 0.5, to: 0 },
  { key: 'End', from: 0.5, to: 1 },
])('$key goes from $from to $to', ({ key, from, to }) => {
  // `fireEvent` returns false if the handler called `preventDefault`.
  const isLeftToBrowser = fireEvent.keyDown(draw(from).slider, { key });
  expect(calls).toEqual([`change ${to}`, `end ${to}`]);
  expect(isLeftToBrowser).toBe(false);
});

it('leaves other keys to the browser', () => {
  expect(fireEvent.keyDown(draw(0.5).slider, { key: 'Tab' })).toBe(true);
  expect(calls).toEqual([]);
});

describe('a drag', () => {
  it('reports the newest value once per frame, and the last one immediately', () => {
    const { hit, slider } = draw(0.1);
    // (150 - 100) / 200 = 0.25. The start is reported at once, but its `onChange` waits for a
    // frame, and the moves below replace it.
    fireEvent.pointerDown(hit, { clientX: 150 });
    fireEvent.pointerMove(hit, { clientX: 160 });
    fireEvent.pointerMove(hit, { clientX: 200 });
    // The slider shows the new value before the frame has run.
    expect(slider.getAttribute('aria-valuenow')).toBe('50');
    runFrame();
    fireEvent.pointerMove(hit, { clientX: 210 });
    // Cancels the frame that would have reported 0.55 for 210 px. 900 px lies beyond the track, so
    // the value is limited to 1.
    fireEvent.pointerUp(hit, { clientX: 900 });
    runFrame();
    expect(calls).toEqual(['start 0.25', 'change 0.5', 'change 1', 'end 1']);
  });

  it('keeps its last value when it is cancelled, because that event has no coordinates', () => {
    const { hit } = draw(0.1);
    fireEvent.pointerDown(hit, { clientX: 200 });
    // Read as a position, these zeros would set the value to 0.
    fireEvent.pointerCancel(hit, { clientX: 0, clientY: 0 });
    expect(calls).toEqual(['start 0.5', 'change 0.5', 'end 0.5']);
  });

  it('reports nothing after the slider is unmounted', () => {
    const { hit, unmount } = draw(0.1);
    fireEvent.pointerDown(hit, { clientX: 200 });
    // The frame with `change 0.5` is still waiting at this point and has to be cancelled.
    unmount();
    runFrame();
    expect(calls).toEqual(['start 0.5']);
  });
});

it('does nothing while disabled', () => {
  const { hit, slider } = draw(0.5, false);
  // In an enabled slider this would call `onIntent`.
  fireEvent.pointerEnter(hit, { clientX: 200 });
  fireEvent.pointerDown(hit, { clientX: 200 });
  fireEvent.pointerUp(hit, { clientX: 200 });
  fireEvent.keyDown(slider, { key: 'End' });
  expect(calls).toEqual([]);
  expect(slider.tabIndex).toBe(-1);
});
