import { createElement, Fragment, type ReactNode } from 'react';
import { AnswerImage } from './AnswerImage';
import { CopyTable } from './CopyTable';
import { type TagScope, withPlainTags, WORDLESS } from './plainTags';
import { safeAddress } from './safeAddress';
import { TextLink } from './TextLink';

/** A piece of raw HTML, or something already drawn that stands between such pieces. */
export type WovenPart = { html: string } | { node: ReactNode };

const ALLOWED = new Set(
  (
    'a abbr b bdi blockquote br caption center cite code col colgroup dd del details dfn div dl dt em figcaption ' +
    'figure font h1 h2 h3 h4 h5 h6 hr i img ins kbd li mark ol p pre q s samp small span strike strong sub summary ' +
    'sup table tbody td tfoot th thead tr tt u ul var wbr'
  ).split(' '),
);

/** What answer texts call their own parts, and what their taps depend on. With others HTML could pass for the page. */
const CLASSES = new Set(
  (
    'enhanced-text-p paragraph-math wu-image md-inline-code ner-item zoltlink tableReference traceability-box ' +
    'localhost-url localhost-url-kesh localhost-url-news localhost-url-box localhost-url-box-kesh ' +
    'localhost-url-box-news zolt-file-card zolt-file-card-info zolt-file-card-name zolt-file-card-actions ' +
    'zolt-file-action zolt-file-action-preview zolt-file-action-download zolt-file-action-divider ' +
    'orvex-markdown-copy-table orvex-markdown-copy-table-header orvex-markdown-copy-table-content ' +
    'orvex-markdown-copy-table-content-table-width orvex-code-box orvex-code-style code-block-title language-name ' +
    'copy-button copy-button-table copy-code-btn wui-orvex-btn'
  ).split(' '),
);

const ATTRIBUTES: Record<string, string> = {
  title: 'title',
  align: 'align',
  alt: 'alt',
  colspan: 'colSpan',
  rowspan: 'rowSpan',
  height: 'height',
  width: 'width',
  open: 'open',
  start: 'start',
  'data-tabledata': 'data-tabledata',
};

function propertiesOf(element: Element): Record<string, string | boolean> {
  const properties: Record<string, string | boolean> = {};
  for (const { name, value } of element.attributes) {
    if (name === 'open') properties.open = true;
    else if (name === 'class') {
      const known = value.split(/\s+/).filter((one) => CLASSES.has(one));
      if (known.length) properties.className = known.join(' ');
    } else if (/^(col|row)span$/.test(name)) {
      // A few cells of thousands of columns stop the browser for good.
      if (/^\d{1,2}$/.test(value)) properties[ATTRIBUTES[name]] = value;
    } else if (ATTRIBUTES[name]) properties[ATTRIBUTES[name]] = value;
    else if (name === 'data-mylink') properties[name] = safeAddress(value);
  }
  return properties;
}

/** Explanations fold within each other so often; of deeper ones the words show. Hundreds would stop the page. */
const MAX_FOLDS = 10;

/** Line ends between rows and cells are no text. */
const TABLE_FRAME = /^(table|colgroup|thead|tbody|tfoot|tr)$/;

const PLACE = /^part (\d+)$/;

/**
 * Raw HTML becomes elements only through this list of what is harmless; nothing of it is ever put into the page as HTML.
 * The browser's own parser decides, as it would in a page, which parts stand in which elements.
 */
export function weaveHtml(parts: WovenPart[], scope: TagScope): ReactNode[] {
  const source = parts
    .map((part, index) => ('html' in part ? withPlainTags(part.html, scope) : `<!--part ${index}-->`))
    .join('');
  const { body } = new DOMParser().parseFromString(`<body>${source}`, 'text/html');

  const childrenOf = (parent: Node): ReactNode[] =>
    Array.from(parent.childNodes, (child, index) => nodeOf(child, index)).filter((node) => node !== null);

  function nodeOf(node: Node, key: number): ReactNode {
    if (node instanceof Text) {
      return TABLE_FRAME.test(node.parentElement?.localName ?? '') ? null : node.data;
    }
    if (node instanceof Comment) {
      const part = parts[Number(PLACE.exec(node.data)?.[1])];
      return part && 'node' in part ? <Fragment key={key}>{part.node}</Fragment> : null;
    }
    return node instanceof Element ? elementOf(node, key) : null;
  }

  let folds = 0;

  function elementOf(element: Element, key: number): ReactNode {
    const tag = element.localName;
    if (WORDLESS.has(tag)) return null;
    if (tag === 'details') folds += 1;
    const isTooDeep = folds > MAX_FOLDS;
    const children = childrenOf(element);
    if (tag === 'details') folds -= 1;
    if (isTooDeep && tag === 'summary') return <div key={key}>{children}</div>;
    if (isTooDeep && tag === 'details') return <Fragment key={key}>{children}</Fragment>;
    if (!ALLOWED.has(tag)) return <Fragment key={key}>{children}</Fragment>;
    const properties = propertiesOf(element);
    switch (tag) {
      case 'a': {
        const address = safeAddress(element.getAttribute('href')) || String(properties['data-mylink'] ?? '');
        return (
          <TextLink key={key} address={address}>
            {children}
          </TextLink>
        );
      }
      case 'img':
        return <AnswerImage key={key} {...properties} address={safeAddress(element.getAttribute('src'))} />;
      case 'table':
        return (
          <CopyTable key={key} isWide={(element.querySelector('tr')?.children.length ?? 0) > 2}>
            {children}
          </CopyTable>
        );
      case 'p':
        return createElement('div', { ...properties, key, className: 'enhanced-text-p' }, ...children);
      default:
        return createElement(tag, { ...properties, key }, ...children);
    }
  }

  return childrenOf(body);
}
