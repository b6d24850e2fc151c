import { recordOf } from '~/app/base/records/read';
import { getAppLanguage } from '~/i18n/appLanguage';
import { type ReadCell, reportRows } from '~/market/cards/registry/replyRows';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';

/** The rows of a report, read by place; none when it fails, so that the others still show. */
export async function runBankReport(command: string): Promise<ReadCell[]> {
  try {
    const language = getAppLanguage() === 'en-US' ? 'en' : 'cn';
    const reply = await reportGatewayCommand(`report name=${command} lan=${language}`);
    return recordOf(reply).code === 0 ? reportRows(reply, 'BANK_REPORT_FAILED') : [];
  } catch {
    return [];
  }
}

/** Rows about products of the same kind taken together. */
export const isSameType = (row: ReadCell): boolean => row(0) === 'sametype';
