import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { confirm } from '~/ui/confirm';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { StatusPanel } from '~/ui/StatusPanel';
import { useBusyAction } from '~/ui/useBusyAction';
import { type MemberRow, mergeProjectAgents } from '../data/composer/mergeProjectAgents';
import type { ProjectMember } from '../data/records/WorkRecords';
import { changedMembers, type MemberChange } from '../data/requests/changedMembers';
import { type AsyncResourceState, useAsyncResource } from '../data/requests/useAsyncResource';
import { loadEverybody } from '../data/requests/loadEverybody';
import { workApi } from '../data/requests/workApi';
import { useWorkBlocked } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { MemberFace } from '../frame/MemberFace';
import { WorkStateGate } from '../frame/WorkStateGate';
import { MemberOption } from '../start/MemberOption';
import './ProjectMembers.css';

interface ProjectMembersProps {
  projectId: string;
  members: AsyncResourceState<ProjectMember[]>;
  isAdding: boolean;
  onAdd: () => void;
  onClose: () => void;
  onSaved: () => void;
}

interface AddMembersProps {
  rows: readonly MemberRow[];
  isBusy: boolean;
  onSave: (ids: string[]) => void;
  onClose: () => void;
}

/** Everybody who isn't a member yet. */
function AddMembers({ rows, isBusy, onSave, onClose }: AddMembersProps) {
  const { t } = useTranslation();
  const isBlocked = useWorkBlocked();
  const everybody = useAsyncResource(loadEverybody, []);
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const experts = mergeProjectAgents(everybody.data ?? [], everybody.data ?? []).filter(
    ({ id }) => id && !rows.some((row) => row.id === id),
  );
  const title = t('work.addMember');
  const toggle = (id: string) =>
    setChosen(chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]);
  return (
    <BottomSheet visible={!isBlocked} title={title} isLocked={isBusy} onClose={onClose}>
      <SheetHeading title={title} closeLabel={t('work.close')} isLocked={isBusy} onClose={onClose} />
      <div className="orvex-work-add-members">
        <WorkStateGate state={everybody}>
          {experts.map((expert) => (
            <MemberOption
              key={expert.rowKey}
              member={expert}
              isSelected={chosen.includes(expert.id)}
              disabled={isBusy}
              onToggle={() => toggle(expert.id)}
            />
          ))}
          {!experts.length && <StatusPanel title={t('work.noAvailableMembers')} />}
        </WorkStateGate>
        <footer>
          <Button kind="filled" isBusy={isBusy} disabled={!chosen.length} onClick={() => onSave([...chosen])}>
            {isBusy ? t('work.saving') : t('work.add')}
          </Button>
        </footer>
      </div>
    </BottomSheet>
  );
}

/** The project's team: faces, what each one does, and how it changes. */
export function ProjectMembers({
  projectId,
  members,
  isAdding,
  onAdd,
  onClose,
  onSaved,
}: ProjectMembersProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction(onClose);
  const rows = mergeProjectAgents(members.data ?? []);

  const save = (id: string, change: MemberChange, ask?: () => Promise<boolean>) => {
    const write = async () =>
      workApi.updateProjectSettings(projectId, { agents: await changedMembers(projectId, change) });
    void run(id, write, {
      confirm: ask,
      onSuccess: () => {
        onClose();
        onSaved();
      },
      onError: (error) => void showToast(errorText(error, t('work.saveFailed')), { icon: 'fail' }),
    });
  };
  const remove = ({ id, name }: MemberRow) =>
    save(id, { removed: [id] }, () =>
      confirm({ title: t('work.confirmRemoveMember', { name }), isDangerous: true }),
    );

  return (
    <WorkStateGate state={members}>
      <ul className="orvex-work-members">
        {rows.map((member) => (
          <li key={member.rowKey}>
            <MemberFace className="orvex-work-member-face" face={member.avatar} name={member.name} />
            <span className="orvex-work-member-about">
              <strong>{member.name}</strong>
              <small>{member.description || t('work.memberDescriptionEmpty')}</small>
            </span>
            {member.locked ? (
              <small className="orvex-work-members__system">{t('work.systemMember')}</small>
            ) : (
              <IconButton
                icon="close"
                label={t('work.removeNamed', { name: member.name })}
                disabled={busyId !== null}
                onClick={() => remove(member)}
              />
            )}
          </li>
        ))}
      </ul>
      {!rows.length && <StatusPanel title={t('work.noMembers')} />}
      <Button className="orvex-work-members__add" onClick={onAdd}>
        {t('work.addMember')}
      </Button>
      {isAdding && (
        <AddMembers
          rows={rows}
          isBusy={busyId !== null}
          onSave={(added) => save('add', { added })}
          onClose={onClose}
        />
      )}
    </WorkStateGate>
  );
}
