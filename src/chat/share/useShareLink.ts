import { useCallback, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isSuccess } from '~/app/base/records/isSuccess';
import { createShare } from '~/chat/engine/services/chatDataApi';
import { showToast } from '~/ui/showToast';
import { sharedConversationLink } from './sharedConversationLink';
import type { ShareSelection } from './shareSelection';

type Named = Pick<ShareSelection, 'taskIds' | 'title'>;

interface ShareOrigin {
  contextId: string;
  businessCode?: number | string;
}

async function createLink({ taskIds, title }: Named, origin: ShareOrigin): Promise<string> {
  const reply = await createShare({ taskIds, title, ...origin });
  if (!isSuccess(reply) || !reply.data) throw new Error(`share-code-${reply.code}`);
  return sharedConversationLink(reply.data);
}

/** Keeps a link to the chosen rounds at hand, so that sharing it needs no wait. */
export function useShareLink({ taskIds, title }: Named, { contextId, businessCode }: ShareOrigin) {
  const { t } = useTranslation();
  // The list is a new one whenever an answer grows.
  const chosen = taskIds.join('\n');
  /** Undefined while it is on its way, "" when it could not be made. */
  const [url, setUrl] = useState<string>();
  /** Of the last choice; links to earlier ones reach nobody. */
  const link = useRef<Promise<string>>(undefined);

  const prepare = useCallback(() => {
    setUrl(undefined);
    if (!chosen) {
      link.current = undefined;
      return;
    }
    const named = { taskIds: chosen.split('\n'), title: title || t('shareTitle') };
    const mine = createLink(named, { contextId, businessCode }).catch((error: unknown) => {
      console.error('Share could not be created', error);
      return '';
    });
    link.current = mine;
    void mine.then((made) => {
      if (link.current !== mine) return;
      setUrl(made);
      if (!made) void showToast(t('shareCreateFail'), { icon: 'fail', duration: 2000 });
    });
  }, [chosen, title, contextId, businessCode, t]);

  useEffect(() => {
    prepare();
    return () => {
      link.current = undefined;
    };
  }, [prepare]);

  /** The link to what is chosen by the time it is there; "" when there is none. After a failure it is tried again. */
  const take = async (): Promise<string> => {
    if (url === '') prepare();
    for (;;) {
      const awaited = link.current;
      const made = await awaited;
      if (awaited === link.current) return made ?? '';
    }
  };
  return { url: url ?? '', take };
}
