import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';
import { workStatusText } from '../data/records/workStatus';
import { uniqueBy } from '../data/records/workPages';
import type { ProjectActivity, ProjectMember, TimedPage } from '../data/records/WorkRecords';
import type { AsyncResourceState } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { useWorkNavigation } from '../data/scope/useWorkNavigation';
import { chatPath, projectScopeKey, readScope, useWorkScope } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { MemberFace } from '../frame/MemberFace';
import { MoreButton } from '../frame/MoreButton';
import { useFaces } from '../frame/useFaces';
import { WorkStateGate } from '../frame/WorkStateGate';
import './ProjectActivityLog.css';
import { shortTime } from './shortTime';
import '../frame/workScreens.css';

type Translate = (key: string, values?: Record<string, string | number>) => string;

const KEYS: Partial<Record<string, string>> = {
  failed: 'failed',
  running: 'running',
  pending_assignment: 'pendingAssignment',
  queued: 'queued',
  awaiting_input: 'awaitingInput',
  pending_review: 'pendingReview',
  cancelled: 'cancelled',
};

/** What has happened, in one sentence. */
function activityText(activity: ProjectActivity, t: Translate): string {
  const { to_status: status = '', group_chat_name, task_title, deliverables = [] } = activity;
  const chat = t('work.activityInChat', { name: group_chat_name || t('work.unnamedChat') });
  const task = t('work.activityTask', { title: task_title?.trim() || t('work.unnamedTaskNumber') });
  if (status === 'completed') {
    const count = deliverables.length;
    const brought = count ? t('work.activity.delivered', { count }) : t('work.activity.noDeliverables');
    return t('work.activity.completed', { chat, task, deliverables: brought });
  }
  const key = KEYS[status];
  if (key) return t(`work.activity.${key}`, { chat, task });
  return t('work.activity.updated', {
    chat,
    task,
    status: status ? workStatusText(status) : t('work.statusUpdated'),
  });
}

interface FurtherPages {
  extra: ProjectActivity[];
  cursor: string | null;
  hasMore: boolean;
}

const behind = (page: TimedPage<ProjectActivity>, extra: ProjectActivity[] = []): FurtherPages => ({
  extra,
  cursor: page.next_before ?? null,
  hasMore: page.has_more === true,
});

/** Pages beyond the first: they are still there when the user comes back, until the first one is another. */
function useFurtherPages(projectId: string, first: TimedPage<ProjectActivity> | null) {
  const scope = useWorkScope();
  const key = projectScopeKey(projectId, 'activityPages');
  const latest = useLatest();
  const [pages, setPages] = useState<FurtherPages>(
    () => readScope<FurtherPages>(scope, key) ?? { extra: [], cursor: null, hasMore: false },
  );
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState('');
  const lastFirst = useRef<TimedPage<ProjectActivity>>(undefined);
  useEffect(() => {
    if (!first || lastFirst.current === first) return;
    const isReturn = !lastFirst.current;
    lastFirst.current = first;
    latest('more');
    setLoading(false);
    setPages((before) => (isReturn && before.extra.length ? before : behind(first)));
  }, [first, latest]);
  useEffect(() => void scope.set(key, pages), [scope, key, pages]);

  const loadMore = async () => {
    const isLatest = latest('more');
    setLoading(true);
    setError('');
    try {
      const page = await workApi.activities(projectId, pages.cursor ?? undefined);
      if (isLatest()) setPages(behind(page, uniqueBy([...pages.extra, ...(page.items ?? [])], 'id')));
    } catch (failure) {
      if (isLatest()) setError(errorText(failure));
    }
    if (isLatest()) setLoading(false);
  };
  return { ...pages, loading, error, loadMore };
}

interface ProjectActivityLogProps {
  projectId: string;
  /** The first page. */
  state: AsyncResourceState<TimedPage<ProjectActivity>>;
  members: readonly ProjectMember[] | null;
}

export function ProjectActivityLog({ projectId, state, members }: ProjectActivityLogProps) {
  const { t } = useTranslation();
  const { open } = useWorkNavigation();
  const faces = useFaces(members);
  const further = useFurtherPages(projectId, state.data);
  const entries = uniqueBy([...(state.data?.items ?? []), ...further.extra], 'id');
  const openChat = ({ group_chat_id: chatId = '', message_id: messageId }: ProjectActivity) => {
    const query = messageId ? `?messageId=${encodeURIComponent(messageId)}` : '';
    open(chatPath(projectId, chatId) + query);
  };
  return (
    <WorkStateGate state={state}>
      <section aria-label={t('work.projectLog')}>
        {entries.map((entry) => {
          const name = entry.agent_display_name?.trim() ?? '';
          const line = (
            <>
              <MemberFace className="orvex-work-log__face" face={faces.get(name)} name={name} />
              <span className="orvex-work-log__text">
                <span className="orvex-work-log__head">
                  <strong>{name || t('work.projectActivity')}</strong>
                  <time>{shortTime(entry.created_at)}</time>
                </span>
                <span>{activityText(entry, t)}</span>
              </span>
              {entry.group_chat_id && <Icon name="next" size={16} className="orvex-work-log__more" />}
            </>
          );
          return entry.group_chat_id ? (
            <button
              type="button"
              key={entry.id}
              className="orvex-work-log__entry"
              title={t('work.viewChatDetails')}
              onClick={() => openChat(entry)}
            >
              {line}
            </button>
          ) : (
            <div key={entry.id} className="orvex-work-log__entry">
              {line}
            </div>
          );
        })}
        {further.hasMore && (
          <MoreButton
            label={t('work.loadMore')}
            isLoading={further.loading}
            onClick={() => void further.loadMore()}
          />
        )}
        {further.error && (
          <p className="orvex-work-tip" role="alert">
            {further.error}
          </p>
        )}
      </section>
      {!entries.length && <StatusPanel title={t('work.noActivity')} />}
    </WorkStateGate>
  );
}
