import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { TextField } from '~/ui/controls/TextField';
import { LoadState } from '~/ui/load/LoadState';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { mergeProjectAgents } from '../data/composer/mergeProjectAgents';
import type { ProjectMember, WorkProject } from '../data/records/WorkRecords';
import { changedMembers } from '../data/requests/changedMembers';
import { useAsyncResource } from '../data/requests/useAsyncResource';
import { loadEverybody } from '../data/requests/loadEverybody';
import { workApi } from '../data/requests/workApi';
import { createProject } from '../data/requests/workCreation';
import {
  PROJECT_NAME_MAX_LENGTH,
  validateProjectForm,
  validateProjectName,
} from '../data/scope/workInputRules';
import { useWorkBlocked } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { WorkProjectDialog } from '../frame/WorkProjectDialog';
import { MemberOption } from './MemberOption';
import { readManualDraft, writeManualDraft } from './manualDraft';
import './ProjectEditor.css';

interface ProjectEditorProps {
  /** Without one a new project is made. */
  projectId?: string;
  userId: string;
  onClose: () => void;
  onSaved?: () => void;
  onCreated?: (projectId: string) => void;
}

const isLeader = ({ name, code = '', id = '' }: ProjectMember) =>
  /^zolt[\s_-]*orvex$/i.test(name?.trim() ?? '') || /^(zolt[\s_-]*)?orvex$/i.test(code || id);

interface LeavingProps {
  onStay: () => void;
  onKeep: () => void;
  onDiscard: () => void;
}

function LeavingDialog({ onStay, onKeep, onDiscard }: LeavingProps) {
  const { t } = useTranslation();
  return (
    <WorkProjectDialog
      title={t('work.manualDraftTitle')}
      cancelText={t('work.continueEditing')}
      isColumn
      onClose={onStay}
      actions={
        <>
          <Button onClick={onDiscard}>{t('work.discardDraftAndLeave')}</Button>
          <Button kind="filled" onClick={onKeep}>
            {t('work.saveDraftAndLeave')}
          </Button>
        </>
      }
    >
      <p>{t('work.manualDraftHint')}</p>
    </WorkProjectDialog>
  );
}

/** Makes a project of a name, or changes the name and the members of one. */
export function ProjectEditor({ projectId, userId, onClose, onSaved, onCreated }: ProjectEditorProps) {
  const { t } = useTranslation();
  const project = useAsyncResource<WorkProject>(
    async () => (projectId ? workApi.project(projectId) : {}),
    [projectId],
  );
  const members = useAsyncResource(async () => (projectId ? workApi.agents(projectId) : []), [projectId]);
  const catalogue = useAsyncResource(loadEverybody, []);
  const [typed, setTyped] = useState(() => (projectId ? undefined : readManualDraft(userId)));
  const [touched, setTouched] = useState<string[]>();
  const [error, setError] = useState('');
  const [isLeaving, setIsLeaving] = useState(false);
  const isBlocked = useWorkBlocked();
  const { busyId, run } = useBusyAction(onClose);

  const isBusy = busyId !== null;
  const sources = [project, members, catalogue];
  const isReady = sources.every((source) => source.data && !source.error);
  const experts = mergeProjectAgents(catalogue.data ?? [], catalogue.data ?? []).filter(({ id }) => id);
  const own = mergeProjectAgents(members.data ?? [], catalogue.data ?? []);
  const others = own.filter(({ id }) => !experts.some((expert) => expert.id === id));
  const locked = own.filter((member) => member.locked).map(({ id }) => id);
  const leader = experts.find(isLeader);
  const usual = projectId ? own.flatMap(({ id }) => id || []) : leader ? [leader.id] : [];
  const selected = touched ?? usual;
  const name = typed ?? project.data?.name ?? '';
  const trimmed = name.trim();
  const title = projectId ? t('work.editProjectTitle') : t('work.newProject');

  const write = (text: string) => {
    setTyped(text);
    if (!projectId) writeManualDraft(userId, text);
  };
  const toggle = (id: string) =>
    setTouched(selected.includes(id) ? selected.filter((one) => one !== id) : [...selected, id]);
  const close = () => {
    if (isBusy) return;
    if (!projectId && trimmed) setIsLeaving(true);
    else onClose();
  };

  async function save(): Promise<string | undefined> {
    if (!projectId) return createProject(trimmed, selected);
    const change = touched && {
      added: touched.filter((id) => !usual.includes(id)),
      removed: usual.filter((id) => !touched.includes(id)),
    };
    const agents = change && (await changedMembers(projectId, change, catalogue.data ?? []));
    if (trimmed !== project.data?.name) await workApi.renameProject(projectId, trimmed);
    if (agents) await workApi.updateProjectSettings(projectId, { agents });
    return projectId;
  }
  const submit = () => {
    const fault = projectId ? validateProjectName(trimmed) : validateProjectForm(trimmed, selected);
    setError(fault ?? '');
    if (fault || !isReady) return;
    void run('save', save, {
      onError: tellBeside(setError, (failure) => errorText(failure, t('work.saveFailed'))),
      onSuccess: (id) => {
        if (projectId) {
          onSaved?.();
          onClose();
          return;
        }
        writeManualDraft(userId, '');
        if (id) onCreated?.(id);
      },
    });
  };
  const lacksMembers = !selected.length && (!projectId || (touched && !locked.length));

  return (
    <>
      <BottomSheet visible={!isBlocked} title={title} onClose={close} isLocked={isBusy}>
        <SheetHeading title={title} closeLabel={t('work.close')} isLocked={isBusy} onClose={close} />
        <form
          className="orvex-work-editor"
          onSubmit={(event) => {
            event.preventDefault();
            submit();
          }}
        >
          <label className="orvex-work-editor-name">
            <span>
              {t('work.projectName')} <b aria-hidden="true">*</b>
              <small>
                {name.length}/{PROJECT_NAME_MAX_LENGTH}
              </small>
            </span>
            <TextField
              autoFocus={!projectId}
              placeholder={t('work.projectNamePlaceholder')}
              maxLength={PROJECT_NAME_MAX_LENGTH}
              value={name}
              onChange={({ target }) => write(target.value)}
            />
          </label>
          {sources.map(
            (source, index) =>
              !!source.error && (
                <LoadState
                  key={index}
                  isLine
                  of={{ status: 'failed', retry: () => void source.refresh() }}
                  failed={`${errorText(source.error)} · ${t('work.retry')}`}
                />
              ),
          )}
          {!isReady && !sources.some((source) => source.error) && (
            <LoadState
              isLine
              of={{ status: 'loading', retry: () => undefined }}
              waiting={t('work.loading')}
            />
          )}
          {projectId && isReady && (
            <fieldset className="orvex-work-editor-members">
              <legend>
                {t('work.members')}
                <b aria-hidden="true">*</b>{' '}
                <small>{t('work.selectedMembersCount', { count: selected.length })}</small>
              </legend>
              {!experts.length && !others.length && <small>{t('work.noAvailableMembers')}</small>}
              {[...experts, ...others].map((member) => (
                <MemberOption
                  key={member.rowKey}
                  member={locked.includes(member.id) ? { ...member, locked: true } : member}
                  isSelected={selected.includes(member.id)}
                  disabled={isBusy}
                  onToggle={() => toggle(member.id)}
                />
              ))}
            </fieldset>
          )}
          {!projectId && isReady && !leader && (
            <LoadState
              isLine
              of={{ status: 'failed', retry: () => void catalogue.refresh() }}
              failed={t('work.defaultOrvexUnavailable')}
            />
          )}
          {error && (
            <p className="orvex-work-editor-error" role="alert">
              {error}
            </p>
          )}
          <footer className="orvex-work-editor-footer">
            <Button disabled={isBusy} onClick={close}>
              {t('work.cancel')}
            </Button>
            <Button
              kind="filled"
              type="submit"
              isBusy={isBusy}
              disabled={!isReady || !trimmed || lacksMembers}
            >
              {isBusy ? t('work.saving') : projectId ? t('work.save') : t('work.createProject')}
            </Button>
          </footer>
        </form>
      </BottomSheet>
      {isLeaving && (
        <LeavingDialog
          onStay={() => setIsLeaving(false)}
          onKeep={onClose}
          onDiscard={() => {
            writeManualDraft(userId, '');
            onClose();
          }}
        />
      )}
    </>
  );
}
