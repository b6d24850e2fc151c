import { useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { memberAvatar } from '../data/records/memberRecords';
import type { WorkProject } from '../data/records/WorkRecords';
import { useWorkUserId } from '../data/scope/workScope';
import { MemberFaces } from '../frame/MemberFaces';
import { UnreadDot } from '../frame/UnreadDot';
import { completionViewedStore } from './completionViewedStore';
import './ProjectCard.css';
import { projectCompletionSummary } from './projectCompletionSummary';

const FACES = 4;

/** Everything is done, and the user hasn't looked since. */
function useIsUnseen(project: WorkProject): boolean {
  const userId = useWorkUserId() ?? '';
  const summary = projectCompletionSummary(project);
  const isSeen = useSyncExternalStore(
    completionViewedStore.subscribe,
    () => !summary || completionViewedStore.isCovered(summary, userId),
  );
  return !isSeen;
}

function Progress({ project }: { project: WorkProject }) {
  const { t } = useTranslation();
  const isUnseen = useIsUnseen(project);
  const {
    task_total_count: total = 0,
    task_completed_count: completed = 0,
    task_failed_count: failed = 0,
    task_review_count: review = 0,
  } = project;
  if (!total) return <p className="orvex-work-overview-card__state">{t('work.taskCount', { count: 0 })}</p>;
  const active = Math.max(0, total - completed - failed - review);
  const counts: [string, number, string][] = [
    ['is-failed', failed, t('work.failedCount', { count: failed })],
    ['is-pending', review, t('work.reviewCount', { count: review })],
    ['', active, t('work.activeCount', { count: active })],
  ];
  return (
    <>
      <p className="orvex-work-overview-card__state">
        <span>{t('work.completedRatio', { completed, total })}</span>
        {counts.map(
          ([kind, count, text]) =>
            count > 0 && (
              <span key={text} className={kind}>
                {text}
              </span>
            ),
        )}
        {isUnseen && <span className="is-new">{t('work.completedUnviewed')}</span>}
      </p>
      <span className="orvex-work-overview-card__bar" aria-hidden="true">
        <span style={{ width: `${(100 * completed) / total}%` }} />
      </span>
    </>
  );
}

export function ProjectCard({ project, onOpen }: { project: WorkProject; onOpen: () => void }) {
  const { t } = useTranslation();
  const name = project.name || t('work.unnamedProject');
  const members = project.agents ?? [];
  return (
    <button type="button" className="orvex-work-overview-card" onClick={onOpen}>
      <span className="orvex-work-overview-card__name">
        <strong>{name}</strong>
        <UnreadDot count={project.unread_count} hasUnread={project.has_unread} />
      </span>
      <Progress project={project} />
      <MemberFaces
        most={FACES}
        members={members.map((member) => ({
          id: member.id,
          name: member.display_name || member.name,
          avatar: memberAvatar(member),
        }))}
      />
    </button>
  );
}
