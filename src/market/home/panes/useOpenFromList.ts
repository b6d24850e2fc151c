import { useCallback } from 'react';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import type { Listed } from './listed';

/** Opens a security, with the list around it to page through; one that stands in no list goes alone. */
export function useOpenFromList(
  sourceId: string,
): (code: string, list: readonly Listed[], sourceName: string) => void {
  const open = useOpenSecurity();
  return useCallback(
    (code, list, sourceName) => {
      const isListed = list.some((entry) => entry.code === code);
      const items = isListed ? [...list] : [{ code, name: code }];
      open(code, { sourceType: 'market-list', sourceId, sourceName, items });
    },
    [open, sourceId],
  );
}
