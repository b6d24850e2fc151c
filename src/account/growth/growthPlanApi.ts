import { isRecord, listOf, recordOf, textOf, type Fields } from '~/app/base/records/read';
import { requestGet, requestOther } from '~/app/net/requestLayer';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { withSessionRetry } from '~/app/net/sessionRecovery';
import { getAppLanguage } from '~/i18n/appLanguage';
import { whenLate } from '~/ui/load/whenLate';
import {
  readGrowthActivity,
  readGrowthOverview,
  type GrowthActivity,
  type GrowthOverview,
} from './growthRecords';

const BASE = '/api/growth-plan';
const activityCode = 'GROWTH_PLAN';

/** Chinese and English: what a call says when neither the service nor the line does. */
type Fallback = readonly [zh: string, en: string];

const isChinese = () => getAppLanguage() === 'zh-CN';

export const growthHeaders = () => ({
  'x-language': isChinese() ? 'zh' : 'en',
  'zolt-language': isChinese() ? 'zh-CN' : 'en-US',
  'x-product-type': 'orvex',
});

/** Its message is what the user reads. */
export class GrowthPlanError extends Error {
  constructor(
    message: string,
    /** The reply, or what the request layer failed with. */
    readonly response: unknown,
    /** Whether the service has answered at all: else nobody knows whether it has done what was asked. */
    readonly serverResponded: boolean,
    /** The answer that may still come. */
    readonly late?: Promise<unknown>,
  ) {
    super(message);
    this.name = 'GrowthPlanError';
  }
}

/** What browsers and the request layer call a failure is no text for a reader. */
function requestFailure(failure: unknown, fallback: string): GrowthPlanError {
  const { responseData, body } = recordOf(failure);
  const text = [responseData, body].map((reply) => textOf(recordOf(reply).message)).find(Boolean);
  const status = typeof failure === 'number' ? failure : recordOf(failure).statusCode;
  // These come from what stands before the service, which may have done it all the same.
  const isAnswered = typeof status === 'number' && ![502, 503, 504].includes(status);
  return new GrowthPlanError(text ?? fallback, failure, isAnswered);
}

/** The plan has a success of its own: a `code` of 200 is none. */
function payloadOf(reply: unknown, isComplete: (payload: Fields) => boolean, fallback: string): Fields {
  const { success, code, message } = recordOf(reply);
  const refuse = (...texts: unknown[]) =>
    new GrowthPlanError(texts.map(textOf).find(Boolean) ?? fallback, reply, true);
  if (!isRecord(reply) || success === false || ('code' in reply && Number(code) !== 0)) throw refuse(message);
  const payload = 'data' in reply ? reply.data : reply;
  if (!isRecord(payload) || !isComplete(payload)) throw refuse(recordOf(payload).message, message);
  return payload;
}

interface Call {
  send: () => Promise<unknown>;
  isComplete: (payload: Fields) => boolean;
  fallback: Fallback;
  write?: boolean;
}

async function call({ send, isComplete, fallback, write }: Call): Promise<Fields> {
  const words = fallback[isChinese() ? 0 : 1];
  const request = runAccountScopedRequest(send, { write }).catch((failure: unknown) => {
    throw requestFailure(failure, words);
  });
  return payloadOf(await inTime(request), isComplete, words);
}

/** On a dead line requests hang for minutes, and with them everything that waits its turn. */
const inTime = <Reply>(request: Promise<Reply>): Promise<Reply> =>
  new Promise((resolve, reject) => {
    whenLate(request, ({ message }) => reject(new GrowthPlanError(message, undefined, false, request))).then(
      resolve,
      reject,
    );
  });

const read = (path: string, params: object, fallback: Fallback): Promise<Fields> =>
  call({
    send: () =>
      requestGet({ url: BASE + path, params, headers: growthHeaders(), useGlobalController: false }),
    isComplete: ({ success }) => success !== false,
    fallback,
  });

const succeeded = ({ success }: Fields) => success === true;

/** After an expired session it isn't sent again, but the next one works. */
const write = (path: string, fields: object, fallback: Fallback, isComplete = succeeded): Promise<Fields> => {
  const url = BASE + path;
  const send = () =>
    requestOther({
      url,
      method: 'POST',
      params: { activityCode, ...fields },
      headers: growthHeaders(),
      includeErrorBody: true,
      useGlobalController: false,
      retryOnSessionError: false,
    });
  return call({
    send: () => withSessionRetry(send, { source: `growthPlan:${url}`, maxRetries: 1, repeats: false }),
    isComplete,
    fallback,
    write: true,
  });
};

export const getGrowthOverview = async (): Promise<GrowthOverview> =>
  readGrowthOverview(
    await read('/overview', { activityCode }, ['成长计划加载失败', 'Failed to load the Growth Plan']),
  );

/** Of a month (YYYY-MM), of a year, or of the present month. */
export async function getGrowthActivity({
  month = '',
  year = '',
}: { month?: string; year?: string } = {}): Promise<GrowthActivity> {
  if (month && year) throw new Error('month 和 year 不能同时传入');
  const span = { ...(month && { month }), ...(year && { year }) };
  return readGrowthActivity(
    await read('/activity', span, ['活跃记录加载失败', 'Failed to load activity history']),
  );
}

export interface GrowthActionResult {
  success: boolean;
  message: string;
}

const readResult = ({ success, message }: Fields): GrowthActionResult => ({
  success: success === true,
  message: textOf(message),
});

export const claimGrowthTask = async (taskCode: string): Promise<GrowthActionResult> =>
  readResult(
    await write('/tasks/claim', { taskCode }, ['任务奖励领取失败', 'Failed to claim the task reward']),
  );

/** Begins a task that doesn't begin by itself. */
export const acceptGrowthTask = async (taskCode: string): Promise<GrowthActionResult> =>
  readResult(await write('/tasks/accept', { taskCode }, ['任务领取失败', 'Failed to start the task']));

/** Restores a blank day, YYYY-MM-DD. */
export const applyMakeupCard = async (activeDate: string): Promise<GrowthActionResult> =>
  readResult(
    await write('/makeup-cards/use', { activeDate }, ['补登失败', 'Failed to restore the activity day']),
  );

export interface GrowthRedeemResult extends GrowthActionResult {
  /** Whether any of the tiers was redeemed. */
  isPartial: boolean;
}

export async function redeemStreakTiers(month: string, tiers: number[]): Promise<GrowthRedeemResult> {
  const payload = await write(
    '/streak/redeem',
    { month, tiers },
    ['连续活跃奖励兑换失败', 'Failed to redeem the activity streak reward'],
    ({ results }) => Array.isArray(results),
  );
  return {
    ...readResult(payload),
    isPartial: listOf(payload.results).some((one) => !!recordOf(one).success),
  };
}

export interface GrowthDrawResult extends GrowthActionResult {
  /** Of the slice that has won. */
  prizeCode: string;
  prizeName: string;
}

/** The same `requestId` again is the same draw. */
export async function drawGrowthWheel(poolCode: string, requestId: string): Promise<GrowthDrawResult> {
  const payload = await write('/wheel/draw', { poolCode, requestId }, [
    '抽奖失败，请稍后重试',
    'Draw failed. Please try again.',
  ]);
  const { prizeCode, prizeName } = payload;
  return { ...readResult(payload), prizeCode: textOf(prizeCode), prizeName: textOf(prizeName) };
}
