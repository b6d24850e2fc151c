import { pastDays } from '../../market/history';
import type { Security } from '../../market/securities';
import { documentsAbout } from '../writing/documents';
import { dayLabels } from '../writing/charts';
import { nameOf, wording, type Language } from '../writing/facts';
import { parseProjectPath } from './projectPath';
import { referenceTo } from '../writing/sources';
import { columnsOf, csvOf, dataTable } from './dataTable';
import { pdfOf } from './pdf';
import { comparisonReport, trendReport } from './comparisonReport';
import { candlePicture } from './picture';
import { markdownOf, pageOf, reportOn } from './report';
import { SAMPLE_FOLDER, sampleFile } from './samples';
import { wordDocument } from './wordDocument';
import { workbookOf } from './workbook';

export interface ProjectFile {
  type: string;
  body: string | Buffer;
}

const json = (value: unknown): ProjectFile => ({ type: 'application/json', body: JSON.stringify(value) });

/** A figure as the chart tools write it: traces and a layout. */
function figure(security: Security, language: Language) {
  const say = wording(language);
  const days = pastDays(security).slice(-120);
  const x = dayLabels(days.length);
  const title = say(`${security.name}：收盘价与成交额`, `${security.nameEn}: close and turnover`);
  return {
    data: [
      {
        type: 'scatter',
        mode: 'lines',
        name: say('收盘价', 'Close'),
        x,
        y: days.map(({ close }) => close),
        line: { color: '#2277a2', width: 2 },
      },
      {
        type: 'bar',
        name: say('成交额', 'Turnover'),
        x,
        y: days.map(({ turnover }) => turnover),
        yaxis: 'y2',
        marker: { color: 'rgba(246, 135, 23, 0.35)' },
      },
    ],
    layout: {
      title: { text: title },
      xaxis: { type: 'category', nticks: 6 },
      yaxis: { title: { text: nameOf(security, language) } },
      yaxis2: { overlaying: 'y', side: 'right', showgrid: false, showticklabels: false },
      legend: { orientation: 'h' },
    },
  };
}

/** Makes the file that a path of an answer's project names. */
export function projectFile(path: string, origin: string): ProjectFile | undefined {
  const [folder, name] = path.split('/');
  if (folder === SAMPLE_FOLDER) return sampleFile(name);
  const parsed = parseProjectPath(path);
  if (!parsed) return undefined;
  const { securities, language, content, extension } = parsed;
  const [security] = securities;
  const report = () => {
    if (content === 'trend') return trendReport(securities, language);
    return securities.length > 1 ? comparisonReport(securities, language) : reportOn(security, language);
  };
  switch (extension) {
    case 'csv':
      return { type: 'text/csv; charset=utf-8', body: csvOf(dataTable(content, securities, language)) };
    case 'json':
      if (content === 'figure') return json(figure(security, language));
      if (content !== 'documents') return json(columnsOf(dataTable(content, securities, language)));
      return json(documentsAbout(security, language).map((document) => referenceTo(document, origin)));
    case 'xlsx':
      return {
        type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
        body: workbookOf(dataTable(content, securities, language)),
      };
    case 'docx':
      return {
        type: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
        body: wordDocument(report()),
      };
    case 'pdf':
      return { type: 'application/pdf', body: pdfOf(report()) };
    case 'html':
      return { type: 'text/html; charset=utf-8', body: pageOf(report(), language) };
    case 'md':
    case 'txt':
      return { type: 'text/plain; charset=utf-8', body: markdownOf(report()) };
    case 'png':
      return { type: 'image/png', body: candlePicture(security) };
    default:
      return undefined;
  }
}
