/*
 * Joins the first page of accepted files, which the caller supplies, with further pages that it
 * loads on request. The further pages live in scoped state under project and chat, while a ref
 * remembers which first page they belong to. A new first page discards them, and an answer still
 * under way for the old one is ignored.
 */
import { useEffect, useRef, useState } from 'react';
import { translate } from '~/i18n/translate';
import { useBusyAction } from '~/ui/useBusyAction';
import type { Deliverable, TimedPage } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';
import { projectScopeKey, useScopedState } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { ACCEPTED_FILES } from './acceptedFiles';

/** Pages behind the first one. They are still there when the user comes back to the screen. */
interface FurtherPages {
  extraFiles: Deliverable[];
  nextBefore?: string | null;
  hasMore?: boolean;
}

interface DeliverablePages {
  projectId: string;
  groupChatId?: string;
  first: TimedPage<Deliverable> | null;
}

/**
 * Serves both as the initial state and as the reset.
 */
const none: FurtherPages = { extraFiles: [] };

/** Each file once; those without an id can't be told apart. */
function withoutRepeats(files: readonly Deliverable[]): Deliverable[] {
  // The first occurrence stays, so a file on the first page wins over its repeat on a later one.
  const seen = new Set<string>();
  return files.filter(({ id, file_id: fileId }) => {
    const known = id ?? fileId;
    if (!known) return true;
    if (seen.has(known)) return false;
    seen.add(known);
    return true;
  });
}

/** The accepted files, page after page. When the first page comes anew, the list begins anew. */
export function useDeliverablePages({ projectId, groupChatId, first }: DeliverablePages) {
  const [further, setFurther] = useScopedState<FurtherPages>(
    projectScopeKey(projectId, `filePages:${groupChatId ?? 'all'}`),
    none,
  );
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction();
  // Null until a first page has come, which tells a return to the screen from a renewed list.
  const shown = useRef<TimedPage<Deliverable>>(null);
  useEffect(() => {
    if (!first || shown.current === first) return;
    // On the first page after mounting nothing is cleared, so pages kept from an earlier visit
    // survive.
    if (shown.current) {
      setFurther(none);
      setError('');
    }
    shown.current = first;
  }, [first, setFurther]);

  const loadMore = () => {
    // Until a further page has been loaded, the first page says where the next one begins.
    const before = further.nextBefore ?? first?.next_before;
    if (!before) return setError(translate('work.filesPageInvalid'));
    setError('');
    const filter = { ...(groupChatId && { group_chat_id: groupChatId }), ...ACCEPTED_FILES, before };
    return void run('more', () => workApi.files(projectId, filter), {
      onSuccess: ({ items = [], next_before: nextBefore, has_more: hasMore = false }) => {
        // Here first is the page from when loadMore was called. If another has replaced it, these
        // items would continue a list that is gone.
        if (shown.current !== first) return;
        setFurther({ extraFiles: [...further.extraFiles, ...items], nextBefore, hasMore });
      },
      onError: (failure) => setError(errorText(failure, translate('work.loadMoreFilesFailed'))),
    });
  };
  return {
    files: withoutRepeats([...(first?.items ?? []), ...further.extraFiles]),
    hasMore: further.hasMore ?? first?.has_more ?? false,
    isLoading: busyId !== null,
    error,
    loadMore,
  };
}
