/** What most services wrap their answers in. */
export interface ApiEnvelope<T = unknown> {
  code?: number | string;
  success?: boolean;
  message?: string;
  data?: T;
}
