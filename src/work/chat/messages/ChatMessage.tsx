import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { isRecord } from '~/app/base/records/read';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import { Icon } from '~/ui/icons/Icon';
import { useToday } from '~/ui/useToday';
import { firstFilledText } from '../../data/records/memberRecords';
import { isInputRequestMessage, messageContent, messageDisplayText } from '../../data/records/messageRecords';
import { safeHttpUrl } from '../../data/records/safeHttpUrl';
import type { GroupChatMessage } from '../../data/records/WorkRecords';
import { SaveFileButton } from '../../files/SaveFileButton';
import { MemberFace } from '../../frame/MemberFace';
import './ChatMessage.css';
import { messageFiles } from './messageFiles';
import { relativeMessageTime } from './relativeMessageTime';
import { TaggedText } from './TaggedText';
import { TaskPlanCard } from './TaskPlanCard';

export interface SeenFile {
  name: string;
  url: string;
}

/** An expert's own conversation behind a message. */
export interface AgentPlace {
  agentId: string;
  contextId: string;
  name: string;
}

interface ChatMessageProps {
  message: GroupChatMessage;
  projectId: string;
  isLocated?: boolean;
  /** The chat stands in its project: its files can be kept. */
  isDetailed?: boolean;
  /** Experts stand with their faces over what they say, else everybody with the name alone. */
  hasHead?: boolean;
  /** The project's members as the user knows them, by the names that messages have for them. */
  memberNames: ReadonlyMap<string, string>;
  /** The sender's, for `MemberFace`. */
  face?: string;
  /** These are the same with every drawing: a long chat only draws what has changed. */
  onPreview: (file: SeenFile) => void;
  onOpenAgent: (place: AgentPlace) => void;
  /** What can be done about it. */
  children?: ReactNode;
}

const PLANS = ['plan_card', 'task_card'];

function agentPlaceOf({ sender = {}, context_id }: GroupChatMessage, name: string): AgentPlace | undefined {
  const contextId = firstFilledText(context_id, sender.contextId);
  const agentId = firstFilledText(sender.id, sender.agentId, sender.agent_id);
  return contextId && agentId ? { contextId, agentId, name } : undefined;
}

/** Instead of words, where there is nothing else to see either. */
function standInOf({ kind = 'text' }: GroupChatMessage, card: Record<string, unknown> | undefined): string {
  return PLANS.includes(kind) && card ? '' : firstFilledText(card?.name) || `[${kind}]`;
}

export const ChatMessage = memo(function ChatMessage({
  message,
  projectId,
  isLocated = false,
  isDetailed = false,
  hasHead = false,
  memberNames,
  face,
  onPreview,
  onOpenAgent,
  children,
}: ChatMessageProps) {
  const { t } = useTranslation();
  useToday();
  const { id, kind = 'text', sender = {}, created_at } = message;
  const isOwn = sender.type === 'user';
  const isExpert = !isOwn && sender.type !== 'system';
  const name = sender.name?.trim() || (isExpert ? t('work.expert') : t('work.system'));
  const content = messageContent(message);
  const card = [content.card, message.contentJson?.card].find(isRecord);
  const files = messageFiles(message);
  // The questions of a request stand in the card below it.
  const hasWords = typeof message.content === 'string' || !!content.text;
  const isCardOnly = isInputRequestMessage(message) && !!children && !hasWords;
  const text = isCardOnly ? '' : messageDisplayText(message);
  const standIn = text || children || files.length ? '' : standInOf(message, card);
  const place = isExpert ? agentPlaceOf(message, name) : undefined;
  const classes = ['orvex-work-message', isOwn && 'is-self', isLocated && 'is-location-target'];
  return (
    <article
      id={`orvex-work-msg-${id}`}
      data-work-message-id={id}
      className={classes.filter(Boolean).join(' ')}
    >
      {!hasHead && (!isOwn || sender.name) && <small className="orvex-work-message__label">{name}</small>}
      {hasHead && isExpert && (
        <header className="orvex-work-message__head">
          <MemberFace className="orvex-work-message__face" face={face} name={name} />
          {place ? (
            <button
              type="button"
              aria-label={t('work.viewAgentChat', { name })}
              onClick={() => onOpenAgent(place)}
            >
              {name}
              <Icon name="next" size={14} />
            </button>
          ) : (
            <strong>{name}</strong>
          )}
          {isDetailed && <time>{relativeMessageTime(created_at)}</time>}
        </header>
      )}
      {standIn && <div className="orvex-work-message__text">{standIn}</div>}
      {text && kind !== 'project_card' && (
        <div className="orvex-work-message__text">
          {isExpert ? (
            <EnhancedText text={text} itemContextId={projectId} isDone allowTextSelection hasLineEnds />
          ) : (
            <TaggedText text={text} memberNames={memberNames} />
          )}
        </div>
      )}
      {PLANS.includes(kind) && card && <TaskPlanCard card={card} />}
      {files.map((file) => {
        const url = safeHttpUrl(file.url);
        const fileName = file.name || t('work.unnamedFile');
        const storagePath = file.storage_path ?? file.storagePath ?? '';
        // Experts link their files in the text, too, where one sees and downloads them.
        const isLinked = isExpert && text.includes(`[${fileName}]`);
        if (isLinked && !isDetailed) return null;
        return (
          <div key={file.url || file.file_id || fileName} className="orvex-work-message-file-row">
            {!isLinked && (
              <button
                type="button"
                className="orvex-work-message-file"
                disabled={!url}
                onClick={() => onPreview({ name: fileName, url })}
              >
                <Icon name="file" size={18} />
                {fileName}
              </button>
            )}
            {isExpert && isDetailed && (
              <SaveFileButton
                projectId={projectId}
                storagePath={storagePath}
                name={fileName}
                isWorded={isLinked}
              />
            )}
          </div>
        );
      })}
      {children}
    </article>
  );
});
