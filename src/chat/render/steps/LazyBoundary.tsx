/*
 * Covers the time in which on-demand children load, by means of React's Suspense. If the caller
 * gives no fallback, a row of drawn pages stands in, announced through one translated label while
 * the drawings themselves are hidden from screen readers.
 */
import { type ReactNode, Suspense } from 'react';
import { translate } from '~/i18n/translate';
import './LazyBoundary.css';

/**
 * Serves as keys and as the number of drawings.
 */
const PICTURES = [0, 1, 2];

function LoadingPictures() {
  return (
    <div className="loading-element-body" role="status" aria-label={translate('remote_file_loading')}>
      {PICTURES.map((picture) => (
        <svg key={picture} className="loading-item" viewBox="0 0 40 48" aria-hidden="true">
          <path d="M6 2h20l10 10v30a4 4 0 0 1-4 4H6a4 4 0 0 1-4-4V6a4 4 0 0 1 4-4Z" />
          <path d="M26 2v10h10M10 22h20M10 29h20M10 36h12" />
        </svg>
      ))}
    </div>
  );
}

interface LazyBoundaryProps {
  /**
   * Leaving it out gives the pictures; null shows nothing.
   */
  fallback?: ReactNode;
  children: ReactNode;
}

/** Around viewers that are loaded on demand. */
export const LazyBoundary = ({ fallback = <LoadingPictures />, children }: LazyBoundaryProps) => (
  <Suspense fallback={fallback}>{children}</Suspense>
);
