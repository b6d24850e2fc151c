import type { ChannelListener } from './GatewayClient';
import { ChannelRegistry } from './ChannelRegistry';
import { createGatewayLogger } from './createGatewayLogger';

const log = createGatewayLogger('HQBaseWSClient', 'sequence');

const CLOSE_CHANNEL = 2;

/** The channels of `DetailedWSClient`: they can be closed one by one, and need no listener each. */
export class DetailedChannelRegistry extends ChannelRegistry {
  /** Hears of every channel that has no listener of its own. */
  defaultListener: ChannelListener | undefined;

  openedCount(): number {
    return this.opened.size;
  }

  remove(serviceName: string): void {
    this.listeners.delete(serviceName.toLowerCase());
  }

  close(serviceName: string): void {
    const name = serviceName.toLowerCase();
    this.wanted.delete(name);
    if (this.isLoggedIn) this.send(name, CLOSE_CHANNEL);
  }

  override onDisconnect(): void {
    const names = [...this.opened];
    const openedSequenceChannelCount = names.length;
    if (openedSequenceChannelCount === 0)
      log.debug('sequence channel close trigger skipped', { openedSequenceChannelCount });
    const ownCount = names.filter((name) => this.listeners.has(name)).length;
    super.onDisconnect();
    if (openedSequenceChannelCount > 0)
      log.info('sequence channel close trigger completed', {
        openedSequenceChannelCount,
        triggeredChannelCount: ownCount,
        defaultChannelCount: this.defaultListener ? openedSequenceChannelCount - ownCount : 0,
        remainingOpenedSequenceChannelCount: this.opened.size,
      });
  }

  protected override listenerOf(name: string): ChannelListener | undefined {
    return super.listenerOf(name) ?? this.defaultListener;
  }
}
