import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  /** Rendered instead of the children after an error; `retry` renders them again. */
  fallback: (retry: () => void) => ReactNode;
  /** When it changes, the children are rendered again. */
  resetKey?: unknown;
  onError?: (error: unknown) => void;
  children: ReactNode;
};

/** Limits a render error to one part of the page. The handlers of the React root log it. */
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
