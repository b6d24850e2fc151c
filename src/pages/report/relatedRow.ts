import type { RelatedReport } from './RelatedReport';

function element(name: string, ...content: (string | Node)[]): HTMLElement {
  const made = document.createElement('div');
  made.className = name;
  made.append(...content);
  return made;
}

function medal(): HTMLImageElement {
  const image = new Image();
  image.src = 'report_medal.png';
  image.alt = '';
  return image;
}

const twoDigits = (value: number) => `${value}`.padStart(2, '0');

/** The time of a report of today, the day of any other one. */
export function dateLabel(date: string, now = new Date()): string {
  const today = [now.getFullYear(), twoDigits(now.getMonth() + 1), twoDigits(now.getDate())].join('-');
  const time = date.startsWith(today) && date.slice(11, 16);
  return time || date.slice(5, 10);
}

export function relatedRow(report: RelatedReport, index: number, isRead: boolean): HTMLElement {
  const names = report.researchers.map(({ name, hasMedal }) =>
    element('researcher', ...(hasMedal ? [medal()] : []), name),
  );
  const row = element(
    `related-qelm-item${isRead ? ' read' : ''}`,
    element('related-qelm-top', element('related-qelm-title', report.title)),
    element(
      'related-qelm-item-bottom',
      element('related-qelm-classname', report.className),
      element('related-qelm-researchname flex', ...names),
      element(
        'right-box',
        element('related-qelm-sitename', report.sitename),
        element('related-qelm-date', dateLabel(report.date)),
      ),
    ),
  );
  row.dataset.id = report.id;
  row.dataset.index = `${index}`;
  row.setAttribute('role', 'link');
  row.tabIndex = 0;
  return row;
}
