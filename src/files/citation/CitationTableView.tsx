import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { getUrlParams } from '~/app/base/links/getUrlParams';
import { DynamicVirtualTable } from '~/chat/render/tree/DynamicVirtualTable';
import { Spinner } from '~/ui/Spinner';
import { StatusPanel } from '~/ui/StatusPanel';
import type { CitationColumn, CitationRow } from './buildCitationTable';
import './CitationTableView.css';
import { type CitationTable, loadCitationTable, type TableOwner } from './loadCitationTable';
import { openCitationCode } from './openCitationCode';

const COLUMN_WIDTH = 128;

interface Sorting {
  column: CitationColumn;
  isAscending: boolean;
}

/** Largest first, then smallest first, then as the answer had them. */
const nextSorting = (column: CitationColumn, sorting?: Sorting): Sorting | undefined => {
  if (sorting?.column !== column) return { column, isAscending: false };
  return sorting.isAscending ? undefined : { column, isAscending: true };
};

function sortRows(rows: CitationRow[], sorting?: Sorting): CitationRow[] {
  if (!sorting) return rows;
  const { column, isAscending } = sorting;
  return [...rows].sort((a, b) => (isAscending ? column.compare(a, b) : column.compare(b, a)));
}

function CitedCell({ column, value }: { column: CitationColumn; value: unknown }) {
  const { text, securityId } = column.cell(value);
  return securityId ? (
    <button type="button" className="table-link" onClick={() => openCitationCode(securityId)}>
      {text}
    </button>
  ) : (
    <span className="orvex-table-content">{text}</span>
  );
}

function SortableTable({ columns, rows }: { columns: CitationColumn[]; rows: CitationRow[] }) {
  const [sorting, setSorting] = useState<Sorting>();
  const sorted = useMemo(() => sortRows(rows, sorting), [rows, sorting]);
  const orderOf = (column: CitationColumn) => {
    if (sorting?.column !== column) return undefined;
    return sorting.isAscending ? 'ascending' : 'descending';
  };
  return (
    <DynamicVirtualTable
      data={sorted}
      height="100%"
      columns={columns.map((column) => ({
        dataIndex: column.dataIndex,
        align: column.align,
        width: COLUMN_WIDTH,
        title: (
          <button
            type="button"
            className="citation-table__sort"
            data-order={orderOf(column)}
            onClick={() => setSorting(nextSorting(column, sorting))}
          >
            {column.title}
          </button>
        ),
        render: (value) => <CitedCell column={column} value={value} />,
      }))}
    />
  );
}

interface CitationTableViewProps {
  /** The citation's address: /keshTable?qaid=…&arrayIndex=… */
  url: string;
  viewData?: TableOwner;
}

/** Loads and shows one table that an answer cites. */
export function CitationTableView({ url, viewData }: CitationTableViewProps) {
  const { t } = useTranslation();
  const [table, setTable] = useState<CitationTable>();
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    let isShown = true;
    const position = Number(getUrlParams(url.split('?')[1]).arrayIndex);
    setTable(undefined);
    void loadCitationTable(viewData, position).then((loaded) => isShown && setTable(loaded));
    return () => {
      isShown = false;
    };
  }, [url, viewData, attempt]);

  if (!table) {
    return (
      <p className="citation-table__loading" role="status">
        <Spinner />
        {t('citedTable.loading')}
      </p>
    );
  }
  if (table.status === 'failed') {
    const retry = { label: t('Retry'), onClick: () => setAttempt(attempt + 1) };
    return <StatusPanel role="alert" title={table.text} actions={table.mayRetry ? [retry] : []} />;
  }
  return (
    <>
      {table.title.trim() && <h3 className="citation-table__title">{table.title}</h3>}
      <div className="citation-table__body">
        <SortableTable columns={table.columns} rows={table.rows} />
      </div>
    </>
  );
}
