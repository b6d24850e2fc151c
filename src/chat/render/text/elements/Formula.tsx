/*
 * Draws a formula with a typesetter that loads lazily, showing `origin` meanwhile; equal props
 * skip a redraw.
 */
import { memo, Suspense } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import type { FormulaProps } from './TypesetFormula';

const TypesetFormula = lazyComponent(() => import('./TypesetFormula').then((m) => m.TypesetFormula));

export const Formula = memo((props: FormulaProps) => (
  <Suspense fallback={props.origin}>
    <TypesetFormula {...props} />
  </Suspense>
));
