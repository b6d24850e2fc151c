/*
 * Loads a CSV file and draws it as a table under a title. `RemoteContent` supplies the text,
 * `CsvTable` splits it into rows, and `columnsOf` derives titles, widths and alignment from them.
 * Columns and cells are matched by position, so two columns with the same title don't clash.
 */
import { type ReactNode, useMemo } from 'react';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { DynamicVirtualTable } from '~/chat/render/tree/DynamicVirtualTable';
import { parseCsvRows } from '~/files/citation/parseCsvRows';
import { RemoteContent } from './RemoteContent';
import { ViewerTitle } from './ViewerTitle';

/**
 * '-3', '1,234.5' and '80%' count as numbers; '5 kg' and an empty cell don't.
 */
const isNumeric = (cell = '') => /^[-+]?[\d,.]+%?$/.test(cell.trim());
/** Chinese characters are as wide as two others. */
const widthOf = (cell = '') => cell.replace(/[\u2E80-\uFFFF]/g, 'xx').length;

const CHARACTER_WIDTH = 8;
const CELL_PADDING = 33;
/**
 * The height counts the header as a row and allows for at least four: two data rows give 4 × 50 =
 * 200 pixels, nine give 500, up to 60% of the screen's height.
 */
const ROW_HEIGHT = 50;

/** Each column as wide as its longest cell, within reason; numbers stand to the right. */
function columnsOf([head = [], ...rows]: string[][]) {
  // Measures only the first 50 data rows, so a longer cell further down doesn't widen its column.
  const sample = rows.slice(0, 50);
  // The header sets the number of columns; cells beyond it aren't drawn. Without any rows there
  // are no columns.
  return head.map((title, index) => {
    // Leaves out missing and empty cells, so a gap doesn't stop a column of numbers from standing
    // to the right.
    const cells = sample.map((row) => row[index]).filter(Boolean);
    // The title counts too. 'Price' above '80' gives 5 × 8 = 40, plus 33 is 73 pixels; 30
    // characters give 240, cut to 140, plus 33 is 173.
    const longest = Math.max(...[title, ...cells].map(widthOf));
    return {
      title,
      dataIndex: String(index),
      width: Math.min(Math.max(longest * CHARACTER_WIDTH, 40), 140) + CELL_PADDING,
      align: cells.length > 0 && cells.every(isNumeric) ? ('right' as const) : undefined,
    };
  });
}

function CsvTable({ text }: { text: string }) {
  const { columns, data } = useMemo(() => {
    const rows = parseCsvRows(text);
    // Spreading a row makes its positions the keys, as in { 0: 'Oil', 1: '80' }, which is what
    // `dataIndex` names. The first row is the header and is left out.
    return { columns: columnsOf(rows), data: rows.slice(1).map((row) => ({ ...row })) };
  }, [text]);
  return (
    <DynamicVirtualTable
      columns={columns}
      data={data}
      height={`min(60vh, ${Math.max(data.length + 1, 4) * ROW_HEIGHT}px)`}
    />
  );
}

interface RemoteTableProps {
  /** Of a CSV file. */
  url?: string;
  title?: string;
  itemContextId?: string;
  taskState?: string;
  _questionInfo?: QuestionInfo;
  /**
   * Drawn beside the title, and enough to show the header without one.
   */
  toolbarSlot?: ReactNode;
}

export const RemoteTable = ({
  url = '',
  title,
  itemContextId,
  taskState,
  _questionInfo,
  toolbarSlot,
}: RemoteTableProps) => (
  <div className="remote-viewer">
    <ViewerTitle title={title}>{toolbarSlot}</ViewerTitle>
    <RemoteContent url={url} taskState={taskState} contextId={itemContextId || _questionInfo?.itemContextId}>
      {(text) => <CsvTable text={text} />}
    </RemoteContent>
  </div>
);
