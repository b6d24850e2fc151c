import { listOf } from '~/app/base/records/read';
import type { Meeting } from '../Meeting';
import { asText } from '../rowValues';

/** Points that some records bring along beside their minutes. */
export const highlightsOf = ({ highlights }: Pick<Meeting, 'highlights'>): string[] =>
  listOf(highlights).flatMap((text) => asText(text).trim() || []);
