import { type ModelTiers, normalizeModelTiers } from '~/app/base/conversation/modelTiers';
import { type Fields, isRecord, recordOf } from '~/app/base/records/read';
import { callService, type ServiceCall } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';

/** What the user has chosen for all their devices. */
export interface Personalisation extends Fields {
  userId?: string;
  language?: string;
  theme?: string;
  conversationMode?: string;
  holdingFlowRecordMode?: unknown;
  inputMessageUseTip?: unknown;
  modelTiers?: ModelTiers;
}

const KNOWN_MEMBERS = [
  'userId',
  'language',
  'theme',
  'conversationMode',
  'conversation_mode',
  'holdingFlowRecordMode',
  'inputMessageUseTip',
  'modelTiers',
];

const saysNo = ({ success, error, code }: Fields) =>
  success === false || !!error || !['undefined', '0'].includes(String(code));

/** Some replies are the record itself, without an envelope and its yes: then a known member has to be there. */
function readPersonalisation(data: unknown, reply: unknown): Personalisation {
  const envelope = recordOf(reply);
  if (saysNo(envelope)) throw new Error('Personalisation request did not confirm success');
  const isConfirmed = String(envelope.code) === '0' || envelope.success === true;
  if (isConfirmed && data === null) return {};
  if (!isRecord(data) || !(isConfirmed || KNOWN_MEMBERS.some((name) => name in data)))
    throw new Error('Invalid personalisation response');
  if (data !== reply && saysNo(data)) throw new Error('Personalisation result was not successful');
  const { conversationMode = data.conversation_mode, modelTiers } = data;
  return {
    ...data,
    ...(typeof conversationMode === 'string' && { conversationMode }),
    ...(modelTiers !== undefined && { modelTiers: normalizeModelTiers(modelTiers) }),
  };
}

const CALL: ServiceCall<Personalisation> = {
  url: '/aggregation/user/api/v1/user/personalisation',
  useGlobalController: false,
  read: readPersonalisation,
};

export const getPersonalisation = (signal?: AbortSignal): Promise<Personalisation> =>
  callService({ ...CALL, signal });

/** Changes the members of the patch only. */
export const savePersonalisation = (patch: Personalisation): Promise<Personalisation> =>
  callService({ ...CALL, method: 'POST', params: patch, send: requestOther });
