import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { readFile } from '~/app/net/readFile';
import { attachmentsOf } from '~/chat/composer/attachments/attachmentsOf';
import { uploadManager, uploadOwnerKey } from '~/chat/composer/attachments/uploadManager';
import type { RemakeAttachment } from '~/chat/engine/conversation/assistantHandoff';
import { appStore } from '~/chat/engine/store/store';
import { translate } from '~/i18n/translate';
import { creativePreviewUrl } from '~/markets/links/creativePreviewUrl';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { showToast } from '~/ui/showToast';

/** Names of creatives may hold what no file's name can. */
const fileNameFor = (name: string) =>
  `${name.replace(/[\\/:*?"<>|\p{Cc}]+/gu, ' ').trim() || 'creative'}.html`;

/** Adds the page that is being remade to the next question, for the agent to read; its attachment shows it. */
export async function attachRemakeBoard({ previewUrl, name = '' }: RemakeAttachment): Promise<void> {
  const scope = getAccountScope();
  const readOwner = () => uploadOwnerKey(appStore.getState().a2a);
  const owner = readOwner();
  const isWanted = () => isAccountScopeReadable(scope) && readOwner() === owner;
  try {
    const address = creativePreviewUrl(previewUrl);
    if (!address) throw new Error('Not a page of a creative');
    const page = await failWhenLate(readFile(address));
    const isThere = attachmentsOf(appStore.getState().a2a).some(
      (one) => 'pageUrl' in one && one.pageUrl === address && !one.error,
    );
    if (!isWanted() || isThere) return;
    const file = new File([page], fileNameFor(name), { type: 'text/html' });
    const isStarted = await uploadManager(appStore).start([file], { pageUrl: address });
    if (!isStarted) throw new Error('No more files can be attached');
  } catch (error) {
    console.error('Creative could not be attached', error);
    if (isWanted()) void showToast(translate('linkRemakeAttachmentFailed'));
  }
}
