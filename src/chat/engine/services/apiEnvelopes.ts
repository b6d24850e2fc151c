import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { isRecord, recordOf } from '~/app/base/records/read';

const isEnvelope = <Data>(answer: unknown): answer is ApiEnvelope<Data> =>
  isRecord(answer) && 'code' in answer;

export const envelope = <Data>(data: Data) => ({ code: 200, message: 'success', data });

/** Some endpoints answer with an envelope, some with the bare data. */
export const ensureEnvelope = <Data>(answer: unknown, fallback?: Data): ApiEnvelope<Data> =>
  isEnvelope<Data>(answer) ? answer : envelope((answer ?? fallback) as Data);

/** An envelope by which the service reports a failure. */
export const failedEnvelope = (answer: unknown): ApiEnvelope<never> | undefined =>
  isEnvelope<never>(answer) && !isSuccess(answer) ? answer : undefined;

/** The topic's title, which services of several ages keep in different places. */
export function summaryEnvelope(answer: unknown) {
  const record = recordOf(answer);
  const data = recordOf(record.data);
  const titles = [data.title, data.summary, record.title, record.summary];
  return envelope({ title: String(titles.find(Boolean) ?? '') });
}

export function pointsEnvelope<Data>(answer: unknown): ApiEnvelope<Data> {
  if (isEnvelope<Data>(answer)) return { success: isSuccess(answer), ...answer };
  const data = recordOf(answer).data ?? answer ?? {};
  return { ...envelope(data as Data), success: true };
}
