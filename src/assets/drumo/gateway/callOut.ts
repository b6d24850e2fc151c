import { errorText } from '../errorText';
import { createGatewayLogger } from './createGatewayLogger';

const log = createGatewayLogger('HQBaseWSClient', 'connection');

/** Runs a listener or callback from outside: its failure must not keep the client from going on. */
export function callOut(name: string, call: () => void): void {
  try {
    call();
  } catch (error) {
    log.error(`${name} failed`, { errorMessage: errorText(error) });
  }
}
