import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { WorkListActionSheet } from '~/ui/sheet/WorkListActionSheet';
import { showToast } from '~/ui/showToast';
import type { WorkProject } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';
import { PROJECT_NAME_MAX_LENGTH, validateProjectName } from '../data/scope/workInputRules';
import { forgetProjectScope, useWorkBlocked, useWorkScope } from '../data/scope/workScope';
import { projectItem } from '../drawer/DrawerItem';
import { WorkConfirmDialog } from '../frame/WorkConfirmDialog';
import { WorkNameDialog } from '../frame/WorkNameDialog';

const ProjectEditor = lazyComponent(() => import('./ProjectEditor').then((m) => m.ProjectEditor));

interface ProjectRowMenuProps {
  project: WorkProject;
  userId: string;
  onChanged: () => void;
  /** The menu has gone by then. */
  onCreateChat: () => void;
  onDeleted: (projectId: string) => void;
  onClose: () => void;
}

/** What one can do with a project of the list. */
export function ProjectRowMenu({
  project,
  userId,
  onChanged,
  onCreateChat,
  onDeleted,
  onClose,
}: ProjectRowMenuProps) {
  const { t } = useTranslation();
  const scope = useWorkScope();
  const isBlocked = useWorkBlocked();
  const [step, setStep] = useState<'menu' | 'rename' | 'settings' | 'delete' | 'ended'>('menu');
  const end = useEffectEvent(onClose);
  // The menu closes before it tells what was chosen, which then takes the place of the end.
  useEffect(() => {
    if (step === 'ended') end();
  }, [step]);
  const { id, name, canRename, canDelete } = projectItem(project);

  if (step === 'rename') {
    return (
      <WorkNameDialog
        title={t('work.renameProject')}
        label={t('work.projectTitle')}
        name={name}
        maxLength={PROJECT_NAME_MAX_LENGTH}
        check={validateProjectName}
        save={(text) => workApi.renameProject(id, text)}
        onSaved={onChanged}
        onClose={onClose}
      />
    );
  }
  if (step === 'delete') {
    return (
      <WorkConfirmDialog
        title={t('work.deleteProject')}
        question={t('work.confirmDeleteProject', { name })}
        action={() => workApi.deleteProject(id)}
        failed={t('work.projectDeleteFailed')}
        onDone={() => {
          forgetProjectScope(scope, id);
          onDeleted(id);
          void showToast(t('work.projectDeleted'), { icon: 'success' });
        }}
        onClose={onClose}
      />
    );
  }
  if (step === 'settings') {
    return (
      <LazyPart onClose={onClose}>
        <ProjectEditor projectId={id} userId={userId} onSaved={onChanged} onClose={onClose} />
      </LazyPart>
    );
  }
  if (step === 'ended' || isBlocked) return null;
  return (
    <WorkListActionSheet
      title={name}
      onClose={() => setStep('ended')}
      actions={[
        {
          id: 'rename',
          label: t('work.renameProject'),
          disabled: !canRename,
          onSelect: () => setStep('rename'),
        },
        { id: 'create', label: t('work.newGroupChat'), onSelect: onCreateChat },
        { id: 'settings', label: t('work.projectSettings'), onSelect: () => setStep('settings') },
        {
          id: 'delete',
          label: t('work.deleteProject'),
          ariaLabel: t('work.deleteProjectNamed', { name }),
          danger: true,
          disabled: !canDelete,
          onSelect: () => setStep('delete'),
        },
      ]}
    />
  );
}
