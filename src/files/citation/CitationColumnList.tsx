import type { CSSProperties } from 'react';
import { numberFormat } from '~/app/base/text/numberFormat';
import { recordOf, textOf } from '~/app/base/records/read';
import type { CitationColumn, CitationRow } from './buildCitationTable';
import './CitationColumnList.css';

/** Some cells are JSON, of which the label shows. */
function labelOf(value: unknown): string {
  const text = textOf(value);
  if (!text.includes('{')) return text;
  const record = numberFormat.toJsonObject(text);
  return record ? textOf(recordOf(record).Label) : text;
}

interface CitationColumnListProps {
  columns: readonly Pick<CitationColumn, 'title' | 'dataIndex'>[];
  rows: readonly CitationRow[];
  style?: CSSProperties;
}

/** A table of one row, a line for each of its columns. */
export const CitationColumnList = ({ columns, rows, style }: CitationColumnListProps) => (
  <dl className="citation-columns" style={style}>
    {columns.map(({ title, dataIndex }) => (
      <div key={dataIndex}>
        <dt>{title}</dt>
        <dd>{labelOf(rows[0]?.[dataIndex])}</dd>
      </div>
    ))}
  </dl>
);
