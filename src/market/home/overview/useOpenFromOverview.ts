import { useCallback } from 'react';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';

interface Listed {
  code: string;
  name: string;
}

/** Opens a security, with the list around it to page through; one that stands in no list goes alone. */
export function useOpenFromOverview(): (code: string, list: readonly Listed[], sourceName: string) => void {
  const open = useOpenSecurity();
  return useCallback(
    (code, list, sourceName) => {
      const isListed = list.some((entry) => entry.code === code);
      open(code, {
        sourceType: 'market-list',
        sourceId: 'market-overview',
        sourceName,
        items: isListed ? [...list] : [{ code, name: code }],
      });
    },
    [open],
  );
}
