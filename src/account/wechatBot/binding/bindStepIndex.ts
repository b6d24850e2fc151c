/** What the reader is told of a binding, in order. */
export const BIND_STEPS = ['provisioning', 'starting', 'generating', 'waitScan'];

/** -1 for steps that none of these covers. */
export function bindStepIndex(step: string): number {
  if (step === 'scanned' || step === 'expired') return 3;
  return step === 'confirmed' ? 4 : BIND_STEPS.indexOf(step);
}
