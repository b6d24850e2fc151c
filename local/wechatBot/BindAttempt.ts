import { randomUUID } from 'node:crypto';
import { StepByStep } from './StepByStep';

/** WeChat takes a code for so long, and the service waits so long to be asked for one. */
const PATIENCE_MS = 120_000;

const PREPARATION = ['provisioning', 'starting', 'waiting_qrcode'] as const;
const COMPLETION = ['applying_credentials', 'waiting_runtime_ready', 'bound'] as const;

interface Code {
  token: string;
  answer?: 'scaned' | 'confirmed';
}

/** One way to a bound WeChat: the cloud gets ready, the user scans a code and agrees, the cloud takes note. */
export class BindAttempt {
  readonly id = randomUUID();
  /** The bot knows of its success; what happens to the bot afterwards is another matter. */
  isOver = false;
  code?: Code;
  private endsAt = Date.now() + PATIENCE_MS;
  private readonly preparation: StepByStep<(typeof PREPARATION)[number]>;
  private completion?: StepByStep<(typeof COMPLETION)[number]>;

  constructor(hasInstance: boolean) {
    this.preparation = new StepByStep(hasInstance ? PREPARATION.slice(1) : PREPARATION);
  }

  get state() {
    return this.completion?.step ?? (this.code ? 'waiting_scan' : this.preparation.step);
  }

  /** A new code takes the place of the one before. None before the cloud is ready, and none once the user has agreed. */
  newCode(): Code | undefined {
    if (this.state !== 'waiting_qrcode' && this.state !== 'waiting_scan') return undefined;
    this.code = { token: randomUUID() };
    this.endsAt = Date.now() + PATIENCE_MS;
    return this.code;
  }

  expire(): void {
    this.endsAt = 0;
  }

  /** A new code brings it back to life. */
  get hasExpired(): boolean {
    return !this.completion && Date.now() >= this.endsAt;
  }

  /** What the user does in WeChat; false without a code that could be scanned. */
  answer(answer: 'scaned' | 'confirmed'): boolean {
    if (!this.code || this.hasExpired || this.completion) return false;
    this.code.answer = answer;
    if (answer === 'confirmed') this.completion = new StepByStep(COMPLETION);
    return true;
  }
}
