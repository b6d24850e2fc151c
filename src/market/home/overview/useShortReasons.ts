/*
 * Loads short reasons for a set of securities and returns them by code. A new set, template,
 * language or absence value starts a new load, and only the latest may change the state.
 */
import { useEffect, useState } from 'react';
import { useLatest } from '~/app/net/useLatest';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { loadShortReasons } from '~/market/data/api/hotStocks';
import { useLongAbsences } from '~/ui/useLongAbsences';

const NONE: Record<string, string> = {};

/** Why these securities move. Those known before stay until the others have come, also when the order changes. */
export function useShortReasons(codes: readonly string[], templateId: string): Record<string, string> {
  const [reasons, setReasons] = useState(NONE);
  const language = useAppLanguage();
  const absences = useLongAbsences();
  const latest = useLatest();
  // Duplicates and blanks go and the rest is sorted, so b, a, b gives the same key as a, b and
  // reordering loads nothing.
  const key = [...new Set(codes)].filter(Boolean).sort().join(',');
  useEffect(() => {
    const isLatest = latest();
    const show = (next: Record<string, string>) => isLatest() && setReasons(next);
    // Without codes an empty result takes the same path, which clears reasons shown before. A
    // failed load clears them as well.
    const asked = key ? loadShortReasons({ zoltCodes: key.split(','), templateId }) : Promise.resolve(NONE);
    asked.then(show, () => show(NONE));
  }, [key, templateId, language, absences, latest]);
  return reasons;
}
