import { type ReactNode, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '../icons/Icon';
import { Spinner } from '../Spinner';
import { StatusPanel } from '../StatusPanel';
import './LoadState.css';
import type { Loaded } from './useLoad';

interface LoadStateProps {
  /** What `useLoad` or `usePages` gave, or the like. */
  of: { status: Loaded<unknown>['status']; data?: unknown; retry: () => void };
  /** Shows the shape of what comes, instead of a turning ring. */
  placeholder?: ReactNode;
  waiting?: string;
  failed?: string;
  /** On the button that tries again. */
  retryLabel?: string;
  /** When everything is there and it is nothing: a sentence, or a panel of one's own. */
  empty?: ReactNode;
  /** One line below or among rows, instead of a panel in the middle. */
  isLine?: boolean;
  /** For the line. */
  className?: string;
}

/**
 * Says why there is nothing to see: it is on its way, it has failed and can be tried again, or there is nothing. Beside
 * data that is there already only a failure is worth a line.
 */
export function LoadState({
  of,
  placeholder,
  waiting,
  failed,
  retryLabel,
  empty,
  isLine,
  className = '',
}: LoadStateProps) {
  const { t } = useTranslation();
  const region = useRef<HTMLDivElement>(null);
  const hasData = of.data !== undefined;
  const isShort = isLine || (hasData && of.status === 'failed');
  const line = `load-state__line ${className}`;

  const retry = () => {
    // The button goes; whoever pressed it by key goes on from its place.
    if (region.current?.contains(document.activeElement)) region.current.focus({ preventScroll: true });
    of.retry();
  };
  const choose = () => {
    if (of.status === 'loading') {
      if (hasData) return null;
      const words = waiting ?? t('sheet.loading');
      if (placeholder) {
        return (
          <>
            <span className="load-state__told">{words}</span>
            {placeholder}
          </>
        );
      }
      if (isShort) return <p className={`${line} load-state__line--wait`}>{words}</p>;
      return (
        <div className="load-state__wait">
          <span aria-hidden>
            <Spinner />
          </span>
          <p className={waiting ? undefined : 'load-state__told'}>{words}</p>
        </div>
      );
    }
    if (of.status === 'failed') {
      if (!isShort)
        return (
          <StatusPanel
            role="alert"
            title={failed ?? t('Error')}
            actions={[{ label: retryLabel ?? t('Retry'), onClick: retry }]}
          />
        );
      return (
        <button type="button" className={line} onClick={retry}>
          {failed ?? `${t('Error')} · ${t('composer.tapToRetry')}`}
          <Icon name="refresh" size={14} />
        </button>
      );
    }
    if (typeof empty !== 'string') return empty;
    return isShort ? <p className={line}>{empty}</p> : <StatusPanel title={empty} />;
  };
  // There from the start: screen readers only tell what changes within a region that they know.
  return (
    <div
      ref={region}
      className={`load-state${isShort ? ' load-state--line' : ''}`}
      role="status"
      aria-busy={of.status === 'loading'}
      tabIndex={-1}
    >
      {choose()}
    </div>
  );
}
