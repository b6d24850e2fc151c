import type { CDPSession, Page } from 'playwright-core';

interface Answer {
  id: number;
  result: { usedSize: number };
}

/** Tells how many bytes a page and its workers allocate while something runs. Run it with a large young generation. */
export async function heapGrowth(page: Page): Promise<(action: () => Promise<unknown>) => Promise<number>> {
  const session = await page.context().newCDPSession(page);
  const workers: string[] = [];
  session.on('Target.attachedToTarget', ({ sessionId }) => workers.push(sessionId));
  await session.send('Target.setAutoAttach', {
    autoAttach: true,
    waitForDebuggerOnStart: false,
    flatten: false,
  });

  const used = async () => {
    let { usedSize } = await session.send('Runtime.getHeapUsage');
    for (const sessionId of workers) usedSize += await workerHeap(session, sessionId);
    return usedSize;
  };
  return async (action) => {
    const before = await used();
    await action();
    return (await used()) - before;
  };
}

let lastId = 0;

/** Workers have no session of their own here: questions to them travel through the page's. */
function workerHeap(session: CDPSession, sessionId: string): Promise<number> {
  lastId += 1;
  const id = lastId;
  return new Promise((resolve) => {
    const listen = ({ message }: { message: string }) => {
      const answer = JSON.parse(message) as Answer;
      if (answer.id !== id) return;
      session.off('Target.receivedMessageFromTarget', listen);
      resolve(answer.result.usedSize);
    };
    session.on('Target.receivedMessageFromTarget', listen);
    const message = JSON.stringify({ id, method: 'Runtime.getHeapUsage' });
    void session.send('Target.sendMessageToTarget', { sessionId, message });
  });
}
