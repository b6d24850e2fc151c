import { dateLib } from '~/app/base/text/dateLib';
import { numberFormat } from '~/app/base/text/numberFormat';
import { NER_SECURITY_TYPES } from '~/chat/engine/conversation/conversationConstants';

interface HeaderRecord {
  Name?: string;
  /** A numeric type, "composite", "char8date", or anything else for text. */
  DataType?: string;
  /** The unit. */
  Dimensions?: string;
  Parameters?: { Name?: string; Value?: string }[];
}

/** A table as answers carry it. */
export interface DataBlock {
  Headers?: HeaderRecord[];
  Content?: unknown[][];
  Question?: string;
  rawSentence?: string;
}

/** What stands in a cell; `securityId` is that of a security that opens on a tap. */
interface CitedCell {
  text: string;
  securityId?: string;
}

export type CitationRow = Record<string, unknown>;

export interface CitationColumn {
  /** With its unit, and in a second line the date that it stands for. */
  title: string;
  dataIndex: string;
  align: 'left' | 'right';
  cell: (value: unknown) => CitedCell;
  compare: (a: CitationRow, b: CitationRow) => number;
}

const NUMERIC_TYPES = ['double', 'int', 'int32', 'int64', 'float', 'ushort'];
const DECIMALS = 4;

const plainCell = (value: unknown): CitedCell => ({ text: value ? String(value) : '--' });
const numberCell = (value: unknown) => plainCell(numberFormat.toThousands(value, DECIMALS));
const dateCell = (value: unknown) =>
  plainCell(String(value ?? '').includes('-') ? value : numberFormat.addConnector(value));

/** The cell is JSON. */
const readComposite = (value: unknown) =>
  Object(numberFormat.toJsonObject(value)) as { Label?: string; ZoltCodeType?: string; Id?: string };

function compositeCell(value: unknown): CitedCell {
  const { Label, ZoltCodeType = '--', Id } = readComposite(value);
  return { ...plainCell(Label), securityId: (NER_SECURITY_TYPES.includes(ZoltCodeType) && Id) || undefined };
}

const toText = (value: unknown) => String(value ?? '');

/** How the columns of a type show and order their values. */
function behaviourOf(dataType = '') {
  if (NUMERIC_TYPES.includes(dataType)) {
    return { cell: numberCell, order: (a: unknown, b: unknown) => (Number(a) || 0) - (Number(b) || 0) };
  }
  const isComposite = dataType === 'composite';
  const textOf = (value: unknown) => toText(isComposite ? readComposite(value).Label : value);
  return {
    cell: isComposite ? compositeCell : dataType === 'char8date' ? dateCell : plainCell,
    order: (a: unknown, b: unknown) => textOf(a).localeCompare(textOf(b)),
  };
}

function titleOf({ Name = '', Dimensions, Parameters }: HeaderRecord): string {
  const title = Dimensions ? `${Name}(${Dimensions})` : Name;
  const date = Parameters?.find((parameter) => parameter.Name === '时间' && parameter.Value)?.Value;
  if (!date) return title;
  const day = dateLib(date);
  return `${title}\n${day.isValid() ? day.format('YYYY-MM-DD') : date}`;
}

/** Columns and rows of a data block; null when it holds no table. */
export function buildCitationTable({ Headers, Content }: DataBlock) {
  if (!Headers || !Content) return null;
  const columns = Headers.map((header, index): CitationColumn => {
    const dataIndex = `columns${index}`;
    const { cell, order } = behaviourOf(header.DataType);
    // The first column names the rows, even where it does so by a number.
    const isName = index === 0 && Headers.length > 2;
    const isNumber = !isName && cell === numberCell;
    return {
      title: titleOf(header),
      dataIndex,
      align: isNumber ? 'right' : 'left',
      cell: isName && cell === numberCell ? plainCell : cell,
      compare: (a, b) => order(a[dataIndex], b[dataIndex]),
    };
  });
  const rows = Content.map((row): CitationRow =>
    Object.fromEntries(columns.map(({ dataIndex }, index) => [dataIndex, row[index]])),
  );
  return { columns, rows };
}
