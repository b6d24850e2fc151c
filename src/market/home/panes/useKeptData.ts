import { useState } from 'react';
import type { Loaded } from '~/ui/load/useLoad';

/** The list of the former choice stays until the one of the new choice is there. */
export function useKeptData<Row>({ status, data }: Loaded<readonly Row[]>): readonly Row[] | undefined {
  const [kept, setKept] = useState<readonly Row[]>();
  if (data && data !== kept) setKept(data);
  return data ?? (status === 'loading' ? kept : undefined);
}
