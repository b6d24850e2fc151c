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

/** On a line that hangs their code comes minutes later, or never. */
const PATIENCE_MS = 3000;

const inTime = <Code>(code: Promise<Code>): Promise<Code> =>
  Promise.race([
    code,
    new Promise<never>((_, reject) => setTimeout(() => reject(new Error('It takes too long.')), PATIENCE_MS)),
  ]);

/** Toasts tell of a lost line, too. */
export const prepareToasts = (): void => void preloadLater(loadToast);

/** A toast whose code loads after the first screen, for parts that stand on it. */
export async function showToast(content: string, options?: Omit<ToastShowProps, 'content'>): Promise<void> {
  if (outlet?.(content, options?.icon)) return;
  try {
    const Toast = await inTime(loadToast());
    Toast.show({ ...options, content });
  } catch (error) {
    console.error('Toast could not be loaded:', error);
    tellPlainly(content);
  }
}
