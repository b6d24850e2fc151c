import { useCallback } from 'react';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import type { Creative } from '../creativeApi';

export const creativePath = (id: string, query: Record<string, string>): string => {
  const text = new URLSearchParams(query).toString();
  return `/link/creative/${encodeURIComponent(id)}${text && `?${text}`}`;
};

/** Opens a creative from a list; without a category of the list's own, its first one is noted. */
export function useOpenCreative(listCategory = '') {
  const { openPage } = useOpenPage();
  return useCallback(
    ({ id, categories }: Creative) => {
      const category = listCategory || categories[0] || '';
      trackLinkAction('creativeClick', { category_type: category });
      openPage(creativePath(id, category ? { category_type: category } : {}), { independent: true });
    },
    [openPage, listCategory],
  );
}
