import type { ReactNode } from 'react';
import { useLocation } from 'react-router';
import { ErrorBoundary } from '../../kit/pageParts/ErrorBoundary';

/** A part of the frame that can't be drawn is missing; the others, and the player above all, stay. */
export function FramePart({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  return (
    <ErrorBoundary fallback={() => null} resetKey={pathname}>
      {children}
    </ErrorBoundary>
  );
}
