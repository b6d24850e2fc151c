import { wait } from '~/app/base/wait';

/**
 * Chromium breaks the requests of a page that it leaves, and lets it answer that: it would take them for failures, and send
 * what comes after them or forget what it has kept. It has no next turn, though, so failures wait for one.
 */
export function holdBrokenRequests(): void {
  const send = window.fetch.bind(window);
  window.fetch = async (...request) => {
    try {
      return await send(...request);
    } catch (error) {
      await wait(0);
      throw error;
    }
  };
}
