import { Component, type ErrorInfo, type ReactNode } from 'react';
import { CodeMissing } from './lazyComponent';

interface ErrorCatcherProps {
  /** Drawn in place of children that failed; `retry` draws them again. */
  fallback: (retry: () => void) => ReactNode;
  onError?: (error: Error, info: ErrorInfo) => void;
  children: ReactNode;
}

/** Keeps a failure, also that of loading code, within one part of the page. */
export class ErrorCatcher extends Component<ErrorCatcherProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  private readonly retry = () => this.setState({ hasError: false });

  override componentDidCatch(error: Error, info: ErrorInfo) {
    if (error instanceof CodeMissing) error.forget();
    this.props.onError?.(error, info);
  }

  override render() {
    return this.state.hasError ? this.props.fallback(this.retry) : this.props.children;
  }
}
