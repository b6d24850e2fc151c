import { blocks } from './blocks';
import { callPhone } from './callPhone';
import { readHistory } from './readHistory';
import { readRelatedReports, type RelatedReport } from './RelatedReport';
import { relatedRow } from './relatedRow';
import { trackReader } from './trackReader';

const PAGE_SIZE = 5;
const { 'qelm-related': list, 'related-qelm-bottom': loadingLine } = blocks;

export const related = {
  /** The report on the page. */
  source: '',
  /** All that have come, in the order of their rows. */
  reports: [] as RelatedReport[],
};

const title = document.createElement('div');
title.className = 'related-title';

let language = '';
let nextPage = 1;
/** From the start on, until the first page is there. */
let isLoading = true;
let hasMore = true;

function requestPage(page: number): void {
  const ask = [page, PAGE_SIZE, related.source] as const;
  callPhone('getQelmRelatedData', ...ask, ...(language ? [language] : []));
}

export function startRelatedReports(source: string, spoken: string): void {
  related.source = source;
  language = spoken;
  title.textContent = language === 'en' ? 'Related Reports' : '相关推荐';
  list.prepend(title);
  requestPage(1);
}

/** A page has come from the phone. After an empty one nothing more is asked for. */
export function setQelmRelatedData(page: number | string, delivered: unknown): void {
  const reports = readRelatedReports(delivered);
  loadingLine.hidden = true;
  if (!reports.length) {
    if (Number(page) === 1) title.hidden = true;
    return;
  }
  isLoading = false;
  nextPage = Number(page) + 1;
  hasMore &&= reports.length >= PAGE_SIZE;
  list.hidden = false;
  const first = related.reports.length;
  list.append(
    ...reports.map((report, index) => relatedRow(report, first + index, readHistory.has(report.id))),
  );
  related.reports.push(...reports);
}

/** The reader comes near the end. */
export function refreshQelmRelatedData(): void {
  if (isLoading || !hasMore) return;
  isLoading = true;
  loadingLine.hidden = false;
  requestPage(nextPage);
}

export function openRelatedReport(target: Element): void {
  const row = target.closest<HTMLElement>('.related-qelm-item');
  const docId = row?.dataset.id;
  if (!row || !docId || !list.contains(row)) return;
  if (!row.classList.contains('read')) {
    readHistory.add(docId);
    row.classList.add('read');
  }
  trackReader('922300020099', { SourceReportId: related.source, reportid: docId });
  const docTitle = row.querySelector('.related-qelm-title')?.textContent ?? '';
  const data = { functionid: '80000001', isNoInfo: 1, docId, docTitle };
  callPhone('shellreq', JSON.stringify({ operate: 'pagejump', data }));
}
