import { renderToString } from 'katex';
import './TypesetFormula.css';

/** Android's web views draw MathML from version 109 on; for older ones formulas are set in the library's own fonts. */
const output = 'MathMLElement' in window ? 'mathml' : 'html';
if (output === 'html') void import('katex/dist/katex.min.css');

const MAX_FORMULAS = 500;

/** With a macro a line of text becomes a million signs, and the page stands still. */
const MACRO = /\\(?:[egx]?def|g?let|futurelet|(?:re)?newcommand|providecommand)(?![a-z])/i;

/** Typesetting costs more than all other drawing of a line, and finished texts are often drawn again. */
const formulas = new Map<string, string | null>();

function typeset(formula: string, displayMode: boolean): string | null {
  const key = `${displayMode} ${formula}`;
  const known = formulas.get(key);
  if (known !== undefined) return known;
  let html: string | null;
  try {
    if (MACRO.test(formula)) throw new Error('Macros are not typeset');
    html = renderToString(formula, { displayMode, output, strict: 'ignore' });
  } catch {
    html = null;
  }
  if (formulas.size >= MAX_FORMULAS) formulas.clear();
  formulas.set(key, html);
  return html;
}

export interface FormulaProps {
  formula: string;
  isDisplay: boolean;
  /** The formula as it was written, shown when it can't be typeset. */
  origin: string;
}

export function TypesetFormula({ formula, isDisplay, origin }: FormulaProps) {
  const html = typeset(formula, isDisplay);
  if (html === null) return <div className="paragraph-math">{origin}</div>;
  const Tag = isDisplay ? 'div' : 'span';
  return <Tag className="paragraph-math" dangerouslySetInnerHTML={{ __html: html }} />;
}
