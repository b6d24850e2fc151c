import type { ToastShowProps } from 'antd-mobile';

/** A toast whose code loads with the first one, for parts that stand on the first screen. */
export async function showToast(content: string, options?: Omit<ToastShowProps, 'content'>): Promise<void> {
  const { Toast } = await import('antd-mobile');
  Toast.show({ ...options, content });
}
