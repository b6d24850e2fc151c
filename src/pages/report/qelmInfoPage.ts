import { activateTags, openTag } from './reportTags';
import { blocks } from './blocks';
import { cleanReport } from './cleanReport';
import { sendQelmFunction } from './exposure';
import { openLink } from './openLink';
import './qelmInfoPage.css';
import { readHistory } from './readHistory';
import {
  openRelatedReport,
  refreshQelmRelatedData,
  setQelmRelatedData,
  startRelatedReports,
} from './relatedReports';
import { restoreFontSize, setFontSize, setHtmlTextSize } from './textSize';

/** Wide tables scroll by themselves, not the page. */
function boxTables(report: Element): void {
  for (const table of report.querySelectorAll('table')) {
    const box = document.createElement('div');
    box.className = 'table-box';
    table.before(box);
    box.append(table);
  }
}

/** Shows a report. The phone calls it once, when the page is ready. */
function renderQelm(html: string, id?: string, lan?: string, read?: number | string): void {
  const { 'qelm-detail': detail, 'qelm-read': count, 'related-qelm-bottom': loading } = blocks;
  const isEnglish = lan === 'en';
  if (isEnglish) {
    document.documentElement.lang = 'en';
    loading.textContent = 'Loading...';
  }
  for (const block of [detail, blocks['qelm-related']]) block.classList.toggle('en-themes', isEnglish);

  detail.append(cleanReport(html));
  activateTags(detail);
  boxTables(detail);
  count.textContent = `${isEnglish ? 'Read' : '阅读'} ${read || 0}`;
  count.hidden = false;

  const source = `${id ?? ''}`;
  readHistory.add(source);
  startRelatedReports(source, lan ?? '');
}

document.addEventListener('click', (event) => {
  const { target } = event;
  if (!(target instanceof Element)) return;
  openLink(event, target);
  openTag(target);
  openRelatedReport(target);
});

// What is a link by its role only.
document.addEventListener('keydown', ({ key, target }) => {
  if (key === 'Enter' && target instanceof HTMLElement && target.getAttribute('role') === 'link')
    target.click();
});

restoreFontSize();
Object.assign(window, {
  renderQelm,
  setFontSize,
  setHtmlTextSize,
  setQelmRelatedData,
  refreshQelmRelatedData,
  sendQelmFunction,
});
