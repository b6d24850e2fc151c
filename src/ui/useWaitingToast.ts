import { Toast } from 'antd-mobile';
import { useEffect } from 'react';

/** Says what the page is busy with, and goes with the part that shows it. Taps pass: the way out stays open. */
export function useWaitingToast(content: string, isWaiting: boolean): void {
  useEffect(() => {
    if (!isWaiting) return undefined;
    const toast = Toast.show({ icon: 'loading', content, duration: 0, maskClickable: true });
    return () => toast.close();
  }, [content, isWaiting]);
}
