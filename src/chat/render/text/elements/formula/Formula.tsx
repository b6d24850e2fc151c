import { memo } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { FormulaProps } from './TypesetFormula';

const TypesetFormula = lazyComponent(() => import('./TypesetFormula').then((m) => m.TypesetFormula));

export const Formula = memo((props: FormulaProps) => (
  <LazyPart ifFails="placeholder" placeholder={props.origin}>
    <TypesetFormula {...props} />
  </LazyPart>
));
