import { sizeText } from '~/app/base/text/sizeText';
import { ageText } from '~/app/base/text/timeText';
import { translate } from '~/i18n/translate';
import type { Deliverable } from '../data/records/WorkRecords';

/** "" for a name without a dot. */
export const extensionOf = (name: string): string =>
  name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toUpperCase() : '';

/** What a file is, how large, and since when. */
export const fileFacts = ({ name = '', size_bytes, size, updated_at, created_at }: Deliverable): string =>
  [
    extensionOf(name) || translate('work.file'),
    sizeText(size_bytes ?? size),
    ageText(updated_at ?? created_at, { fallback: '—' }),
  ]
    .filter(Boolean)
    .join(' · ');
