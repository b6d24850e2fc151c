import { readFile } from '~/app/net/readFile';
import { uploadManager } from '~/chat/composer/attachments/uploadManager';
import type { RemakeAttachment } from '~/chat/engine/conversation/assistantHandoff';
import { appStore } from '~/chat/engine/store/store';
import { translate } from '~/i18n/translate';
import { creativePreviewUrl } from '~/links/creativePreviewUrl';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { showToast } from '~/ui/showToast';

const HTML = { type: 'text/html' };

/** Names of creatives may hold what no file's name can. */
const fileNameFor = (name: string) =>
  `${name.replace(/[\\/:*?"<>|\p{Cc}]+/gu, ' ').trim() || 'creative'}.html`;

/** Adds the page that is being remade to the next question, for the agent to read; its attachment shows it. */
export async function attachRemakeBoard({ previewUrl, name = '' }: RemakeAttachment): Promise<void> {
  const pageUrl = creativePreviewUrl(previewUrl);
  const fileName = fileNameFor(name);
  const read = async (signal: AbortSignal) =>
    new File([await failWhenLate(readFile(pageUrl, { signal }))], fileName, HTML);
  const isAttached =
    pageUrl && (await uploadManager(appStore).start([new File([], fileName, HTML)], { pageUrl, read }));
  if (!isAttached) void showToast(translate('linkRemakeAttachmentFailed'));
}
