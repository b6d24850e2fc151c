import type { ResourceRepo } from '~/chat/engine/item/answerContexts';
import type { QuestionFacts } from '~/chat/engine/conversation/QuestionFacts';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { sourceListsOf } from './sourceListsOf';

/** A file of an answer, chosen for viewing. */
export interface ActiveFile {
  name: string;
  url: string;
  /** As the agent wrote it. */
  originalUrl?: string;
  path?: string;
  itemContextId?: string;
}

const QUESTION_FIELDS = [
  'resourceRepoId',
  'itemContextId',
  'contextId',
  'taskId',
  'questionIndexID',
  'chatMode',
] as const;

type PreviewQuestion = Partial<QuestionFacts> & { contextId?: string };

/** What the sheet of a file gets. Plain values only: the host may show it, and receives it as JSON. */
export interface FilePreviewPayload {
  activeFile: ActiveFile;
  _questionInfo: PreviewQuestion;
  _state: UIState;
  shareAllowed: boolean;
  shareContext: ResourceRepo;
}

export const buildFilePreviewPayload = (
  activeFile: ActiveFile,
  questionInfo: PreviewQuestion = {},
  state: UIState = {},
  shareAllowed = true,
  shareContext: ResourceRepo = {},
): FilePreviewPayload => ({
  activeFile,
  _questionInfo: Object.fromEntries(
    QUESTION_FIELDS.filter((name) => name in questionInfo).map((name) => [name, questionInfo[name]]),
  ),
  _state: sourceListsOf(state),
  shareAllowed,
  shareContext: {
    ...shareContext,
    resourceRepoId: questionInfo.resourceRepoId || shareContext.resourceRepoId || '',
    originalUrl: activeFile.originalUrl || activeFile.path || activeFile.url,
  },
});
