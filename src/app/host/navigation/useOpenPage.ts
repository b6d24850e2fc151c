import { useMemo } from 'react';
import { type NavigateOptions, useNavigate } from 'react-router';
import { openOrvexPage } from '../hostBridge';

interface OpenPageOptions extends NavigateOptions {
  /** As a page of its own in the host, where the host has such pages. */
  independent?: boolean;
  /** The route that the independent page shows, when it isn't `path`. */
  nativePath?: string;
}

export function useOpenPage() {
  const navigate = useNavigate();
  return useMemo(
    () => ({
      openPage(path: string, { independent, nativePath, ...options }: OpenPageOptions = {}): void {
        const [address] = window.location.href.split('#');
        if (independent && openOrvexPage({ mainUrl: `${address}#${nativePath || path}` })) return;
        void navigate(path, options);
      },
      back: () => void navigate(-1),
    }),
    [navigate],
  );
}
