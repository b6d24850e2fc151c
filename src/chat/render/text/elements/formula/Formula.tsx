import { memo } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '../LazyPart';
import type { FormulaProps } from './TypesetFormula';

const TypesetFormula = lazyComponent(() => import('./TypesetFormula').then((m) => m.TypesetFormula));

export const Formula = memo((props: FormulaProps) => (
  <LazyPart plain={props.origin}>
    <TypesetFormula {...props} />
  </LazyPart>
));
