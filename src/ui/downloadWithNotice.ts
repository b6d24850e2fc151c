import { downloadAnswerFile } from '~/app/net/downloadAnswerFile';
import { translate } from '~/i18n/translate';
import { showToast } from './showToast';

/** Saves a file that an answer names, and says so when that fails. */
export function downloadWithNotice(url: string, name?: string): void {
  downloadAnswerFile(url, name).catch((error: unknown) => {
    console.error('Download file failed:', error);
    void showToast(translate('meeting.action.downloadFailed'), { icon: 'fail' });
  });
}
