import { useCallback } from 'react';
import { useNavigate } from 'react-router';

export function useOpenBankProduct(): (code: string) => void {
  const navigate = useNavigate();
  return useCallback(
    (code) => {
      if (code) void navigate(`/assets/bank-financial/${encodeURIComponent(code)}`);
    },
    [navigate],
  );
}
