import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { LiveList } from '../../src/market/data/lists/LiveList';
import * as listStyle from '../../src/market/data/lists/LiveList.css';
import { addStyle } from './addStyle';

/** A security as the bench pushes it, with texts ready to show. */
interface Row {
  id: string;
  dir: number;
  t: string[];
}

type Item = Row & { code: string };

const directions: Record<number, string> = { 1: ' up', [-1]: ' down' };

function QuoteRow({ item }: { item: Item }) {
  return (
    <div className={`row${directions[item.dir] ?? ''}`}>
      {item.t.map((text, column) => (
        <span key={column}>{text}</span>
      ))}
    </div>
  );
}

/** The rows of a push belong to whoever gets them: copying them would only add to the time. */
const itemsOf = (rows: Row[]): Item[] => rows.map((row) => Object.assign(row, { code: row.id }));

let latest: Item[] = [];
let root: Root;

const draw = () =>
  flushSync(() =>
    root.render(
      <div className="scroll">
        <LiveList items={latest} rowHeight={48} Row={QuoteRow} />
      </div>,
    ),
  );

export function mount(host: HTMLElement, rows: Row[]): void {
  addStyle(listStyle);
  latest = itemsOf(rows);
  root = createRoot(host);
  draw();
}

export function push(rows: Row[]): void {
  latest = itemsOf(rows);
  draw();
}
