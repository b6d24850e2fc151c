/** How long the service takes for a step. */
let stepMs = 2000;

export const setStepMs = (value = 2000): void => void (stepMs = value);

/** Goes through its steps by itself, and stays at the last. */
export class StepByStep<Step extends string> {
  private position = 0;
  private since = Date.now();

  constructor(private readonly steps: readonly Step[]) {}

  get step(): Step {
    const last = this.steps.length - 1;
    while (this.position < last && Date.now() - this.since >= stepMs) {
      this.position += 1;
      this.since += stepMs;
    }
    return this.steps[this.position];
  }
}
