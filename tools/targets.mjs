// Reads the built scripts and styles for what the oldest web views lack (Chrome 80, iOS 14): today's browser
// runs all of it and shows nothing. Polyfills cover the language's own functions, not the things listed here.
import { readdirSync, readFileSync } from 'node:fs';
import { parse } from 'acorn';
import postcss from 'postcss';

const dist = 'dist';

/** In code, outside texts: found as `object.member` or as a call. */
const missingCalls = [
  [/\bAbortSignal\.(any|timeout)\b/, 'AbortSignal.any and .timeout'],
  [/\.(showPopover|requestVideoFrameCallback|checkVisibility|replaceChildren)\(/, 'a newer DOM method'],
  [/\bnew (CompressionStream|DecompressionStream|EyeDropper|CloseWatcher)\b/, 'a newer browser class'],
  [/\bURL\.(canParse|parse)\(/, 'URL.canParse and .parse, take parseUrl'],
  [/\.throwIfAborted\(/, 'signal.throwIfAborted'],
  [/\bdocument\.startViewTransition\(/, 'view transitions'],
];

/** Beside the application nothing is built with polyfills: there the language's own functions count too. */
const unpolyfilled = [
  [/\.(at|replaceAll|findLast|findLastIndex|toSorted|toReversed|getBigU?[Ii]nt64)\(/, 'a newer method'],
  [/\b(Object\.(hasOwn|groupBy)|Promise\.(any|withResolvers)|structuredClone)\(/, 'a newer function'],
  [/\bnew (WeakRef|BigU?[Ii]nt64Array|AggregateError)\b/, 'a newer class'],
];

const missingProperties = {
  inset: 'write top, right, bottom and left',
  'aspect-ratio': 'use a padding box or fixed sizes',
  'accent-color': 'draw the control',
  'container-type': 'use media queries',
  'content-visibility': null, // ignored there, harmless
  translate: 'use transform',
  rotate: 'use transform',
  scale: 'use transform',
};
const missingSelectors = /:has\(|:where\(|:is\(/;
const missingValues = /\bcolor-mix\(|\b\d+(dvh|svh|lvh|dvw|cqw)\b|\boklch\(/;

function* files(folder) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = `${folder}/${entry.name}`;
    if (entry.isDirectory()) yield* files(path);
    else yield path;
  }
}

function* scriptFaults(source, path) {
  try {
    parse(source, {
      ecmaVersion: 2020,
      sourceType: 'script',
      // A regular expression with a look-behind stops the whole script on iOS before 16.4.
      onToken: ({ type, value }) => {
        if (type.label === 'regexp' && /\(\?<[=!]/.test(value.pattern))
          throw new Error(`look-behind in /${value.pattern}/`);
      },
    });
  } catch (error) {
    yield `${error.message}: ${source.slice(Math.max(0, (error.pos ?? 0) - 40), (error.pos ?? 0) + 40)}`;
  }
  const missing = path.startsWith(`${dist}/static/`) ? missingCalls : [...missingCalls, ...unpolyfilled];
  for (const [pattern, name] of missing) {
    const found = pattern.exec(source);
    if (found) yield `${name}: ${source.slice(Math.max(0, found.index - 60), found.index + 60)}`;
  }
}

function* styleFaults(source) {
  const faults = [];
  postcss.parse(source).walkRules((rule) => {
    if (missingSelectors.test(rule.selector))
      faults.push(`${rule.selector}: this selector drops the whole rule`);
    const declared = Object.fromEntries(
      rule.nodes.filter(({ type }) => type === 'decl').map(({ prop, value }) => [prop, value]),
    );
    const isGrid =
      /grid/.test(declared.display ?? '') || 'grid-template-columns' in declared || 'grid-gap' in declared;
    rule.each(({ type, prop, value }, index) => {
      if (type !== 'decl') return;
      if (
        /^(row-|column-)?gap$/.test(prop) &&
        !isGrid &&
        !('column-count' in declared) &&
        parseFloat(value) !== 0
      ) {
        faults.push(`${rule.selector} { ${prop}: ${value} }: flex boxes know no gap, use margins or a grid`);
      }
      if (missingProperties[prop]) faults.push(`${rule.selector} { ${prop} }: ${missingProperties[prop]}`);
      // A newer value may stand behind an older one that serves instead.
      const fallback = rule.nodes.slice(0, index).some((node) => node.prop === prop);
      if (missingValues.test(value) && !fallback)
        faults.push(`${rule.selector} { ${prop}: ${value} }: no fallback before it`);
    });
  });
  yield* faults;
}

/** The reader of PDF files runs on Chrome 110 and later; older web views are told so before it loads. */
const isPdfReader = (path) => path.startsWith(`${dist}/assets/pdf/`) || path.includes('/lib-pdf.');

let count = 0;
for (const path of files(dist)) {
  if (isPdfReader(path)) continue;
  const faults = /\.m?js$/.test(path) ? scriptFaults : path.endsWith('.css') ? styleFaults : null;
  if (!faults) continue;
  for (const fault of faults(readFileSync(path, 'utf8'), path)) {
    count += 1;
    console.error(`${path}\n  ${fault}`);
  }
}
if (count) {
  console.error(`\n${count} places that Chrome 80 or iOS 14 can't read.`);
  process.exit(1);
}
console.log('Every script and style can be read by Chrome 80 and iOS 14.');
