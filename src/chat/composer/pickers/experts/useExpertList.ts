import { useAppLanguage } from '~/i18n/useAppLanguage';
import { useLoad } from '~/ui/load/useLoad';
import type { Expert } from '~/chat/experts/expertRecords';
import type { PickerLoad } from '../popover/PickerState';

interface ExpertListOptions {
  isShown: boolean;
  /** Load once, not each time the list is shown. */
  isKept?: boolean;
}

interface ExpertList extends Required<PickerLoad> {
  experts?: Expert[];
}

/** The experts for a list, loaded when it is first shown. */
export function useExpertList({ isShown, isKept = false }: ExpertListOptions): ExpertList {
  const language = useAppLanguage();
  const { status, data, retry } = useLoad<Expert[]>(isShown && language, async (_signal, shown) => {
    if (isKept && shown?.length) return shown;
    const { loadExperts } = await import('./loadExperts');
    return loadExperts(language);
  });
  const isThere = isKept && !!data?.length;
  return {
    experts: data,
    loading: status === 'loading' && !isThere,
    error: status === 'failed',
    onRetry: retry,
  };
}
