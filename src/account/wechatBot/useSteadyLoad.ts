import { useState } from 'react';
import { useLoad } from '~/ui/load/useLoad';

/**
 * A load that is asked again and again behind what the reader sees: its status stays until there is another outcome. Only
 * a new key begins with waiting.
 */
export function useSteadyLoad<T>(key: string, load: () => Promise<T>) {
  const { status, data, retry } = useLoad(key, load);
  const [settled, setSettled] = useState({ key: '', status });
  if (status !== 'loading' && (settled.key !== key || settled.status !== status)) setSettled({ key, status });
  return {
    status: settled.key === key ? settled.status : 'loading',
    isAsking: status === 'loading',
    data,
    retry,
  };
}
