// A name means one thing: whoever searches a symbol finds its file, and an editor offers one import. Fails when two
// files export the same name. The programs in `assets/` are worlds of their own, and the bridge to the phone is called
// like what it hands on. Neither may two files differ in capitals only: some systems take one for the other.
import { readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import ts from 'typescript';

const exempt = /^(assets[\\/]|app[\\/]host[\\/]hostBridge\.ts$)|\.(test|fixture|d)\.tsx?$/;
const placesOf = new Map();

const isExported = (node) =>
  ts.canHaveModifiers(node) &&
  ts.getModifiers(node)?.some(({ kind }) => kind === ts.SyntaxKind.ExportKeyword);

function namesIn(statement) {
  // What a file hands on from another one stays that one's.
  if (ts.isExportDeclaration(statement)) {
    if (statement.moduleSpecifier || !statement.exportClause) return [];
    return statement.exportClause.elements.map(({ name }) => name.text);
  }
  if (!isExported(statement)) return [];
  if (ts.isVariableStatement(statement))
    return statement.declarationList.declarations.flatMap(({ name }) =>
      ts.isIdentifier(name) ? name.text : name.elements.map((element) => element.name.text),
    );
  return statement.name ? [statement.name.text] : [];
}

for (const file of readdirSync('src', { recursive: true })) {
  if (!/\.tsx?$/.test(file) || exempt.test(file)) continue;
  const path = join('src', file);
  const source = ts.createSourceFile(path, readFileSync(path, 'utf8'), ts.ScriptTarget.Latest);
  // A function with several signatures is one.
  for (const name of new Set(source.statements.flatMap(namesIn)))
    placesOf.set(name, [...(placesOf.get(name) ?? []), path]);
}

const filesOf = new Map();
for (const file of readdirSync('src', { recursive: true })) {
  if (!/\.tsx?$/.test(file)) continue;
  const { dir, name } = parse(file);
  const plain = join(dir, name).toLowerCase();
  filesOf.set(plain, [...(filesOf.get(plain) ?? []), file]);
}
const twins = [...filesOf.values()].filter((files) => files.length > 1);

const faults = [...placesOf]
  .filter(([, places]) => places.length > 1)
  .map(
    ([name, places]) =>
      `"${name}" is exported by ${places.join(' and ')}: give one of them a name of its own.`,
  )
  .concat(twins.map((files) => `${files.join(' and ')} have one name: rename one of them.`));
if (faults.length) {
  console.error(faults.join('\n'));
  process.exit(1);
}
console.log('Every exported name means one thing.');
