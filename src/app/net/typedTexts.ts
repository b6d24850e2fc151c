import { type Fields, isRecord } from '~/app/base/records/read';
import { pageAlone } from './phoneAndPage';
import { recordOnDevice } from './recordOnDevice';

/** By the name of the field. */
const texts = recordOnDevice<Fields>({
  place: pageAlone('orvex_typed_texts'),
  read: (stored) => (isRecord(stored) ? stored : undefined),
});

/** What somebody was writing there when he left the page, or the phone closed it. */
export function readTyped(field: string): string {
  const text = texts.peek()?.[field];
  return typeof text === 'string' ? text : '';
}

/** "" once it was sent or taken out. */
export function keepTyped(field: string, text: string): void {
  if (text === readTyped(field)) return;
  const { [field]: _former, ...others } = texts.peek() ?? {};
  try {
    texts.set(text ? { ...others, [field]: text } : others);
  } catch {
    // Nothing is kept while the user logs out.
  }
}
