import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  /** Stands in for what failed to draw; `retry` draws it again. */
  fallback: (retry: () => void) => ReactNode;
  /** A new value is a new chance. */
  resetKey?: unknown;
  onError?: (error: unknown) => void;
  children: ReactNode;
};

/** Keeps a failure to one part of the page; the root's hooks report it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch(error: unknown) {
    this.props.onError?.(error);
  }

  override componentDidUpdate({ resetKey }: ErrorBoundaryProps) {
    if (this.state.hasFailed && resetKey !== this.props.resetKey) this.retry();
  }

  readonly retry = () => this.setState({ hasFailed: false });

  override render() {
    return this.state.hasFailed ? this.props.fallback(this.retry) : this.props.children;
  }
}
