import { type Fields, isRecord, listOf, recordOf } from '~/app/base/records/read';
import { bankServiceOrigin } from '~/app/base/settings';
import { requestOther } from '~/app/net/requestLayer';

export interface BankInvoke {
  /** The service's method. */
  Name: string;
  Parameters: Fields;
}

/** Calls methods of the bank service and gives the value of each, in their order. */
export async function callBankMethods(invokes: BankInvoke[]): Promise<unknown[]> {
  const Invokes = invokes.map((invoke) => ({ ...invoke, DisableCache: false }));
  const reply = await requestOther({
    url: `${bankServiceOrigin}/FundInfraWeb/Service`,
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    params: `Content=${encodeURIComponent(JSON.stringify({ Invokes }))}`,
    includeErrorBody: true,
  });
  return listOf(recordOf(reply).Results).map((result) => recordOf(result).Value);
}

/** A value may be a list, hold one, or be a single record. */
export function bankRecords(value: unknown): Fields[] {
  const { Object: held } = recordOf(value);
  const list = [value, held].find(Array.isArray);
  if (list) return list.filter(isRecord);
  return isRecord(value) ? [value] : [];
}

/** The records that one method finds; none when it fails. */
export async function callBankService(Name: string, Parameters: Fields): Promise<Fields[]> {
  const [value] = await callBankMethods([{ Name, Parameters }]).catch(() => []);
  return bankRecords(value);
}
