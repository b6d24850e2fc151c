/*
 * Sums up a team inside an answer: one numbered row per agent with its tool calls and progress,
 * totals above them, and a button that opens the full overview in a sheet. The rows and the
 * sheet's view model are both derived from the same three props, so they describe the same moment.
 * The sheet receives its content as a descriptor and not as children.
 */
import { memo, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import { TeamAvatar } from './TeamAvatar';
import { teamCollaborationModel, type TeamRow, teamRows } from './teamCollaborationModel';
import { ToolIcon } from './ToolIcon';
import './TeamOverviewCard.css';

const ToolCount = ({ count }: { count: number }) => (
  <span className="team-card__tools">
    <ToolIcon />
    {count}
  </span>
);

/**
 * The percentage serves as the bar's width and as the printed number, so the two cannot drift
 * apart.
 */
const Row = ({ row, position }: { row: TeamRow; position: number }) => (
  <li className={`team-card__row is-${row.status}`}>
    <span className="team-card__position">{position}</span>
    <span className="team-card__name">{row.name}</span>
    <ToolCount count={row.toolCallsCount} />
    <span className="team-card__bar">
      <span style={{ width: `${row.progress}%` }} />
    </span>
    <span className="team-card__percent">{row.progress}%</span>
  </li>
);

interface TeamOverviewCardProps {
  allAgents?: UINode[];
  rootUiState?: UIState;
  taskState?: string;
}

interface TeamSheetProps extends TeamOverviewCardProps {
  visible: boolean;
  onClose: () => void;
}

/** The whole team. Its sheet keeps its content on the way out. */
function TeamSheet({ allAgents, rootUiState, taskState, visible, onClose }: TeamSheetProps) {
  const { t } = useTranslation();
  // Memoized so that the sheet gets the same descriptor until the team's data or the language
  // changes; a new one on each render would look like new content.
  const descriptor = useMemo(
    () => ({
      type: 'team-overview',
      title: t('a2a.team_overview.card.open_overview'),
      data: { viewModel: teamCollaborationModel(allAgents, rootUiState, taskState) },
    }),
    [t, allAgents, rootUiState, taskState],
  );
  return <NativeSheet visible={visible} descriptor={descriptor} onClose={onClose} />;
}

/**
 * Shared defaults keep their identity between renders. A literal in the parameter list would be a
 * new array each time and defeat the memo in TeamSheet.
 */
const NO_AGENTS: UINode[] = [];
const NO_STATE: UIState = {};

/** Who works on what, and how far everybody is. */
export const TeamOverviewCard = memo(function TeamOverviewCard({
  allAgents = NO_AGENTS,
  rootUiState = NO_STATE,
  taskState,
}: TeamOverviewCardProps) {
  const { t } = useTranslation();
  /** Undefined until the first tap. */
  const [isSheetOpen, setIsSheetOpen] = useState<boolean>();
  // These are the agents alone, without the coordinator. With two agents, one of them done, the
  // summary gets completed 1 and total 2, while the overview counts a team of 3.
  const rows = teamRows(allAgents, rootUiState, taskState);
  const completed = rows.filter(({ status }) => status === 'done').length;
  // Starting from 0 lets an empty team pass without an error.
  const toolCalls = rows.reduce((sum, { toolCallsCount }) => sum + toolCallsCount, 0);

  return (
    <section className="team-card">
      <header className="team-card__header">
        <TeamAvatar />
        <div className="team-card__coordinator">
          <b>Orvex</b>
          <span>{t('a2a.team_collaboration.orvex_role')}</span>
        </div>
        <button type="button" className="team-card__open" onClick={() => setIsSheetOpen(true)}>
          {t('a2a.team_overview.card.open_overview')}
        </button>
      </header>
      <p className="team-card__summary">
        {t('a2a.team_overview.card.tasks_completed', { completed, total: rows.length })}
        <ToolCount count={toolCalls} />
      </p>
      <ol className="team-card__rows">
        {rows.map((row, index) => (
          <Row key={row.id} row={row} position={index + 1} />
        ))}
      </ol>
      {isSheetOpen !== undefined && (
        <TeamSheet
          allAgents={allAgents}
          rootUiState={rootUiState}
          taskState={taskState}
          visible={isSheetOpen}
          onClose={() => setIsSheetOpen(false)}
        />
      )}
    </section>
  );
});
