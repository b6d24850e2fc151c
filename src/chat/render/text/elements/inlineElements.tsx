import type { Token } from 'markdown-it';
import { createElement, use, type ReactNode } from 'react';
import type { References } from '../markdown/MarkdownReader';
import { markdownSyntax, type FormulaMeta } from '../markdown/markdownSyntax';
import { AnswerImage } from './AnswerImage';
import { codeText } from './code/codeText';
import { Formula } from './formula/Formula';
import type { TagScope } from './plainTags';
import { safeAddress } from './safeAddress';
import { TextLink } from './TextLink';
import { ReferencesContext, useTagScope } from './TextScope';
import { weaveHtml, type WovenPart } from './weaveHtml';
import './code/CodeBlock.css';

/** Words with none of these are drawn as they are, which spares most table cells the parser. */
const MARKUP = /[*_`[\\!<&$~\n@]|:\/\/|www\./i;

/** "[words][name]" and "[name]" lead to addresses that the text defines elsewhere, and tags may be closed there. */
const READS_TEXT = /\](?!\()|<(?!br\b)[a-z]/i;

const BREAK = /^<br\s*\/?>$/i;

interface TextFacts extends TagScope {
  references?: References;
}

const noFacts: TextFacts = { closedTags: new Set(), isDone: false };

/** An element whose closing token is still to come. */
interface OpenElement {
  opening: Token | null;
  children: ReactNode[];
  /** Set once raw HTML stands among the children. */
  woven: WovenPart[] | null;
}

const attribute = (token: Token, name: string) => String(token.attrGet(name) ?? '');

function add(parent: OpenElement, node: ReactNode): void {
  const { children, woven } = parent;
  if (woven) {
    woven.push({ node });
    return;
  }
  const last = children.length - 1;
  if (typeof node === 'string' && typeof children[last] === 'string') children[last] += node;
  else children.push(node);
}

function addHtml(parent: OpenElement, html: string): void {
  parent.woven ??= parent.children.map((node) => ({ node }));
  parent.woven.push({ html });
}

const childrenOf = ({ children, woven }: OpenElement, facts: TextFacts): ReactNode[] =>
  woven ? weaveHtml(woven, facts) : children;

function elementOf(element: OpenElement, key: number, facts: TextFacts): ReactNode {
  const { tag } = element.opening!;
  const children = childrenOf(element, facts);
  if (tag !== 'a') return createElement(tag === 's' ? 'del' : tag, { key }, ...children);
  return (
    <TextLink key={key} address={safeAddress(attribute(element.opening!, 'href'))}>
      {children}
    </TextLink>
  );
}

function leafOf(token: Token, key: number): ReactNode {
  switch (token.type) {
    case 'code_inline':
      return (
        <code key={key} className="md-inline-code" data-mylink="inline">
          {codeText(token.content)}
        </code>
      );
    case 'formula': {
      const { isDisplay, origin } = token.meta as unknown as FormulaMeta;
      return <Formula key={key} formula={token.content} isDisplay={isDisplay} origin={origin} />;
    }
    case 'image':
      return (
        <AnswerImage
          key={key}
          address={safeAddress(attribute(token, 'src'))}
          alt={token.content}
          title={attribute(token, 'title') || undefined}
        />
      );
    default:
      return token.content;
  }
}

const isBreak = (token: Token | undefined) =>
  token?.type === 'hardbreak' || (token?.type === 'html_inline' && BREAK.test(token.content));

function read(text: string, facts: TextFacts): ReactNode {
  const [{ children }] = markdownSyntax.parseInline(text, { references: facts.references });
  const tokens = children ?? [];
  const stack: OpenElement[] = [{ opening: null, children: [], woven: null }];
  for (const [key, token] of tokens.entries()) {
    const parent = stack[stack.length - 1];
    if (token.nesting === 1) stack.push({ opening: token, children: [], woven: null });
    else if (token.nesting === -1) {
      stack.pop();
      add(stack[stack.length - 1], elementOf(parent, key, facts));
    } else if (token.type === 'softbreak') {
      add(parent, '\n');
      // Seen where people write in lines, but not beside a forced one.
      if (!isBreak(tokens[key - 1]) && !isBreak(tokens[key + 1]))
        add(parent, <br key={key} className="enhanced-text-line-end" />);
    } else if (isBreak(token)) add(parent, <br key={key} />);
    else if (token.type !== 'html_inline') add(parent, leafOf(token, key));
    else addHtml(parent, token.content);
  }
  return childrenOf(stack[0], facts);
}

const ReferringWords = ({ text }: { text: string }) =>
  read(text, { ...useTagScope(), references: use(ReferencesContext) });

/** The words of a paragraph, heading or cell. */
export function inlineElements(text: string): ReactNode {
  if (!MARKUP.test(text)) return text;
  return READS_TEXT.test(text) ? <ReferringWords text={text} /> : read(text, noFacts);
}
