// Which of two sheets comes last is chance: it depends on the screens that one has seen before. So where two of them
// style one element, the one that is to win must name both classes. This finds the places where it doesn't.
import postcss from 'postcss';
import ts from 'typescript';

/** Begins like the property before it, and isn't part of it. */
const APART =
  /^(border-(radius|collapse|spacing|.*-radius)|flex-(direction|wrap|flow)|overflow-(wrap|anchor))$/;
const covers = (whole, part) => part === whole || (part.startsWith(`${whole}-`) && !APART.test(part));

const withoutArguments = (selector) => selector.replace(/\([^()]*\)/g, '');
const isAlone = ({ selector }) => !/[ >+~]/.test(withoutArguments(selector));

/** How strong a selector is, as a text to compare. */
function strengthOf(selector) {
  const plain = selector.replace(/:where\([^)]*\)/g, '').replace(/:(not|is|has)\(/g, '(');
  const rest = plain.replace(/::[\w-]+/g, ' pseudo ');
  const classes = rest.match(/\.[\w-]+|\[[^\]]*\]|:[\w-]+/g) ?? [];
  const tags = rest.replace(/[.#:][\w-]+|\[[^\]]*\]/g, '').match(/[a-z][\w-]*/gi) ?? [];
  return [(rest.match(/#[\w-]+/g) ?? []).length, classes.length, tags.length].join();
}

/** All rules by the classes of the element that they style. */
function readRules(sheets) {
  const rulesOf = new Map();
  for (const [sheet, css] of sheets) {
    postcss.parse(css).walkRules((rule) => {
      if (rule.parent.type === 'atrule' && rule.parent.name.endsWith('keyframes')) return;
      const set = rule.nodes.filter(({ type }) => type === 'decl');
      for (const selector of rule.selectors) {
        const subject = withoutArguments(selector)
          .split(/[ >+~]+/)
          .pop();
        const classes = (subject.match(/\.[\w-]+/g) ?? []).map((name) => name.slice(1));
        const attributes = (subject.match(/\[[\w-]+/g) ?? []).map((name) => name.slice(1));
        const pseudo = /::[\w-]+/.exec(subject)?.[0] ?? '';
        const place = `${sheet}:${rule.source.start.line}`;
        const read = {
          sheet,
          place,
          selector,
          classes,
          attributes,
          pseudo,
          strength: strengthOf(selector),
          set,
        };
        for (const name of classes) rulesOf.set(name, [...(rulesOf.get(name) ?? []), read]);
      }
    });
  }
  return rulesOf;
}

/** The component around a piece of code. */
function componentOf(node) {
  for (let at = node; at; at = at.parent) {
    const isNamed = ts.isFunctionDeclaration(at) || ts.isVariableDeclaration(at);
    if (isNamed && /^[A-Z]/.test(at.name?.getText() ?? '')) return at.name.getText();
  }
  return '';
}

/** What a module's elements are called, and whose classes reach them. */
function readElements(source, resolve) {
  const imports = new Map();
  const ownSheets = new Set();
  const variables = new Map();
  const rests = new Set();
  const elements = [];

  const readNames = (node, into, depth = 0) => {
    if (ts.isStringLiteralLike(node) || ts.isTemplateLiteralToken(node)) {
      for (const name of node.text.split(/\s+/)) if (name) into.classes.add(name);
    } else if (ts.isIdentifier(node)) {
      into.given.add(node.text);
      if (depth < 3 && variables.has(node.text)) readNames(variables.get(node.text), into, depth + 1);
    }
    ts.forEachChild(node, (child) => readNames(child, into, depth));
  };
  const readDeclarations = (node) => {
    if (ts.isImportDeclaration(node)) {
      ownSheets.add(resolve(node.moduleSpecifier.text));
      for (const { name, propertyName } of node.importClause?.namedBindings?.elements ?? []) {
        imports.set(name.text, [resolve(node.moduleSpecifier.text), (propertyName ?? name).text]);
      }
    } else if (ts.isVariableDeclaration(node) && ts.isIdentifier(node.name) && node.initializer) {
      // Others hold no names of classes, and would bring half the module.
      if (!/^[A-Z]/.test(node.name.text)) variables.set(node.name.text, node.initializer);
    } else if (ts.isBindingElement(node) && node.dotDotDotToken) rests.add(node.name.getText());
    ts.forEachChild(node, readDeclarations);
  };
  const readElement = (node) => {
    if (ts.isJsxOpeningElement(node) || ts.isJsxSelfClosingElement(node)) {
      const names = new Map();
      const attributes = new Set();
      let passesAll = false;
      for (const attribute of node.attributes.properties) {
        if (ts.isJsxSpreadAttribute(attribute)) passesAll ||= rests.has(attribute.expression.getText());
        else attributes.add(attribute.name.getText());
        if (/className$/i.test(attribute.name?.getText()) && attribute.initializer) {
          const into = { classes: new Set(), given: new Set() };
          readNames(attribute.initializer, into);
          names.set(attribute.name.getText(), into);
        }
      }
      const { line } = source.getLineAndCharacterOfPosition(node.getStart());
      const tag = node.tagName.getText();
      elements.push({ tag, names, attributes, passesAll, line: line + 1, component: componentOf(node) });
    }
    ts.forEachChild(node, readElement);
  };
  readDeclarations(source);
  readElement(source);
  return { imports, ownSheets, elements };
}

/** `sheets` and `sources` are by file; `resolve` finds what a file imports. */
export function styleOrderFaults(sheets, sources, resolve) {
  const rulesOf = readRules(sheets);
  const modules = new Map();
  for (const [file, source] of sources) {
    modules.set(
      file,
      readElements(source, (name) => resolve(file, name)),
    );
  }

  /** The classes that a component adds to those which it is given. */
  const known = new Map();
  function addedBy(file, component, property) {
    const key = [file, component, property].join();
    if (known.has(key)) return known.get(key);
    const added = new Set();
    known.set(key, added);
    for (const { tag, names, passesAll, component: owner } of modules.get(file)?.elements ?? []) {
      if (owner !== component) continue;
      for (const [name, { classes, given }] of names) {
        if (given.has(property)) for (const one of [...classes, ...addedAt(file, tag, name)]) added.add(one);
      }
      if (property === 'className' && passesAll && !names.has(property)) {
        for (const one of addedAt(file, tag, property)) added.add(one);
      }
    }
    return added;
  }
  function addedAt(file, tag, property) {
    if (!/^[A-Z]/.test(tag)) return [];
    const [origin, name] = modules.get(file).imports.get(tag) ?? [file, tag];
    return addedBy(origin, name, property);
  }

  const faults = new Map();
  function compare(own, other, place) {
    const isDecided = own.strength !== other.strength || own.pseudo !== other.pseudo;
    if (isDecided || own.sheet === other.sheet) return;
    const clash = own.set.find(({ prop, value, important }) =>
      other.set.some(
        (one) =>
          (covers(prop, one.prop) || covers(one.prop, prop)) &&
          !(one.prop === prop && one.value === value) &&
          one.important === important,
      ),
    );
    if (!clash) return;
    const pair = [own.place, other.place].sort().join();
    faults.set(
      pair,
      `${own.place}: "${own.selector}" and "${other.selector}" (${other.place}) both set "${clash.prop}" at ${place}, ` +
        `and chance decides: let the one that is to win name both classes.`,
    );
  }
  for (const [file, { ownSheets, elements }] of modules) {
    for (const { tag, names, attributes, line } of elements) {
      for (const [property, { classes }] of names) {
        const all = new Set([...classes, ...addedAt(file, tag, property)]);
        const rules = [...all].flatMap((name) => rulesOf.get(name) ?? []);
        const met = [...new Set(rules)].filter(
          (rule) =>
            rule.classes.every((name) => all.has(name)) &&
            rule.attributes.every((name) => attributes.has(name)),
        );
        const own = met.filter(
          (rule) =>
            rule.classes.some((name) => classes.has(name)) &&
            // Rules for a part within something else are about the screen whose sheet has them.
            (isAlone(rule) || ownSheets.has(rule.sheet)),
        );
        for (const rule of own) {
          for (const other of met.filter(isAlone)) compare(rule, other, `${file}:${line}`);
        }
      }
    }
  }
  return [...faults.values()];
}
