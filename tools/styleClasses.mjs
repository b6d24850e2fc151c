// Style sheets hold for the whole page, so a part that borrows another's classes looks right only where that one is
// loaded, too. Fails when a class has rules of its own in two sheets, when a part names a class whose sheet neither it
// nor what it imports brings along, and when the order of two sheets decides how an element looks.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import postcss from 'postcss';
import ts from 'typescript';
import { styleOrderFaults } from './styleOrder.mjs';

const files = readdirSync('src', { recursive: true }).map((file) => join('src', file));
const faults = [];

/**
 * Sheets by the classes that have rules of their own there. What is styled only inside another part (`.list .row`) or
 * together with another class (`.row.is-open`) isn't bound to the sheet.
 */
const sheetsOf = new Map();
/** The same without rules that several classes share. */
const ownersOf = new Map();
const note = (map, name, sheet) => map.set(name, (map.get(name) ?? new Set()).add(sheet));

const sheets = new Map(
  files.filter((file) => file.endsWith('.css')).map((file) => [file, readFileSync(file, 'utf8')]),
);
for (const [sheet, css] of sheets) {
  postcss.parse(css).walkRules(({ selectors }) => {
    for (const selector of selectors) {
      const name = /^\.([\w-]+)(::?[\w-]+)*$/.exec(selector)?.[1];
      if (name) note(sheetsOf, name, sheet);
      if (name && selectors.length === 1) note(ownersOf, name, sheet);
    }
  });
}

for (const [name, sheets] of ownersOf) {
  if (sheets.size === 1) continue;
  const places = [...sheets].join(' and ');
  faults.push(`".${name}" has rules of its own in ${places}: keep them in one, or rename one of the two.`);
}

function resolve(from, name) {
  const path = name.startsWith('~/') ? join('src', name.slice(2)) : join(dirname(from), name);
  return [path, `${path}.ts`, `${path}.tsx`].find((file) => /\.\w+$/.test(file) && existsSync(file));
}

/** What a module imports at once, and the classes that it names, with their lines. */
function readModule(file, source) {
  const imports = [];
  const classes = new Map();
  const readClasses = (node) => {
    if (ts.isStringLiteralLike(node) || ts.isTemplateLiteralToken(node)) {
      const { line } = source.getLineAndCharacterOfPosition(node.getStart());
      for (const name of node.text.split(/\s+/)) classes.set(name, line + 1);
    }
    ts.forEachChild(node, readClasses);
  };
  const visit = (node) => {
    if (ts.isImportDeclaration(node) && !node.importClause?.isTypeOnly) {
      const { text } = node.moduleSpecifier;
      if (/^[.~]/.test(text)) imports.push(resolve(file, text));
    } else if (ts.isJsxAttribute(node) && /className$/i.test(node.name.getText()) && node.initializer) {
      readClasses(node.initializer);
    } else ts.forEachChild(node, visit);
  };
  visit(source);
  return { imports, classes };
}

const sources = new Map(
  files
    .filter((file) => /\.tsx?$/.test(file) && !/\.(test|d)\.tsx?$/.test(file))
    .map((file) => [
      file,
      ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true),
    ]),
);
const modules = new Map([...sources].map(([file, source]) => [file, readModule(file, source)]));

function reached(file, seen = new Set()) {
  if (!seen.has(file)) {
    seen.add(file);
    for (const next of modules.get(file)?.imports ?? []) reached(next, seen);
  }
  return seen;
}

for (const [file, { classes }] of modules) {
  if (!classes.size) continue;
  const brought = reached(file).add('src/ui/theme.css');
  for (const [name, line] of classes) {
    const sheets = [...(sheetsOf.get(name) ?? [])];
    if (!sheets.length || sheets.some((sheet) => brought.has(sheet))) continue;
    faults.push(
      `${file}:${line}: "${name}" is styled in ${sheets[0]}: import that sheet here, or move the rules.`,
    );
  }
}

faults.push(...styleOrderFaults(sheets, sources, resolve));

if (faults.length) {
  console.error(faults.join('\n'));
  process.exit(1);
}
console.log('Every style class belongs to one sheet, which comes with whoever names it.');
