import { Toast } from 'antd-mobile';
import { useEffect } from 'react';

/** Says what the page is busy with, and goes with the part that shows it. Taps pass: the way out stays open. */
export function useWaitingToast(content: string, isWaiting: boolean): void {
  useEffect(() => {
    if (!isWaiting) return undefined;
    let isShown = true;
    const afterClose = () => {
      isShown = false;
    };
    const toast = Toast.show({ icon: 'loading', content, duration: 0, maskClickable: true, afterClose });
    // All toasts share one place: by now it may tell how it went.
    return () => {
      if (isShown) toast.close();
    };
  }, [content, isWaiting]);
}
