import { Toast } from 'antd-mobile';
import { useCallback } from 'react';
import { translate } from '~/i18n/translate';

interface SaveSuccessToast {
  contentKey?: string;
  /** Milliseconds. */
  duration?: number;
  icon?: 'success' | 'fail' | 'loading';
}

/** Returns a stable function that confirms a save. */
export function useSaveSuccessToast({
  contentKey = 'SaveSuccess',
  duration = 1500,
  icon = 'success',
}: SaveSuccessToast = {}): () => void {
  return useCallback(() => {
    Toast.show({ icon, content: translate(contentKey), duration });
  }, [contentKey, duration, icon]);
}
