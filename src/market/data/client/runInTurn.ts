/** What the gateway answers side by side without keeping anybody waiting. */
const AT_ONCE = 4;

const waiting: (() => void)[] = [];
let running = 0;

function beginNext(): void {
  while (running < AT_ONCE && waiting.length > 0) {
    running += 1;
    waiting.shift()!();
  }
}

/**
 * Runs queries a few at a time: a list whose rows all want their history would else flood the gateway. A time limit
 * inside `task` counts from the moment at which its turn comes. A task that nobody wants any more never starts.
 */
export async function runInTurn<Answer>(task: () => Promise<Answer>, signal?: AbortSignal): Promise<Answer> {
  await new Promise<void>((resolve, reject) => {
    const leave = () => {
      const place = waiting.indexOf(resolve);
      if (place < 0) return;
      waiting.splice(place, 1);
      reject(new Error('Nobody waits for it any more'));
    };
    waiting.push(resolve);
    if (signal?.aborted) leave();
    signal?.addEventListener('abort', leave, { once: true });
    beginNext();
  });
  try {
    return await task();
  } finally {
    running -= 1;
    beginNext();
  }
}
