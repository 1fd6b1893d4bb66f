import { memo, useLayoutEffect, type ReactNode } from 'react';
import { acquireGlobalLoading } from './loading';

type SpinnerProps = { loading: boolean; children?: ReactNode };

/** Shows the logo overlay for as long as it is mounted with `loading`; it has no element of its own. */
export const Spinner = memo(function Spinner({ loading, children }: SpinnerProps) {
  // Before the screen is painted: what mounts and unmounts within one frame must not flash.
  useLayoutEffect(() => (loading ? acquireGlobalLoading() : undefined), [loading]);
  return children;
});
