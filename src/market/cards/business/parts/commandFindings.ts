import { type Fields, recordOf } from '~/app/base/records/read';
import { cloudObject, cloudResults } from '~/market/data/api/cloudCommands';
import { normalizeReportDate } from '~/market/data/api/reportValues';

/** What a command has found; fails with these words when any part of it has failed. */
export function commandFindings(reply: unknown, failure: string): Fields {
  const [result] = cloudResults(reply);
  if (recordOf(reply).State !== 0 || result?.State !== 0 || result.IsTimeOut === true)
    throw new Error(failure);
  return cloudObject(result);
}

/** 2026-01-05 of a date in any of the ways in which reports write it, also with a time behind it. */
export const reportDay = (value: unknown): string => normalizeReportDate(value).slice(0, 10);
