import type { Fields } from '~/app/base/records/read';
import { cloudCommandServiceBase } from '~/app/base/settings';
import { requestOther } from '~/app/net/requestLayer';

interface CompanyRequest {
  /** Behind the service's base. */
  path: string;
  type: string;
  params: string | Fields;
  signal?: AbortSignal;
}

/** What a card asks of the service for companies. Commands only read. */
const post = ({ path, type, params, signal }: CompanyRequest): Promise<unknown> =>
  requestOther({
    url: `${cloudCommandServiceBase}/${path}_r=${Math.random()}`,
    method: 'POST',
    params,
    signal,
    headers: { Accept: 'application/json, text/plain, */*', 'Content-Type': type },
    useGlobalController: false,
    retryOnSessionError: true,
  });

export const postCompanyCommand = (
  service: string,
  Parameters: Fields & { CommandID: string },
  signal?: AbortSignal,
) =>
  post({
    path: `${service}/?Name=${service}&`,
    type: 'application/x-www-form-urlencoded; charset=UTF-8',
    params: `Content=${encodeURIComponent(JSON.stringify({ Invokes: [{ Name: 'CloudCommon', Parameters }] }))}&`,
    signal,
  });

export const postCompanyReport = (report: string, params: Fields, signal?: AbortSignal) =>
  post({ path: `GetReport/${report}?`, type: 'application/json;charset=UTF-8', params, signal });
