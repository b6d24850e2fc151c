import { useTranslation } from 'react-i18next';
import { SessionRowMenu } from '~/chat/history/rows/SessionRowMenu';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { PROJECT_NAME_MAX_LENGTH, validateProjectName } from '../data/scope/workInputRules';
import { errorText } from '../frame/errorText';
import { WorkConfirmDialog } from '../frame/WorkConfirmDialog';
import { WorkNameDialog } from '../frame/WorkNameDialog';
import { deleteItem, type DrawerItem, renameItem, togglePin } from './DrawerItem';
import { HostPrompt } from './HostPrompt';
import { hasWorkDrawerHost } from './workDrawerHost';

/** What is being done with a row; the menu stands beside where the row was. */
export type DrawerAction = { item: DrawerItem } & (
  { type: 'menu'; row: DOMRect } | { type: 'rename' | 'delete' }
);

export type DrawerChange =
  { type: 'pin' | 'delete'; item: DrawerItem } | { type: 'rename'; item: DrawerItem; name: string };

interface DrawerActionsProps {
  action: DrawerAction;
  onAction: (action: DrawerAction | undefined) => void;
  onChange: (change: DrawerChange) => void;
  /** The panel fills a drawer of the host's. */
  standalone: boolean;
}

/** Pins, renames and deletes projects and chats. */
export function DrawerActions({ action, onAction, onChange, standalone }: DrawerActionsProps) {
  const { t } = useTranslation();
  const close = () => onAction(undefined);
  const { run } = useBusyAction(close);
  const { item, type } = action;
  const isChat = item.scope === 'chat';
  const titles = {
    rename: isChat ? t('work.renameTask') : t('work.renameProject'),
    delete: isChat ? t('work.deleteTask') : t('work.deleteProject'),
  };
  const question = isChat
    ? t('work.confirmDeleteTask', { name: item.name })
    : t('work.confirmDeleteProject', { name: item.name });
  /** For what no dialog of ours stands open. */
  const carryOut = (operation: () => Promise<unknown>, change: DrawerChange) =>
    void run(change.type, operation, {
      onSuccess: () => {
        close();
        onChange(change);
      },
      onError: (error, isCurrent) => {
        if (isCurrent()) close();
        void showToast(errorText(error, t('work.operationFailed')), { icon: 'fail' });
      },
    });

  if (type === 'menu') {
    return (
      <SessionRowMenu
        title={item.name}
        row={action.row}
        entries={[
          {
            action: 'pin',
            label: item.isPinned ? t('work.unpinProject') : t('work.pinProject'),
            isDisabled: item.isPinned === undefined,
          },
          { action: 'rename', label: titles.rename, isDisabled: !item.canRename },
          { action: 'delete', label: titles.delete, isDisabled: !item.canDelete },
        ]}
        onChoose={(chosen) => {
          if (chosen === 'pin') carryOut(() => togglePin(item), { type: 'pin', item });
          else onAction({ type: chosen, item });
        }}
        onClose={close}
      />
    );
  }

  const isAskedByHost =
    standalone &&
    hasWorkDrawerHost() &&
    (type === 'rename' ? window.__orvexWorkNativeRenameDialog : window.__orvexWorkNativeDeleteDialog);
  if (isAskedByHost) {
    return (
      <HostPrompt
        key={type}
        type={type}
        heading={titles[type]}
        text={type === 'rename' ? item.name : question}
        onAnswer={(answer) => {
          if (answer === undefined) return close();
          if (type === 'delete') return carryOut(() => deleteItem(item), { type, item });
          const fault = validateProjectName(answer);
          if (!fault) return carryOut(() => renameItem(item, answer), { type, item, name: answer });
          close();
          return void showToast(fault, { icon: 'fail' });
        }}
      />
    );
  }
  if (type === 'rename') {
    return (
      <WorkNameDialog
        title={titles.rename}
        label={t('work.projectTitle')}
        name={item.name}
        maxLength={PROJECT_NAME_MAX_LENGTH}
        check={validateProjectName}
        save={(name) => renameItem(item, name)}
        onSaved={(name) => onChange({ type, item, name })}
        onClose={close}
      />
    );
  }
  return (
    <WorkConfirmDialog
      title={titles.delete}
      question={question}
      action={() => deleteItem(item)}
      onDone={() => onChange({ type: 'delete', item })}
      onClose={close}
    />
  );
}
