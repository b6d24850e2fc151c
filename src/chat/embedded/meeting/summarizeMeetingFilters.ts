import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { stripHtmlTags } from '~/app/base/text/stripHtmlTags';
import { translate } from '~/i18n/translate';

/** What a list of meetings is narrowed down to. The last five name an entry of the catalog. */
export interface MeetingFilters {
  timeMode?: string;
  customStartDate?: string;
  customEndDate?: string;
  topic?: string | number;
  industry?: string | number;
  organization?: string | number;
  type?: string | number;
  status?: string | number;
}

type CatalogEntry = string | { key?: string | number; label?: string; labelKey?: string };

/** What the filters offer. */
export interface MeetingFilterCatalog {
  topics?: readonly CatalogEntry[];
  industries?: readonly CatalogEntry[];
  organizations?: readonly CatalogEntry[];
  types?: readonly CatalogEntry[];
  properties?: readonly CatalogEntry[];
  statuses?: readonly CatalogEntry[];
}

export interface MeetingListView {
  filters?: MeetingFilters;
  catalog?: MeetingFilterCatalog;
  keyword?: string;
  /** Which list, such as "mine", "uploads" or "network". */
  scope?: string;
}

/** Text of the service without its markup. */
export const plainText = (value: unknown): string => stripHtmlTags(textOf(value)).trim();

function labelIn(entries: readonly CatalogEntry[] | undefined, wanted: unknown): string {
  const key = textOf(wanted);
  if (!key) return '';
  for (const entry of listOf(entries)) {
    if (typeof entry === 'string' && entry === key) return plainText(entry);
    const { key: own, labelKey, label } = recordOf(entry);
    if (textOf(own) === key) return plainText(labelKey ? translate(textOf(labelKey)) : label);
  }
  return '';
}

function rangeOf({ timeMode, customStartDate, customEndDate }: MeetingFilters): string {
  if (timeMode === 'today' || timeMode === 'near3') return translate(`meeting.time.${timeMode}`);
  const [start, end] = timeMode === 'custom' ? [plainText(customStartDate), plainText(customEndDate)] : [];
  if (start && end) return start === end ? start : `${start} ~ ${end}`;
  if (start) return translate('meeting.chat.guide.filter.from', { date: start });
  if (end) return translate('meeting.chat.guide.filter.until', { date: end });
  return translate('meeting.chat.guide.filter.range');
}

/** The filters of a list of meetings in words: when, about what, and both in one line. */
export function summarizeMeetingFilters({ filters = {}, catalog = {}, keyword, scope }: MeetingListView) {
  const { topics, industries, organizations, types = catalog.properties, statuses } = catalog;
  const parts = [
    scope === 'network' ? translate('meeting.chat.guide.filter.network') : '',
    labelIn(topics, filters.topic),
    labelIn(industries, filters.industry),
    labelIn(organizations, filters.organization),
    labelIn(types, filters.type),
    labelIn(statuses, filters.status),
    plainText(keyword),
  ];
  const range = rangeOf(filters);
  const named = [...new Set(parts.filter(Boolean))].join(translate('meeting.chat.guide.separator'));
  const topic = named || translate('meeting.chat.guide.filter.topic');
  return { range, topic, summary: `${range} · ${topic}` };
}
