import { memo, Suspense } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { FormulaProps } from './TypesetFormula';

const TypesetFormula = lazyComponent(() => import('./TypesetFormula').then((m) => m.TypesetFormula));

/** Only a formula that can't be typeset shows its source; one that soon will be keeps its place. */
export const Formula = memo((props: FormulaProps) => (
  <LazyPart ifFails="placeholder" placeholder={props.origin}>
    <Suspense fallback={<span style={{ visibility: 'hidden' }}>{props.origin}</span>}>
      <TypesetFormula {...props} />
    </Suspense>
  </LazyPart>
));
