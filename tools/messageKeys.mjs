// Finds every message key that the code asks for and fails when a language lacks its text: a screen must never
// show a raw key. Composed keys (`work.status.${state}`) count as a family and need at least one member.
import { readdirSync, readFileSync } from 'node:fs';
import ts from 'typescript';
import { readCatalogue } from './catalogue.mjs';

const catalogue = readCatalogue();
/** Calls whose first argument is a key, and names that carry one. */
const lookups = new Set(['translate', 't']);
/** Texts that one language has on purpose: the other shows them through the fallback, or as plural forms. */
const oneLanguage =
  /^(FactCheck|a2a\.tool_call\.icon\.(pdf|word|excel|tool)|stockHomePageTitle|assetsStockDetailMoneyFlowTooltipDate)$/;

const keys = Object.keys(catalogue);
const has = (key, language) =>
  catalogue[key]?.[language] != null || catalogue[`${key}_other`]?.[language] != null;
const complete = (key) =>
  (has(key, 0) && has(key, 1)) || (oneLanguage.test(key) && (has(key, 0) || has(key, 1)));

const faults = [];

/** Looks through conditions, defaults and casts for the texts that can become the key. */
function checkKey(node, where) {
  if (ts.isStringLiteral(node) || ts.isNoSubstitutionTemplateLiteral(node)) {
    if (node.text && !complete(node.text))
      faults.push(`${where(node)}: "${node.text}" has no text in both languages`);
  } else if (ts.isTemplateExpression(node)) {
    const pieces = [node.head.text, ...node.templateSpans.map(({ literal }) => literal.text)];
    const family = new RegExp(
      `^${pieces.map((piece) => piece.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')).join('.+')}$`,
    );
    const members = keys.filter((key) => family.test(key));
    if (!members.length) faults.push(`${where(node)}: no key fits ${node.getText()}`);
    for (const key of members) {
      const bare = key.replace(/_(one|other)$/, '');
      if (!complete(key) && !complete(bare))
        faults.push(`${where(node)}: "${key}" has no text in both languages`);
    }
  } else if (ts.isConditionalExpression(node)) {
    checkKey(node.whenTrue, where);
    checkKey(node.whenFalse, where);
  } else if (ts.isBinaryExpression(node) && /^(\|\||\?\?)$/.test(node.operatorToken.getText())) {
    checkKey(node.left, where);
    checkKey(node.right, where);
  } else if (ts.isParenthesizedExpression(node) || ts.isAsExpression(node)) {
    checkKey(node.expression, where);
  }
}

const nameOf = (node) => (node && 'text' in node ? node.text : (node?.name?.text ?? ''));

function visit(node, where) {
  if (ts.isCallExpression(node) && node.arguments[0] && lookups.has(nameOf(node.expression))) {
    checkKey(node.arguments[0], where);
  } else if (
    ts.isPropertyAssignment(node) &&
    /(title|label|text|hint|content|message|i18n|description)Key$/i.test(nameOf(node.name))
  ) {
    checkKey(node.initializer, where);
  } else if (ts.isJsxAttribute(node) && node.name.getText() === 'i18nKey' && node.initializer) {
    const value = ts.isJsxExpression(node.initializer) ? node.initializer.expression : node.initializer;
    if (value) checkKey(value, where);
  }
  ts.forEachChild(node, (child) => visit(child, where));
}

for (const file of readdirSync('src', { recursive: true })) {
  if (!/\.tsx?$/.test(file) || /\.(test|d)\.tsx?$/.test(file)) continue;
  const source = ts.createSourceFile(file, readFileSync(`src/${file}`, 'utf8'), ts.ScriptTarget.Latest, true);
  visit(source, (node) => `src/${file}:${source.getLineAndCharacterOfPosition(node.getStart()).line + 1}`);
}

if (faults.length) {
  console.error([...new Set(faults)].join('\n'));
  process.exit(1);
}
console.log('Every message key in the code has its texts.');
