import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { LoadState } from '~/ui/load/LoadState';
import { errorText } from './errorText';

interface WorkStateGateProps {
  state: { loading: boolean; data: unknown; error: unknown; refresh: () => unknown };
  /** Instead of the service's own words. */
  failed?: string;
  placeholder?: ReactNode;
  children: ReactNode;
}

/** Stands for its children until there is something to show. Once they are there they stay. */
export function WorkStateGate({ state, failed, placeholder, children }: WorkStateGateProps) {
  const { t } = useTranslation();
  const { loading, data, error, refresh } = state;
  const hasData = data !== null && data !== undefined;
  if (hasData || !(loading || error)) return children;
  return (
    <LoadState
      of={{ status: loading ? 'loading' : 'failed', retry: () => void refresh() }}
      waiting={t('work.loading')}
      placeholder={placeholder}
      failed={failed ?? errorText(error)}
    />
  );
}
