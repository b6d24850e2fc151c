import { loadToast } from './showToast';

/** Says in a toast that something is on its way, until it is there or has failed. */
export async function waitWithToast<Result>(content: string, work: Promise<Result>): Promise<Result> {
  const toast = loadToast().then((Toast) => Toast.show({ content, icon: 'loading', duration: 0 }));
  try {
    return await work;
  } finally {
    // Before its caller says how it went. Without the toast's code there was nothing to see.
    await toast.then(
      ({ close }) => close(),
      () => undefined,
    );
  }
}
