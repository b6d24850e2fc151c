import { Toast } from 'antd-mobile';
import { useEffect } from 'react';

/** Says what the page is busy with, and bars it for so long. It goes with the part that shows it. */
export function useWaitingToast(content: string, isWaiting: boolean): void {
  useEffect(() => {
    if (!isWaiting) return undefined;
    const toast = Toast.show({ icon: 'loading', content, duration: 0, maskClickable: false });
    return () => toast.close();
  }, [content, isWaiting]);
}
