import { Component, type ErrorInfo, type ReactNode } from 'react';
import { writeChatLog } from '~/app/host/tracking/writeChatLog';
import { watchConnection } from '~/chat/engine/stream/connectionEvents';
import { translate } from '~/i18n/translate';
import { CodeMissing } from '~/ui/lazyComponent';
import { LoadState } from '~/ui/load/LoadState';
import './AnswerErrorBoundary.css';

interface AnswerErrorBoundaryProps {
  children?: ReactNode;
  /** Shown instead of the failed part; by default one line that says so. */
  fallback?: ReactNode;
  /** What the part is drawn from. A new value is a new try: a node that arrived by halves may be whole by now. */
  node?: unknown;
}

interface AnswerErrorBoundaryState {
  errorFlag: boolean;
  /** Its code hasn't come, which has nothing to do with the node. */
  isCodeMissing?: boolean;
  node?: unknown;
}

/** Keeps the failure of one part of an answer from its neighbours. */
export class AnswerErrorBoundary extends Component<AnswerErrorBoundaryProps, AnswerErrorBoundaryState> {
  override state: AnswerErrorBoundaryState = { errorFlag: false, node: this.props.node };
  private lastFailure = '';
  private unwatch?: () => void;

  static getDerivedStateFromProps({ node }: AnswerErrorBoundaryProps, state: AnswerErrorBoundaryState) {
    return node === state.node || (state.errorFlag && state.isCodeMissing)
      ? null
      : { errorFlag: false, node };
  }

  static getDerivedStateFromError(error: unknown) {
    return { errorFlag: true, isCodeMissing: error instanceof CodeMissing };
  }

  private readonly retry = () => this.setState({ errorFlag: false });

  override componentWillUnmount() {
    this.unwatch?.();
    this.unwatch = undefined;
  }

  override componentDidCatch(error: unknown, errorInfo: ErrorInfo) {
    if (error instanceof CodeMissing) error.forget();
    // Its code may have been on its way when the line broke.
    this.unwatch ??= watchConnection({
      onOffline: () => undefined,
      onBack: () => this.state.errorFlag && this.retry(),
    });
    // A growing node fails anew at every flush.
    const failure = String(error);
    if (failure === this.lastFailure) return;
    this.lastFailure = failure;
    writeChatLog(`error: ${failure}, errorInfo: ${JSON.stringify(errorInfo)}`);
  }

  override render() {
    const { children, fallback } = this.props;
    if (!this.state.errorFlag) return children;
    if (this.state.isCodeMissing) return <LoadState isLine of={{ status: 'failed', retry: this.retry }} />;
    return fallback ?? <p className="answer-part-failed">{translate('answerPartFailed')}</p>;
  }
}
