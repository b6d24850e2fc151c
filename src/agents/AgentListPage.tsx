/*
 * Loads agents and anchors as two separate lists and shows each in its own card, with its own
 * waiting, failure and empty state. Both draw their rows with `AgentRows`, and a tap on a row
 * passes its agent to `openInChat`. While the page is mounted it also shares the host's title bar:
 * it switches the add icon there and puts a function on `window` through which the host reports a
 * tap. That tap leads to the personal center.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { setShowAddIcon } from '~/app/host/hostBridge';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { dateOf } from '~/app/base/text/timeText';
import { virtualAgentEndpoint } from '~/app/base/settings';
import { Card } from '~/ui/cards/Card';
import { ListRow } from '~/ui/controls/ListRow';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { Icon } from '~/ui/icons/Icon';
import { LoadState } from '~/ui/load/LoadState';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { useLoad } from '~/ui/load/useLoad';
import { AgentIcon } from './AgentIcon';
import './AgentListPage.css';
import { useOpenVirtualAgent } from './useOpenVirtualAgent';
import { AGENT_TYPES, listVirtualAgents, type VirtualAgent } from './virtualAgentApi';

declare global {
  interface Window {
    /** Called by the host when the add icon of its title bar is tapped. */
    clickAddAnchorIcon?: () => void;
  }
}

const TITLE = 'ZoltAI';

/** The host's title bar has an add icon as long as it is this page's bar. */
function useAddIcon(onTap: () => void): void {
  // Just `showRouteAppHeader` is taken from here; it tells whether the app draws a header itself,
  // in which case the host's icon is switched off.
  const { showRouteAppHeader } = useRouteAppHeader({ title: TITLE, enabled: false });
  // `tap` runs the `onTap` of the latest render without being a dependency. The caller passes a
  // new function on each render, which would otherwise switch the icon off and on every time.
  const tap = useEffectEvent(onTap);
  useEffect(() => {
    setShowAddIcon(showRouteAppHeader ? '0' : '1');
    window.clickAddAnchorIcon = () => tap();
    // Runs on leaving and before each change of the header. The function is replaced by an empty
    // one instead of being deleted, so that a late tap from the host still finds something to call
    // and does nothing.
    return () => {
      setShowAddIcon('0');
      window.clickAddAnchorIcon = () => undefined;
    };
  }, [showRouteAppHeader]);
}

/**
 * A time that can't be read gives '', so the row shows no clock instead of the words for an
 * invalid date.
 */
const clockOf = (time: string) => {
  const date = dateOf(time);
  return date.isValid() ? date.format('HH:mm') : '';
};

interface AgentRowsProps {
  agents: readonly VirtualAgent[];
  className?: string;
  onOpen: (agent: VirtualAgent) => void;
}

/**
 * The key of a row is the first of `agentId`, `id` and position that isn't empty or 0. The
 * position is a last resort: rows keyed by it are matched by place when the list changes.
 */
const AgentRows = ({ agents, className = '', onOpen }: AgentRowsProps) => (
  <ul className={`orvex-agent-list ${className}`.trim()}>
    {agents.map((agent, position) => (
      <li key={agent.agentId || agent.id || position}>
        <ListRow
          picture={<AgentIcon businessCode={agent.businessCode} />}
          title={agent.name || '--'}
          description={agent.question}
          value={clockOf(agent.updateDate)}
          onClick={() => onOpen(agent)}
        />
      </li>
    ))}
  </ul>
);

/** The user's agents, and below them the subjects that agents follow. A tap brings the conversation into the chat. */
export function AgentListPage() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const open = useOpenVirtualAgent();
  // Changes the class of the list and the footer, not the number of rows: all agents are rendered
  // either way, and the folding is left to the styles.
  const [isUnfolded, setIsUnfolded] = useState(false);
  // The key tells this load apart from that of the anchors, and both are given a `signal` of their
  // own. A failure in one therefore leaves the other card as it is.
  const agents = useLoad('virtual agents', (signal) =>
    listVirtualAgents({ type: AGENT_TYPES.agent }, signal),
  );
  const anchors = useLoad('virtual anchors', (signal) =>
    listVirtualAgents({ type: AGENT_TYPES.anchor }, signal),
  );
  useAddIcon(() => void navigate('/personalCenter'));

  // A row without an `agentId` can still be tapped, but nothing happens. Agents and anchors alike
  // are opened at the shared endpoint from the settings.
  const openInChat = (agent: VirtualAgent) => {
    if (agent.agentId) void open(agent, virtualAgentEndpoint);
  };
  // Rows depend on the data and not on the status of a load, and `empty` gets its text just when
  // there are no rows. The footer needs at least two agents: with one, 1 > 1 is false, and before
  // the data arrives `Number(undefined)` is NaN, which fails the comparison too.
  return (
    <HeaderPage title={TITLE} onBack={stepBack} nativeMode="title">
      <PullToRefresh of={{ status: agents.status, refresh: agents.retry }}>
        <div className="orvex-agent-list-page">
          <button type="button" className="orvex-agent-search" onClick={agents.retry}>
            <Icon name="search" size={18} />
            {t('assetsSecuritySearchTitle')}
          </button>
          <Card className="orvex-agent-section">
            {!!agents.data?.length && (
              <AgentRows
                agents={agents.data}
                className={isUnfolded ? 'orvex-agent-list-collapse' : 'is-folded'}
                onOpen={openInChat}
              />
            )}
            <LoadState
              of={agents}
              failed={t('Agent_GetAgentListFail')}
              empty={!agents.data?.length && t('noAgents')}
            />
            {Number(agents.data?.length) > 1 && (
              <button
                type="button"
                className="orvex-agent-section-footer"
                aria-expanded={isUnfolded}
                onClick={() => setIsUnfolded(!isUnfolded)}
              >
                {isUnfolded ? t('foldDefaultAgent', { count: agents.data?.length }) : t('unfoldDefaultAgent')}
                <Icon
                  name="down"
                  size={16}
                  className={isUnfolded ? 'orvex-agent-section-footer-icon-up' : undefined}
                />
              </button>
            )}
          </Card>
          <Card className="orvex-agent-section">
            {!!anchors.data?.length && <AgentRows agents={anchors.data} onOpen={openInChat} />}
            <LoadState
              of={anchors}
              failed={t('Agent_GetAgentListFail')}
              empty={!anchors.data?.length && t('noChats')}
            />
          </Card>
        </div>
      </PullToRefresh>
    </HeaderPage>
  );
}
