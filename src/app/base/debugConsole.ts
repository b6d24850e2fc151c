/** The console reads along with whoever reads an answer piece by piece, and makes that fail at the end. */
function keepReadersWhole(): void {
  const watched = window.fetch;
  window.fetch = async (...call) => {
    const response = await watched(...call);
    if (response.body) Reflect.deleteProperty(response.body, 'getReader');
    return response;
  };
}

/** A console within the page, for phones that have none. Returns its end. */
export async function startDebugConsole(): Promise<() => void> {
  const { default: DebugConsole } = await import('vconsole');
  const shown = new DebugConsole({ onReady: keepReadersWhole });
  return () => {
    // It writes its lines down once a frame, and throws when it has gone by then. This line sees to it that the frame for
    // all others is asked for before its end is.
    console.debug('The console of the page ends');
    requestAnimationFrame(() => shown.destroy());
  };
}
