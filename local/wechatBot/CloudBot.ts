/*
 * Keeps the state of one user's bot: its binding, its instance, its version, and the attempt or
 * restart under way. Both of these advance by the clock and announce nothing when they finish.
 * Their results reach the bot only through settle(), so call it before reading the fields.
 */
import { randomUUID } from 'node:crypto';
import { BindAttempt } from './BindAttempt';
import { StepByStep } from './StepByStep';

const RESTART = [
  'preparing_snapshot',
  'destroying_instance',
  'provisioning_instance',
  'restoring_environment',
  'waiting_runtime_ready',
] as const;

export interface Restart {
  id: string;
  course: StepByStep<(typeof RESTART)[number] | 'completed' | 'failed'>;
  /** The version that it brings. */
  upgradeTo?: string;
}

/** What answers one user in WeChat. */
export class CloudBot {
  binding: 'unbound' | 'bound' | 'disconnected' = 'unbound';
  instanceId = '';
  version = '1.0.0';
  newestVersion = '1.0.0';
  nextUpgradeFails = false;
  attempt?: BindAttempt;
  restart?: Restart;

  /** It goes on by itself; whoever asks finds it where it has got to by now. */
  settle(): this {
    const { attempt, restart } = this;
    // Past provisioning there is an instance, even if the attempt never ends bound; the next
    // attempt then skips that step.
    if (attempt && attempt.state !== 'provisioning') this.instanceId ||= randomUUID();
    // isOver lets a success count once, so later calls do not bind again.
    if (attempt?.state === 'bound' && !attempt.isOver) {
      attempt.isOver = true;
      this.bind();
    }
    // A failed upgrade stops at 'failed' and leaves the version as it was.
    if (restart?.upgradeTo && restart.course.step === 'completed') this.version = restart.upgradeTo;
    return this;
  }

  get isRestarting(): boolean {
    return !!this.restart && !['completed', 'failed'].includes(this.restart.course.step);
  }

  beginAttempt(): BindAttempt {
    this.attempt = new BindAttempt(!!this.instanceId);
    return this.attempt;
  }

  bind(): void {
    this.instanceId ||= randomUUID();
    this.binding = 'bound';
  }

  unbind(): void {
    this.binding = 'unbound';
    this.attempt = undefined;
  }

  /** False without a connection that could be lost. */
  disconnect(): boolean {
    if (this.binding !== 'bound') return false;
    this.binding = 'disconnected';
    this.attempt = undefined;
    return true;
  }

  beginRestart(upgradeTo?: string): Restart {
    // Read before it is cleared: the failure strikes one upgrade, and a plain restart leaves it
    // waiting.
    const fails = !!upgradeTo && this.nextUpgradeFails;
    if (upgradeTo) this.nextUpgradeFails = false;
    const course = new StepByStep([...RESTART, fails ? 'failed' : 'completed'] as const);
    this.restart = { id: randomUUID(), course, upgradeTo };
    return this.restart;
  }

  offerUpgrade(fails: boolean): void {
    const [major, minor] = this.version.split('.');
    // 1.0.0 is offered 1.1.0; a second offer before the upgrade names the same version.
    this.newestVersion = `${major}.${Number(minor) + 1}.0`;
    this.nextUpgradeFails = fails;
  }
}
