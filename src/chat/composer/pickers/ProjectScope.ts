import type { Expert } from '~/chat/experts/expertRecords';
import type { Skill } from '~/chat/skills/skillRecords';

/** An expert as the service lists it, or as the member of a project. */
export type ComposerExpert = Partial<Expert> & {
  agent_id?: string | number;
  /** Names the expert in an expert tag. */
  sendName?: string;
  avatar?: string;
};

/** What a team project's composer may use, and what it does with a choice. */
export interface ProjectScope {
  projectId: string;
  /** Loaded without an error: nothing is chosen before. */
  ready: boolean;
  loading?: boolean;
  error?: unknown;
  onRetry?: () => void;
  skills?: readonly Skill[];
  skillLoading?: boolean;
  skillError?: unknown;
  experts?: readonly ComposerExpert[];
  selectedExperts?: readonly ComposerExpert[];
  /** The project's own assistant. */
  fixedExpert?: ComposerExpert | null;
  /** Leads the next message. */
  primaryExpert?: ComposerExpert | null;
  primaryExpertOptions?: readonly ComposerExpert[];
  primaryExpertDisabled?: boolean;
  onSelectPrimaryExpert?: (expert: ComposerExpert) => void;
  /** Adds the expert to the task, or removes it. */
  onSelectExpert?: (expert: ComposerExpert) => void;
  onRemoveExpert?: (expert: ComposerExpert) => void;
  /** Writes the skill into the text; false refuses it. */
  onInsertSkill?: (skill: Skill) => boolean;
}

/** Tells experts apart; project members lack some of the ids. */
export const expertKey = ({ id, agent_id: agentId, canonicalName }: ComposerExpert): string =>
  String(id || agentId || canonicalName || '');
