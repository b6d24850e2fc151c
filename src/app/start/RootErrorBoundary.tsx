import { Component, type ReactNode } from 'react';
import './RootErrorBoundary.css';

const RELOAD_MARKER = '__orvex_root_err_reloaded__';

/** Tells an odd reload from an even one, for whoever looks at the session storage of a page that won't recover. */
function reloadPage(): void {
  try {
    if (sessionStorage.getItem(RELOAD_MARKER) === '1') sessionStorage.removeItem(RELOAD_MARKER);
    else sessionStorage.setItem(RELOAD_MARKER, '1');
  } catch {
    // Without session storage the page reloads all the same.
  }
  window.location.reload();
}

/** The last net: an error while drawing shows a way on instead of a blank page, and the next route starts afresh. */
export class RootErrorBoundary extends Component<{ children: ReactNode }, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  private readonly clearError = () => {
    if (this.state.hasError) this.setState({ hasError: false });
  };

  override componentDidMount() {
    window.addEventListener('hashchange', this.clearError);
  }

  override componentWillUnmount() {
    window.removeEventListener('hashchange', this.clearError);
  }

  override render() {
    if (!this.state.hasError) return this.props.children;
    return (
      <div className="root-error" role="alert">
        <div className="root-error__title">页面加载异常</div>
        <div className="root-error__hint">请重试，若多次失败请联系客服</div>
        <button className="root-error__reload" type="button" onClick={reloadPage}>
          重新加载
        </button>
      </div>
    );
  }
}
