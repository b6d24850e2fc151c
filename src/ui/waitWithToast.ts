import { loadToast } from './showToast';

/** Says in a toast that something is on its way, until it is there or has failed. */
export async function waitWithToast<Result>(content: string, work: Promise<Result>): Promise<Result> {
  let isOver = false;
  let close: () => void = () => undefined;
  loadToast().then(
    (Toast) => {
      if (!isOver) ({ close } = Toast.show({ content, icon: 'loading', duration: 0 }));
    },
    // Nobody has to wait for the toast's code, nor without it.
    () => undefined,
  );
  try {
    return await work;
  } finally {
    isOver = true;
    close();
  }
}
