import { QUESTION_MAX_LEN } from '~/app/base/conversation/chatConstants';
import { expertDisplayName } from '~/app/base/conversation/expertNames';
import { type ComposerExpert, expertKey, type ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import type { ChatDoc } from '~/chat/engine/conversation/ChatAttachment';
import { formatSkillPrefix, getSendSkills } from '~/chat/session/sessionModes';
import { stockTagsText } from '~/chat/tags/codec/stockTags';
import { translate } from '~/i18n/translate';
import {
  type InlineTags,
  resolveInlineTags,
  revalidateScopeSelection,
} from '../../data/composer/composerScope';
import { type SentFile, toMessageFiles } from '../../data/composer/toMessageFiles';
import { checkMessageFileCount } from '../../data/scope/workInputRules';
import type { WorkComposerDraft } from './ComposerDraft';

const isUnready = (entry: object) =>
  ('loading' in entry && entry.loading === true) || ('error' in entry && entry.error === true);

function readyFiles(chatDoc: ChatDoc): SentFile[] {
  const unready = '文件尚未准备好，请稍后重试';
  if (chatDoc.loading || chatDoc.isUpDataing || chatDoc.error) throw new Error(unready);
  const files = toMessageFiles(chatDoc);
  if (files.length && (!chatDoc.fulfilled || chatDoc.files?.some(isUnready))) throw new Error(unready);
  const fault = checkMessageFileCount(files);
  if (fault) throw new Error(fault);
  return files;
}

/** What keeps a text with tags from being sent. */
function faultOf(tags: InlineTags, scope: ProjectScope, hasFiles: boolean): string | undefined {
  if (tags.hasExperts && hasFiles) return '附件与正文专家不能同时使用，请移除其中一项后重试';
  if (tags.hasSkills && (scope.skillLoading || scope.skillError)) return translate('work.skillsNotReady');
  if (tags.hasExperts && !scope.ready) return String(scope.error || '项目成员加载中，请稍后重试');
  if (tags.ambiguousExperts.length) return '正文专家名称存在歧义，请修改后重试';
  if (tags.unavailableExperts.length) return '正文专家不可用，请移除或重新选择';
  if (tags.ambiguous.length) return '正文技能名称存在歧义，请修改后重试';
  if (tags.unavailable.length) return '正文技能不可用，请移除或重新选择';
  return undefined;
}

const mention = ({ sendName }: ComposerExpert) => `{@${sendName}}`;

/** Whoever leads the message must be known. */
function leaderOf({ ready, error, primaryExpert }: ProjectScope): ComposerExpert {
  if (ready && primaryExpert) return primaryExpert;
  throw new Error(String(error || '项目配置加载中，请稍后重试'));
}

/** Skills, securities and experts stand among the words. */
function inlineMessage(text: string, scope: ProjectScope, hasFiles: boolean): string {
  const tags = resolveInlineTags(text, scope);
  const fault = faultOf(tags, scope, hasFiles);
  if (fault) throw new Error(fault);
  const leader = leaderOf(scope);
  const isNamed = tags.experts.some((expert) => expertKey(expert) === expertKey(leader));
  return (isNamed ? '' : mention(leader)) + text;
}

/** They were chosen beside the text and go before it. */
function headedMessage(draft: WorkComposerDraft, scope: ProjectScope | null): string {
  const { text, selectedSkills = [], selectedSecurities, selectedExperts } = draft;
  const rest = stockTagsText(selectedSecurities) + text;
  if (!scope) {
    const { activeSubAgent, qaContextInfo, editingSkill } = draft;
    const partner = qaContextInfo?.name || expertDisplayName({ ...qaContextInfo, activeSubAgent });
    const skills = getSendSkills({ selectedSkills, editingSkill });
    return (activeSubAgent ? mention({ sendName: partner }) : '') + formatSkillPrefix(skills) + rest;
  }
  if (selectedSkills.length && (scope.skillLoading || scope.skillError))
    throw new Error(translate('work.skillsNotReady'));
  const leader = leaderOf(scope);
  const { skills, experts, valid } = revalidateScopeSelection(scope, selectedSkills, selectedExperts);
  if (!valid) throw new Error('项目技能或专家配置已变化，请重新选择');
  const others = experts.filter((expert) => expertKey(expert) !== expertKey(leader));
  return [leader, ...others].map(mention).join('') + formatSkillPrefix(skills) + rest;
}

/** The message as it travels: who leads it is named at its head. Fails with words for the user. */
export function prepareMessage(
  draft: WorkComposerDraft & { chatDoc: ChatDoc },
  scope: ProjectScope | null,
  hasInlineTags: boolean,
): { messageText: string; files: SentFile[] } {
  const { text, chatDoc } = draft;
  if (text.length >= QUESTION_MAX_LEN) throw new Error(`正文过长，请删减至${QUESTION_MAX_LEN}字以内`);
  const files = readyFiles(chatDoc);
  const messageText =
    scope && hasInlineTags ? inlineMessage(text, scope, files.length > 0) : headedMessage(draft, scope);
  return { messageText, files };
}
