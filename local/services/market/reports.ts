/*
 * Runs reports by id and shapes their rows for two services. The reports are gathered once, while
 * the module loads, into a map shared by both. One service sends a command line, which readCommand
 * splits into an id and parameters; the other sends invocations, singly by path or several in a
 * form. Both hand the report parameters with lower-case names and mostly return the rows turned
 * into columns.
 */
import { readdir } from 'node:fs/promises';
import { type Parameters, type Report, ReportFault, type Reports } from '../../reports/Report';
import { Reply, signedIn, type Service } from '../../service';

/** Every file of local/reports/ brings the reports of one screen; nobody has to be told of a new one. */
async function loadReports(): Promise<Map<string, Report>> {
  const folder = new URL('../../reports/', import.meta.url);
  // Takes names that start with a lower-case letter and have no dot before ".ts", so Report.ts,
  // which holds the types, is passed over.
  const files = (await readdir(folder)).filter((name) => /^[a-z][^.]*\.ts$/.test(name));
  const modules = await Promise.all(
    files.map((name) => import(new URL(name, folder).href) as Promise<{ reports: Reports }>),
  );
  // Ids share one map across the files; if two use the same id, the later one wins.
  return new Map(modules.flatMap(({ reports }) => Object.entries(reports)));
}

const reports = await loadReports();

const lowerNames = (parameters: object): Parameters =>
  Object.fromEntries(
    Object.entries(parameters).map(([name, value]) => [name.toLowerCase(), String(value ?? '')]),
  );

/** "report name=Id zoltCode=[510300.SH] lan=cn"; a series begins with "ZSD(" and goes by that name. */
function readCommand(command: string): { id: string; parameters: Parameters } {
  // "ZSD('510300.SH','close','20250101','20250201')" becomes the id "ZSD close" with the code,
  // start and end as parameters.
  const series = /^(ZSD|ZSS)\((.*)\)/.exec(command);
  if (series) {
    const [zoltcode, field, start, end] = series[2].split(',').map((part) => part.replace(/'/g, '').trim());
    return { id: `${series[1]} ${field}`, parameters: { zoltcode, start, end } };
  }
  // Brackets let a value contain spaces. An empty pair gives an empty value, since ?? falls back
  // only when there were no brackets.
  const parts = [...command.matchAll(/(\w+)=(?:\[([^\]]*)\]|(\S+))/g)];
  const { name, ...parameters } = lowerNames(
    Object.fromEntries(parts.map(([, key, inBrackets, plain]) => [key, inBrackets ?? plain])),
  );
  return { id: command.startsWith('report ') ? name : '', parameters };
}

/**
 * The first row decides the columns, so each row should have the same keys: a key that appears
 * only later is dropped. No rows means no columns.
 */
const columnsOf = (rows: Record<string, unknown>[]) =>
  Object.keys(rows[0] ?? {}).map((name) => ({ name, values: rows.map((row) => row[name]) }));

function rowsFor(command: string): Record<string, unknown>[] {
  const { id, parameters } = readCommand(command);
  const report = reports.get(id);
  if (!report) throw new ReportFault(`Unknown report: ${id}`);
  return report(parameters) ?? [];
}

function answerCommand(command: unknown) {
  let rows;
  try {
    rows = rowsFor(String(command));
  } catch (fault) {
    // A report's own refusal is an answer: the outer success stays true and the inner one is
    // false. Other errors are passed on.
    if (!(fault instanceof ReportFault)) throw fault;
    const data = { success: false, information: fault.message, recCount: 0 };
    return { code: 0, success: true, data };
  }
  const columns = columnsOf(rows);
  return {
    code: 0,
    success: true,
    data: {
      success: true,
      recCount: rows.length,
      columnNames: columns.map(({ name }) => name),
      columns: columns.map(({ values }) => ({
        values,
        dataType: typeof values[0] === 'number' ? 'DOUBLE' : 'STRING',
      })),
    },
  };
}

interface Invocation {
  Name?: string;
  Parameters?: { CommandID?: string };
}

function answerInvocation({ Name, Parameters: given = {} }: Invocation) {
  // An unknown id and a report that returns nothing both end in State 1, for this invocation
  // alone.
  const rows = reports.get(given.CommandID ?? '')?.(lowerNames(given));
  if (!rows) return { State: 1, IsTimeOut: false, Value: null };
  // This name gets its rows as they are; others, or none, get columns.
  if (Name === 'OceanCommon')
    return { State: 0, IsTimeOut: false, Value: { response: { result: { docs: rows } } } };
  const columns = columnsOf(rows);
  const Data = Object.fromEntries(columns.map(({ name, values }) => [name, values]));
  return {
    State: 0,
    IsTimeOut: false,
    Value: {
      RecordCount: rows.length,
      Object: { Data, ColumnNames: columns.map(({ name }) => name) },
    },
  };
}

function answerForm(body: unknown) {
  try {
    const { Invokes } = JSON.parse(new URLSearchParams(String(body)).get('Content') ?? '') as {
      Invokes: Invocation[];
    };
    // An error thrown by one invocation lands in the catch below and fails the whole form, as does
    // content that cannot be parsed.
    return { State: 0, Results: Invokes.map(answerInvocation) };
  } catch {
    return new Reply(400, { State: 1, Results: [] });
  }
}

/** Two services that answer commands about companies, funds and their shares. */
export const service: Service = {
  routes: {
    'POST /api/doruriduz/v0/zuds/report': signedIn(({ body }) =>
      answerCommand((Object(body) as { command?: unknown }).command),
    ),
    'POST /EquitySalesKv9Web/Service/GetReport/:id': signedIn(({ params, body }) => ({
      State: 0,
      Results: [answerInvocation({ Parameters: { ...Object(body), CommandID: params.id } })],
    })),
    'POST /EquitySalesKv9Web/Service/:name/': signedIn(({ body }) => answerForm(body)),
  },
};
