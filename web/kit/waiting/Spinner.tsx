import { memo, useLayoutEffect, type ReactNode } from 'react';
import { acquireGlobalLoading } from './loading';

type SpinnerProps = { loading: boolean; children?: ReactNode };

/** Shows `SpinnerOverlay` while it is mounted with `loading`. Renders nothing but its children. */
export const Spinner = memo(function Spinner({ loading, children }: SpinnerProps) {
  // A layout effect: otherwise the browser could paint the page without the overlay first.
  useLayoutEffect(() => (loading ? acquireGlobalLoading() : undefined), [loading]);
  return children;
});
