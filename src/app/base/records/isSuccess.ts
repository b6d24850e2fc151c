import type { ApiEnvelope } from './apiEnvelope';

/** The common test of a service's answer; services with a test of their own keep it in their client. */
export function isSuccess(reply: ApiEnvelope | null | undefined): boolean {
  return !!reply && reply.success !== false && ['0', '200'].includes(String(reply.code));
}
