import type { ToastShowProps } from 'antd-mobile';

type Icon = ToastShowProps['icon'];
/** Takes a toast to where it is seen; false when it can't. */
type Outlet = (text: string, icon: Icon) => boolean;

let outlet: Outlet | undefined;

/** While a sheet of the phone lies over the page, words on the page are hidden. Returns its undo. */
export function showToastsIn(place: Outlet): () => void {
  outlet = place;
  return () => {
    if (outlet === place) outlet = undefined;
  };
}

/** A toast whose code loads with the first one, for parts that stand on the first screen. */
export async function showToast(content: string, options?: Omit<ToastShowProps, 'content'>): Promise<void> {
  if (outlet?.(content, options?.icon)) return;
  try {
    const { Toast } = await import('antd-mobile');
    Toast.show({ ...options, content });
  } catch (error) {
    // Without a line its code doesn't come, and nobody waits for a toast.
    console.error('Toast could not be shown:', content, error);
  }
}
