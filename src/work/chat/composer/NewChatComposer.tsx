import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import { showToast } from '~/ui/showToast';
import type { WorkProject } from '../../data/records/WorkRecords';
import type { AsyncResourceState } from '../../data/requests/useAsyncResource';
import { workApi } from '../../data/requests/workApi';
import { currentWorkIdentity } from '../../data/requests/workIdentity';
import { useWorkScope } from '../../data/scope/workScope';
import { firstMessageHandoff } from './firstMessageHandoff';
import { type ComposedMessage, type WorkComposerProps, WorkUnifiedComposer } from './WorkUnifiedComposer';

interface NewChatComposerProps extends Pick<WorkComposerProps, 'projectId' | 'documentPickerRef' | 'hidden'> {
  projectResource: AsyncResourceState<WorkProject>;
  /** There is another chat, or it has another name. */
  onCreated: () => void;
  onSelect: (chatId: string, options: { native: boolean }) => void;
}

/** Makes a chat of what the user asks for. */
export function NewChatComposer({ projectResource, onCreated, onSelect, ...composer }: NewChatComposerProps) {
  const { projectId } = composer;
  const { t } = useTranslation();
  const scope = useWorkScope();
  const latest = useLatest();

  const send = async ({ text, files, draft }: ComposedMessage) => {
    const { signal } = currentWorkIdentity();
    const isHere = latest('send');
    const name = text || files[0]?.name || t('work.newWork');
    const { chatId, isConfirmed } = await firstMessageHandoff({ scope, projectId, name, draft, files });
    if (!isConfirmed) void showToast(t('work.firstMessageFailed'), { icon: 'fail' });
    onCreated();
    // Who has gone on meanwhile stays where he is. A page of its own wouldn't know what is left to send.
    if (isHere()) onSelect(chatId, { native: isConfirmed });
    if (!text || !isConfirmed) return;
    workApi.summarizeChat(projectId, chatId, text).then(
      () => !signal.aborted && onCreated(),
      () => undefined,
    );
  };
  return <WorkUnifiedComposer {...composer} project={projectResource} inlineTags onSend={send} />;
}
