/*
 * Lays out the full picture of a team: four figures, a count of completed members and a list with
 * the coordinator first. Everything comes from one view model, either passed in ready or built
 * from the agents, the root state and the task state. Each member is reduced to a single
 * TeamProgress, and that value alone picks the chip's style, its label and the wording of the
 * result line.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { Icon } from '~/ui/icons/Icon';
import { TeamAvatar } from './TeamAvatar';
import {
  type TeamCollaborationViewModel,
  teamCollaborationModel,
  type TeamProgress,
} from './teamCollaborationModel';
import './TeamCollaborationOverview.css';
import { ToolIcon } from './ToolIcon';

interface MemberProps {
  /**
   * Left out for the coordinator, which makes TeamAvatar draw its own picture with the crown.
   */
  avatar?: string;
  name: string;
  role: string;
  task: string;
  /** What comes of it in the end. */
  deliverable: string;
  /**
   * Becomes part of both a class name and a translation key, so a new value needs a style and a
   * status text as well.
   */
  progress: TeamProgress;
}

/**
 * The deliverable is named only once the member is done. Before that the same line says that work
 * goes on, or that it was stopped.
 */
function Member({ avatar, name, role, task, deliverable, progress }: MemberProps) {
  const { t } = useTranslation();
  return (
    <li className="tc-overview__member">
      <TeamAvatar src={avatar} />
      <div className="tc-overview__about">
        <div className="tc-overview__who">
          <b>{name}</b>
          <span>{role}</span>
          <i className={`tc-overview__chip is-${progress}`}>
            {t(`a2a.team_collaboration.status_${progress}`)}
          </i>
        </div>
        <p className="tc-overview__task">{task}</p>
        <p className="tc-overview__deliverable">
          {t('a2a.team_collaboration.deliverable_label')}
          {progress === 'done' && deliverable}
          {progress === 'stopped' && t('a2a.team_collaboration.status_stopped')}
          {(progress === 'active' || progress === 'pending') && t('a2a.team_collaboration.working_on_it')}
        </p>
      </div>
    </li>
  );
}

const Figure = ({ value, icon, label }: { value: number; icon: ReactNode; label: string }) => (
  <div className="tc-overview__figure">
    <b>{value}</b>
    <span>
      {icon}
      {label}
    </span>
  </div>
);

interface TeamCollaborationOverviewProps {
  /** Built from the others when it isn't given. */
  viewModel?: TeamCollaborationViewModel;
  allAgents?: UINode[];
  rootUiState?: UIState;
  taskState?: string;
}

/** The whole team: how many there are, what they used, and what each of them does. */
export function TeamCollaborationOverview({
  allAgents,
  rootUiState,
  taskState,
  viewModel = teamCollaborationModel(allAgents, rootUiState, taskState),
}: TeamCollaborationOverviewProps) {
  // The default for viewModel reads the three props before it, so it has to stay behind them in
  // the parameter list. It is worked out again on each render without a viewModel, and skipped
  // when one is passed.
  const { t } = useTranslation();
  // The team size includes the coordinator: two agents give 3, and so do the completed members
  // once the whole task is over.
  const { stats, agentDetails, orvexDone, isStopped } = viewModel;
  const progressOf = (isDone: boolean, isActive: boolean): TeamProgress => {
    // Done is asked first, so a member who finished before the team was stopped keeps that status.
    // With isStopped set, an unfinished active member gives "stopped", not "active".
    if (isDone) return 'done';
    if (isStopped) return 'stopped';
    return isActive ? 'active' : 'pending';
  };
  // The coordinator is passed as active at all times and so never shows as pending. An agent with
  // an empty deliverables text gets the default wording.
  return (
    <div className="tc-overview">
      <h3 className="tc-overview__title">
        <Icon name="people" />
        {t('a2a.team_collaboration.title')}
      </h3>
      <p className="tc-overview__description">{t('a2a.team_collaboration.description')}</p>
      <div className="tc-overview__figures">
        <Figure
          value={stats.teamSize}
          icon={<Icon name="people" size={14} className="team-icon" />}
          label={t('a2a.team_collaboration.team_size')}
        />
        <Figure
          value={stats.skillsUsed}
          icon={<Icon name="skill" size={14} className="team-icon" />}
          label={t('a2a.team_collaboration.active_skills')}
        />
        <Figure value={stats.toolsUsed} icon={<ToolIcon />} label={t('a2a.team_collaboration.tools_used')} />
        <Figure
          value={stats.deliverables}
          icon={<Icon name="file" size={14} className="team-icon" />}
          label={t('a2a.team_collaboration.deliverables')}
        />
      </div>
      <h4 className="tc-overview__team">
        {t('a2a.team_collaboration.execution_team')}
        <span>
          {stats.completedCount} / {stats.teamSize} {t('a2a.team_collaboration.completed')}
        </span>
      </h4>
      <ul className="tc-overview__members">
        <Member
          name="Orvex"
          role={t('a2a.team_collaboration.orvex_role')}
          task={t('a2a.team_collaboration.orvex_task')}
          deliverable={t('a2a.team_collaboration.orvex_deliverable')}
          progress={progressOf(orvexDone, true)}
        />
        {agentDetails.map(({ id, beeAvatar, beeName, role, name, deliverables, isDone, isActive }) => (
          <Member
            key={id}
            avatar={beeAvatar}
            name={beeName}
            role={role}
            task={name}
            deliverable={deliverables || t('a2a.team_collaboration.default_deliverable')}
            progress={progressOf(isDone, isActive)}
          />
        ))}
      </ul>
    </div>
  );
}
