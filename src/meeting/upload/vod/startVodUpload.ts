import { recordOf } from '~/app/base/records/read';
import { writeChatLog } from '~/app/host/tracking/writeChatLog';
import type { UploaderEvents } from './UploaderEvent';
import { VodMediaUploader, type VodUploaderOptions } from './VodMediaUploader';

const REPORTS = [
  'report_prepare',
  'report_apply',
  'report_cos_upload',
  'report_commit',
  'report_done',
] as const satisfies (keyof UploaderEvents)[];

/** Starts an upload, of which the phone's log learns each step and its code, and nothing else. */
export function startVodUpload(options: VodUploaderOptions): VodMediaUploader {
  const uploader = new VodMediaUploader(options);
  for (const step of REPORTS) {
    uploader.on(step, ({ err }) => {
      const code = err ? (recordOf(err).code ?? 'failed') : 0;
      const level = code === 0 ? 'info' : 'warn';
      writeChatLog({ step, code }, { channel: 'native', tag: 'MeetingUpload', level });
    });
  }
  uploader.start();
  return uploader;
}
