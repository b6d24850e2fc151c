import type { ToastShowProps } from 'antd-mobile';

/** A toast whose code loads with the first one, for parts that stand on the first screen. Gives the way to end it. */
export async function showToast(
  content: string,
  options?: Omit<ToastShowProps, 'content'>,
): Promise<() => void> {
  const { Toast } = await import('antd-mobile');
  return Toast.show({ ...options, content }).close;
}
