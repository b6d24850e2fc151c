import type { ToastShowProps } from 'antd-mobile';
import { preloadLater } from './preloadLater';
import { tellPlainly } from './tellPlainly';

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

export const loadToast = () => import('antd-mobile').then(({ Toast }) => Toast);

/** Toasts tell of a lost line, too: a line that hangs would bring their code minutes later. */
export const prepareToasts = (): void => void preloadLater(loadToast);

/** A toast whose code loads after the first screen, for parts that stand on it. */
export async function showToast(content: string, options?: Omit<ToastShowProps, 'content'>): Promise<void> {
  if (outlet?.(content, options?.icon)) return;
  try {
    const Toast = await loadToast();
    Toast.show({ ...options, content });
  } catch (error) {
    console.error('Toast could not be loaded:', error);
    tellPlainly(content);
  }
}
