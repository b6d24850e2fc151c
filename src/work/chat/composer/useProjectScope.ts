import { useEffect, useMemo } from 'react';
import { type ComposerExpert, expertKey, type ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import { toggled } from '~/chat/composer/pickers/modes/toggled';
import { useSkillCatalog } from '~/chat/composer/pickers/skills/useSkillCatalog';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { Skill } from '~/chat/skills/skillRecords';
import { useReturn } from '~/ui/useReturn';
import {
  findScopeExpert,
  revalidateScopeSelection,
  scopeExpertOptions,
} from '../../data/composer/composerScope';
import { mergeProjectAgents } from '../../data/composer/mergeProjectAgents';
import { uniqueBy } from '../../data/records/workPages';
import type { ProjectMember, WorkProject } from '../../data/records/WorkRecords';
import { loadEverybody } from '../../data/requests/loadEverybody';
import { type AsyncResourceState, useAsyncResource } from '../../data/requests/useAsyncResource';
import { errorText } from '../../frame/errorText';

const isOrvex = ({ name = '', sendName = '' }: ComposerExpert) =>
  [name, sendName].some((one) => /^(zolt\s*)?orvex$/i.test(one.trim()));

/** Who of a project's members can be addressed; Orvex leads unless the user wants somebody else. */
function scopeMembers(agents: readonly ProjectMember[], everybody: readonly ProjectMember[]) {
  const rows = mergeProjectAgents(agents, everybody)
    .filter(({ id, enabled, sendName }) => id && enabled !== false && sendName)
    .map(
      ({
        identityId,
        code,
        name,
        sendName,
        description,
        avatar,
      }): ComposerExpert & { canonicalName: string } => ({
        id: identityId,
        canonicalName: code || identityId,
        name,
        sendName,
        description,
        icon: avatar,
      }),
    );
  const members: ComposerExpert[] = uniqueBy(rows, 'canonicalName');
  const fixedExpert = members.find(isOrvex);
  const primaryExpertOptions = members.filter((one) => one === fixedExpert || !isOrvex(one));
  return {
    fixedExpert,
    primaryExpertOptions,
    experts: primaryExpertOptions.filter((one) => one !== fixedExpert),
  };
}

/** Whom the user has chosen beside the text. */
export interface ExpertChoice {
  /** Leads the message; Orvex does where nobody was chosen. */
  primaryExpertId?: string;
  selectedExperts?: ComposerExpert[];
}

interface ProjectScopeOptions {
  projectId: string;
  project: AsyncResourceState<WorkProject>;
  choice: ExpertChoice;
  isLocked: boolean;
  onChoice: (choice: ExpertChoice) => void;
}

/** Skills that were chosen beside the text go when the project no longer has them. */
function useOfferedSkills(skills: readonly Skill[], isKnown: boolean): void {
  useEffect(() => {
    if (!isKnown) return;
    const { selectedSkills } = appStore.getState().a2a;
    const { skills: offered, valid } = revalidateScopeSelection({ skills }, selectedSkills);
    if (!valid) appStore.dispatch(a2aActions.setSelectedSkills(offered));
  }, [skills, isKnown]);
}

/** What the composer of a project may use: its members and the user's skills. */
export function useProjectScope({
  projectId,
  project,
  choice,
  isLocked,
  onChoice,
}: ProjectScopeOptions): ProjectScope {
  const everybody = useAsyncResource(loadEverybody, []);
  const catalog = useSkillCatalog({ active: true });
  const { data, error: projectError, refresh } = project;

  const skills = useMemo(() => {
    const { createdSkills, officialSkills, communitySkills, internalSkills } = catalog.data;
    const all: Skill[] = [...createdSkills, ...officialSkills, ...communitySkills, ...internalSkills];
    return uniqueBy(
      all.filter(({ skillId, isEnabled }) => skillId && isEnabled !== false),
      'skillId',
    );
  }, [catalog.data]);
  // While the list loads anew it is empty for a moment.
  useOfferedSkills(skills, !catalog.loading && !catalog.error && skills.length > 0);
  const members = useMemo(
    () => scopeMembers(data?.agents ?? [], everybody.data ?? []),
    [data, everybody.data],
  );

  const loading = everybody.loading || (!data && !projectError);
  // Known members stay usable when the service can't be reached again.
  const isUnknown = !!projectError && !data;
  const hasNobody = !loading && !members.primaryExpertOptions.length;
  const error = isUnknown
    ? '项目成员加载失败，请重试'
    : hasNobody
      ? errorText(everybody.error, '项目暂无可用成员，请添加成员后重试')
      : '';
  const ready = !loading && !error;
  const retry = () => {
    void refresh();
    void everybody.refresh();
    void catalog.load();
  };
  useReturn(retry);

  const primaryExpert = findScopeExpert(members, choice.primaryExpertId);
  const options = scopeExpertOptions(members);
  const experts = options.filter((one) => one !== primaryExpert);
  const selectedExperts = revalidateScopeSelection({ experts }, [], choice.selectedExperts).experts;
  const select = (selected: ComposerExpert[]) => {
    if (ready && !isLocked) onChoice({ ...choice, selectedExperts: selected });
  };
  return {
    projectId,
    ready,
    loading,
    error,
    onRetry: retry,
    skills,
    skillLoading: catalog.loading,
    skillError: catalog.error,
    fixedExpert: members.fixedExpert,
    primaryExpert,
    primaryExpertOptions: options,
    primaryExpertDisabled: isLocked || loading,
    experts,
    selectedExperts,
    onSelectPrimaryExpert: (expert) => {
      const primaryExpertId = expertKey(expert);
      const others = selectedExperts.filter((one) => expertKey(one) !== primaryExpertId);
      if (ready && !isLocked) onChoice({ primaryExpertId, selectedExperts: others });
    },
    onSelectExpert: (expert) => {
      const member = experts.find(({ canonicalName }) => canonicalName === expert.canonicalName);
      if (member) select(toggled(selectedExperts, member, 'canonicalName'));
    },
    onRemoveExpert: (expert) =>
      select(selectedExperts.filter(({ canonicalName }) => canonicalName !== expert.canonicalName)),
  };
}
