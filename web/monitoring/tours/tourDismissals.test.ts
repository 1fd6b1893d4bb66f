// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import {
  dismissRemoteDeviceTour,
  isRemoteDeviceTourDismissed,
  readRemoteDeviceTourDismissals,
} from './tourDismissals';

const KEY = 'remote-device-tour-dismissed';
afterEach(() => localStorage.clear());

it('converts the list of earlier releases when another user is added', () => {
  localStorage.setItem(KEY, '["u1"]');
  expect(isRemoteDeviceTourDismissed('u1', 'dudezid')).toBe(true);
  dismissRemoteDeviceTour('u2', 'dudezid');
  // Writing stores the whole map again, so u1 leaves the old list format with both types, while u2
  // gets just the type that was dismissed.
  expect(JSON.parse(localStorage.getItem(KEY) ?? '')).toEqual({
    u1: ['devodozu', 'dudezid'],
    u2: ['dudezid'],
  });
  expect(isRemoteDeviceTourDismissed('u2', 'devodozu')).toBe(false);
});

// The first value is not JSON. The others parse, but to a number, null and a string, which are
// neither lists nor maps.
it.each(['{', '5', 'null', '"u1"'])('ignores the invalid value %s', stored => {
  localStorage.setItem(KEY, stored);
  expect(readRemoteDeviceTourDismissals()).toEqual({});
});
