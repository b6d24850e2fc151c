import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { type Fields, listOf, recordOf, textOf } from '~/app/base/records/read';
import { requestGet } from '~/app/net/requestLayer';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import type { TestGroup } from '~/chat/engine/store/newbieIdentity';

/** The language in which the service is asked for its texts. */
export type LocaleKey = 'EN' | 'CHS';

/** A kind of work that a newcomer may want done. */
export interface WorkType {
  typeCode: string;
  typeName: string;
}

/** A question that the service has prepared for a kind of work. */
export interface OnboardingWork {
  variantKey: string;
  workCode: string;
  /** May name skills and securities in the way of the composer. */
  displayText: string;
  /** The chat mode to ask in; null leaves it as it is. */
  mode: number | null;
  /** False: the answer stands ready, as a shared conversation. */
  isRealtime: boolean;
  /** The same question has the same id, whatever kind of work it is offered for; NaN without one. */
  variantId: number;
  /** Leads to the shared conversation in place of `variantId`; NaN without one. */
  variableId: number;
}

/** Without an answer by then the page goes on as if there were no guide. */
const ANSWER_LIMIT_MS = 5000;

const get = (path: string, localeKey?: LocaleKey, params: object = {}) =>
  withTimeLimit(
    (signal) =>
      requestGet<ApiEnvelope>({
        url: `/api/onboarding${path}`,
        params: {
          ...params,
          ...(localeKey && { channel: 'pc', language: localeKey === 'EN' ? 'en' : 'zh' }),
        },
        useGlobalController: false,
        signal,
      }),
    ANSWER_LIMIT_MS,
  );

function payloadOf(reply: ApiEnvelope): Fields {
  if (!isSuccess(reply)) throw new Error(reply?.message || 'Onboarding API error');
  return Object(reply.data);
}

function itemsOf(reply: ApiEnvelope): Fields[] {
  const data = payloadOf(reply);
  return listOf(Array.isArray(data) ? data : data.items).map(recordOf);
}

export async function getWorkTypes(localeKey: LocaleKey): Promise<WorkType[]> {
  const types = itemsOf(await get('/work-types', localeKey));
  const place = ({ sortNo }: Fields) => Number(sortNo) || Number.MAX_SAFE_INTEGER;
  return types
    .sort((a, b) => place(a) - place(b))
    .map(({ typeCode, typeName }) => ({ typeCode: textOf(typeCode), typeName: textOf(typeName) }))
    .filter(({ typeCode, typeName }) => typeCode && typeName);
}

export async function getOnboardingWorks(typeCode: string, localeKey: LocaleKey): Promise<OnboardingWork[]> {
  const works = itemsOf(await get('/works', localeKey, { typeCode }));
  return works
    .map((work, position) => ({
      variantKey: textOf(work.variantKey) || `${typeCode}:${String(work.variantId ?? position)}`,
      workCode: textOf(work.workCode),
      displayText: textOf(work.displayText),
      mode: typeof work.mode === 'number' ? work.mode : null,
      isRealtime: work.isRealtime !== false,
      variantId: Number(work.variantId ?? Number.NaN),
      variableId: Number(work.variableId ?? Number.NaN),
    }))
    .filter(({ displayText }) => displayText);
}

/** The id of the shared conversation that answers a prepared question; "" without one. */
export async function getWorkVariantDialogue(variantId: number, localeKey: LocaleKey): Promise<string> {
  const data = payloadOf(await get(`/work-variants/${variantId}/dialogue`, localeKey));
  const { shareId, shareUrl }: Fields = Object(data.dialogue ?? data);
  const link = textOf(shareUrl);
  const [, inPath] = /\/share\/([^/?#\s]+)/.exec(link) ?? [];
  return textOf(shareId) || inPath || (new URLSearchParams(link.split('?')[1]).get('shareId')?.trim() ?? '');
}

/** Whether the user has ever asked anything, and which guide newcomers like him are shown. */
export async function getNewbiePopup(): Promise<{ hasChatTask: boolean; testGroup: TestGroup }> {
  const reply = await get('/newbie-popup');
  const { hasChatTask, abTestGroup }: Fields = Object(reply?.data ?? reply);
  const testGroup = abTestGroup === 'A' || abTestGroup === 'B' ? abTestGroup : null;
  return { hasChatTask: hasChatTask === true, testGroup };
}

/** From now on the user is no newcomer, on any device. */
export const reportHasChatTask = (): Promise<unknown> =>
  get('/newbie-popup', undefined, { hasChatTask: true });
