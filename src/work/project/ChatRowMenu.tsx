import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { WorkListActionSheet } from '~/ui/sheet/WorkListActionSheet';
import { showToast } from '~/ui/showToast';
import type { GroupChat } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';
import { forgetChat, useWorkBlocked, useWorkScope } from '../data/scope/workScope';
import { chatItem } from '../drawer/DrawerItem';
import { WorkConfirmDialog } from '../frame/WorkConfirmDialog';
import { WorkNameDialog } from '../frame/WorkNameDialog';

const NAME_MAX_LENGTH = 50;

interface ChatRowMenuProps {
  projectId: string;
  chat: GroupChat;
  onOpen: () => void;
  onRenamed: (name: string) => void;
  onDeleted: () => void;
  onClose: () => void;
}

/** What one can do with a chat of a project. */
export function ChatRowMenu({ projectId, chat, onOpen, onRenamed, onDeleted, onClose }: ChatRowMenuProps) {
  const { t } = useTranslation();
  const scope = useWorkScope();
  const isBlocked = useWorkBlocked();
  const [step, setStep] = useState<'menu' | 'rename' | 'delete' | 'ended'>('menu');
  const end = useEffectEvent(onClose);
  // The menu closes before it tells what was chosen, which then takes the place of the end.
  useEffect(() => {
    if (step === 'ended') end();
  }, [step]);
  const { id, name, canRename, canDelete } = chatItem(projectId, chat);
  const tell = (text: string) => void showToast(text, { icon: 'success' });

  switch (step) {
    case 'ended':
      return null;
    case 'rename':
      return (
        <WorkNameDialog
          title={t('work.renameChat')}
          label={t('work.newChatName')}
          name={name}
          maxLength={NAME_MAX_LENGTH}
          confirmText={t('work.save')}
          save={(text) => workApi.renameChat(id, text)}
          failed={t('work.chatRenameFailed')}
          onSaved={(text) => {
            onRenamed(text);
            tell(t('work.chatRenamed'));
          }}
          onClose={onClose}
        />
      );
    case 'delete':
      return (
        <WorkConfirmDialog
          title={t('work.deleteChat')}
          question={t('work.confirmDeleteChat', { name })}
          confirmText={t('work.confirmDelete')}
          action={() => workApi.deleteChat(id)}
          failed={t('work.chatDeleteFailed')}
          onDone={() => {
            forgetChat(scope, projectId, id);
            onDeleted();
            tell(t('work.chatDeleted'));
          }}
          onClose={onClose}
        />
      );
    default:
      if (isBlocked) return null;
      return (
        <WorkListActionSheet
          title={name}
          onClose={() => setStep('ended')}
          actions={[
            { id: 'open', label: t('work.openChat'), onSelect: onOpen },
            {
              id: 'rename',
              label: t('work.rename'),
              ariaLabel: t('work.renameChatNamed', { name }),
              disabled: !canRename,
              onSelect: () => setStep('rename'),
            },
            {
              id: 'delete',
              label: t('work.deleteChat'),
              ariaLabel: t('work.deleteChatNamed', { name }),
              danger: true,
              disabled: !canDelete,
              onSelect: () => setStep('delete'),
            },
          ]}
        />
      );
  }
}
