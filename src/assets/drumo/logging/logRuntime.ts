/** The kind of global scope this code runs in. */
export function logRuntime(): 'sharedworker' | 'worker' | 'main' {
  if ('SharedWorkerGlobalScope' in globalThis) return 'sharedworker';
  return 'WorkerGlobalScope' in globalThis ? 'worker' : 'main';
}
