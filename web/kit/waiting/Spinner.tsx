import { memo, useLayoutEffect, type ReactNode } from 'react';
import { acquireGlobalLoading } from './loading';

type SpinnerProps = { loading: boolean; children?: ReactNode };

/** Shows `SpinnerOverlay` while it is mounted with `loading`. Renders nothing but its children. */
export const Spinner = memo(function Spinner({ loading, children }: SpinnerProps) {
  // In a layout effect: a spinner that unmounts again before the browser paints must not show the overlay.
  useLayoutEffect(() => (loading ? acquireGlobalLoading() : undefined), [loading]);
  return children;
});
