/*
 * Logs the outcome of a subscription operation: a warning for an error code other than 0,
 * otherwise info. Outside later builds a success is split into a short info record and a debug
 * record that holds the trace fields as well.
 */
import { createScopeLogger } from '../logging/createScopeLogger';
import { sqlLogFields } from '../logging/logFields';
import type { SubscriptionOp, SubscriptionOpResult, TraceContext } from './subscriptionOp';

const log = createScopeLogger('Drumo.HalvoClient');

export const traceFields = ({ drumoUUID, upstreamRequestId, sequenceId }: TraceContext) => ({
  drumoRequestId: drumoUUID,
  upstreamRequestId,
  sequenceId,
});

export function logSubscriptionOp(
  operation: SubscriptionOp,
  { subId, errorCode }: SubscriptionOpResult,
): void {
  const { kind } = operation;
  const message = `subscription ${kind} op completed`;
  // Only create and modify carry a statement; delete, pause and resume add no text fields.
  const text = 'sql' in operation ? sqlLogFields(operation.sql, true) : {};
  const short = { operation: kind, subId, errorCode, ...text };
  const whole = 'traceContext' in operation ? { ...short, ...traceFields(operation.traceContext) } : short;
  if (errorCode !== 0) {
    log.warn(message, whole);
    return;
  }
  if (globalThis.IS_LATER_BUILD) {
    log.info(message, whole);
    return;
  }
  log.info(message, short);
  log.debug(`${message} detail`, whole);
}
