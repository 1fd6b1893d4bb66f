import type { ReactNode } from 'react';
import { useLocation } from 'react-router';
import { ErrorBoundary } from '../../kit/pageParts/ErrorBoundary';

/** If a part of the frame fails to render, only this part is missing. The player and all others stay. */
export function FramePart({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  return (
    <ErrorBoundary fallback={() => null} resetKey={pathname}>
      {children}
    </ErrorBoundary>
  );
}
