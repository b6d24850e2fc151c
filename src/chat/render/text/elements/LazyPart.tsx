import { Suspense, type ReactNode } from 'react';
import { ErrorCatcher } from '~/ui/ErrorCatcher';

interface LazyPartProps {
  /** Shown while the code loads, and for good when that fails: the rest of the text must not suffer. */
  plain: ReactNode;
  children: ReactNode;
}

export const LazyPart = ({ plain, children }: LazyPartProps) => (
  <ErrorCatcher fallback={() => plain}>
    <Suspense fallback={plain}>{children}</Suspense>
  </ErrorCatcher>
);
