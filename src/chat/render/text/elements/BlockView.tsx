import { createElement, memo, type ReactNode } from 'react';
import type { ListItem, MarkdownBlock, TableCell, TableRow } from '../markdown/MarkdownBlock';
import { ChartInText } from './charts';
import { CodeBlock } from './code/CodeBlock';
import { CopyTable } from './CopyTable';
import { inlineElements } from './inlineElements';
import { useTagScope } from './TextScope';
import { weaveHtml } from './weaveHtml';
import '../EnhancedText.css';

/*
 * Blocks, items and rows that a flush didn't change are the same objects as before: each is the property of a memoised
 * component, so that only the last of them is drawn again.
 */

const cellOf = (tag: 'td' | 'th') =>
  function Cell({ text, align }: TableCell, index: number) {
    return createElement(tag, { key: index, align: align ?? undefined }, inlineElements(text));
  };
const bodyCell = cellOf('td');
const headCell = cellOf('th');

const Row = memo(({ cells }: { cells: TableRow }) => <tr>{cells.map(bodyCell)}</tr>);
const HeadRow = memo(({ cells }: { cells: TableRow }) => <tr>{cells.map(headCell)}</tr>);

const Item = memo(({ item: { isChecked, blocks } }: { item: ListItem }) => (
  <li className={isChecked === null ? undefined : 'task-list-item'}>
    {isChecked !== null && <input type="checkbox" checked={isChecked} disabled />}
    <BlockList blocks={blocks} />
  </li>
));

function HtmlBlock({ parts }: Extract<MarkdownBlock, { type: 'html' }>) {
  const woven = parts.map((part) =>
    typeof part === 'string' ? { html: part } : { node: <BlockView block={part} /> },
  );
  // In an element of ours, which holds whatever is within it in its place.
  return <div className="enhanced-text-html">{weaveHtml(woven, useTagScope())}</div>;
}

function elementOf(block: MarkdownBlock): ReactNode {
  switch (block.type) {
    case 'paragraph':
      if (block.isTight) return inlineElements(block.text);
      return <div className="enhanced-text-p">{inlineElements(block.text)}</div>;
    case 'heading':
      return createElement(`h${block.level}`, null, inlineElements(block.text));
    case 'code':
      return <CodeBlock {...block} />;
    case 'quote':
      return (
        <blockquote>
          <BlockList blocks={block.blocks} />
        </blockquote>
      );
    case 'list': {
      const items = block.items.map((item, index) => <Item key={index} item={item} />);
      return block.start === null ? <ul>{items}</ul> : <ol start={block.start}>{items}</ol>;
    }
    case 'table':
      return (
        <CopyTable isWide={block.head.length > 2}>
          <thead>
            <HeadRow cells={block.head} />
          </thead>
          {block.rows.length > 0 && (
            <tbody>
              {block.rows.map((cells, index) => (
                <Row key={index} cells={cells} />
              ))}
            </tbody>
          )}
        </CopyTable>
      );
    case 'chart':
      return <ChartInText definition={block.definition} />;
    case 'rule':
      return <hr />;
    case 'definition':
      return null;
    case 'html':
      return <HtmlBlock {...block} />;
  }
}

const BlockView = memo(({ block }: { block: MarkdownBlock }) => elementOf(block));

/** A block never moves to another place while a text grows: its place is its key. */
export const BlockList = ({ blocks }: { blocks: MarkdownBlock[] }): ReactNode =>
  blocks.map((block, index) => <BlockView key={index} block={block} />);
