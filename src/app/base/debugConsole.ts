/** A console within the page, for phones that have none. Returns its end. */
export async function startDebugConsole(): Promise<() => void> {
  const { default: DebugConsole } = await import('vconsole');
  const shown = new DebugConsole();
  return () => shown.destroy();
}
