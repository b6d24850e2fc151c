/*
 * Presents one kind of agents, with its texts, business code and params all derived from the agent
 * config in the store. The business code selects the sessions to load, and the params shape the
 * form of `AddAnchorModal`. Confirmed values go through `add` to the service; the agent in its
 * answer joins the session list, whose names in turn are what the modal checks new entries
 * against. Opening a session first prepares the agent and then moves on to the chat.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useLocation, useNavigate } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { ServiceError } from '~/app/net/callService';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { selectAgentConfigInfo } from '~/chat/engine/store/a2aSelectors';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Button } from '~/ui/controls/Button';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { OutsidePicture } from '~/ui/pictures/OutsidePicture';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { AddAnchorModal } from './AddAnchorModal';
import { AgentIcon } from './AgentIcon';
import './AgentPage.css';
import { agentPageTexts, localized } from './agentPageTexts';
import { AgentSessionList } from './AgentSessionList';
import { useAgentSessions } from './useAgentSessions';
import { useOpenVirtualAgent } from './useOpenVirtualAgent';
import { addVirtualAgent, type VirtualAgent } from './virtualAgentApi';

/**
 * Codes of refusals that get words of their own in `refusalText`. They are compared after
 * `Number()`, so '90020008' as text matches as well.
 */
const MISSING_FIELD = 90020008;
const KNOWN_NAME = 90020006;

/**
 * A kind that isn't listed, such as 502, is added without an event.
 */
const confirmEvents: Partial<Record<string, string>> = {
  501: 'agent.add-anchor.confirm.index-enhance',
  503: 'agent.add-anchor.confirm.invest-assistant',
};

/** The home of one kind of agents: what it does, and the subjects that it follows for the user. */
export function AgentPage() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const isEnglish = useAppLanguage() === 'en-US';
  const texts = agentPageTexts(useSelector(selectAgentConfigInfo), isEnglish);
  const { businessCode, params } = texts;
  const sessions = useAgentSessions(businessCode);
  const open = useOpenVirtualAgent();
  // The path matters for the first render alone: on '/addAnchor' the page begins with the modal
  // open. Closing it changes this state and leaves the path as it is.
  const [isAdding, setIsAdding] = useState(useLocation().pathname === '/addAnchor');
  const adding = useBusyAction(() => setIsAdding(false));

  // The chat is shown after `open` has finished and succeeded. If it gives a falsy result, the
  // reader stays on this page.
  const openInChat = async (agent: VirtualAgent) => {
    if (!(await open(agent, agent.config?.url))) return;
    openChatWithHandoff({ path: '/zoltGPT', navigate: (path) => void navigate(path) });
  };

  const refusalText = (error: unknown): string => {
    // For a failure that is no `ServiceError`, the empty object leaves `code` undefined.
    // `Number(undefined)` is NaN and equals neither code, so the default text at the end is
    // reached.
    const { code, reply } = error instanceof ServiceError ? error : {};
    if (Number(code) === KNOWN_NAME) return t('AddAnchorModal_DuplicateName');
    if (Number(code) === MISSING_FIELD) {
      // Names the missing field by the description of the param with `nameFlag`, if that is an
      // object with texts by language. A plain string, a blank text or no such param gives the
      // general request to enter something.
      const named = params.find(({ nameFlag }) => nameFlag)?.description;
      const field = typeof named === 'object' ? localized(named, isEnglish)?.trim() : '';
      return t('AddAnchorModal_PleaseEnterField', { field: field || t('pleaseEnterContent') });
    }
    return String((reply as { msg?: unknown } | undefined)?.msg || t('Agent_AddFailDefault'));
  };
  const add = (values: Record<string, string>) => {
    // Takes the first of these keys that is present, else the first value of all: `{ code: 'x',
    // name: 'y' }` gives 'y', `{ code: 'x' }` gives 'x'. An empty string counts as present and
    // ends the search.
    const name = values.index_input ?? values.user_input ?? values.name ?? Object.values(values)[0] ?? '';
    const event = confirmEvents[String(businessCode)];
    // Sent before the check for an empty name, so the event records the confirmation, not a
    // successful adding.
    if (event) trackEvent(event, { AnchorName: name });
    if (!name.trim()) return;
    // Goes by the params and not by the values, so an entry that belongs to no param is left out.
    // A param without an entry falls back to its default, and an absent flag is sent as false.
    const entered = params.map(({ key, value, keyFlag, nameFlag }) => ({
      key,
      value: String(values[key] ?? value ?? '').trim(),
      keyFlag: !!keyFlag,
      nameFlag: !!nameFlag,
    }));
    void adding.run('add', () => addVirtualAgent({ businessCode, params: entered }), {
      tell: () => void showToast(t('Agent_AddSuccess'), { icon: 'success' }),
      onSuccess: (agent) => {
        // The list takes the agent from the answer itself, so no new load is started here.
        sessions.add(agent);
        setIsAdding(false);
      },
      onError: (error) => void showToast(refusalText(error), { icon: 'fail' }),
    });
  };

  // The list and the empty state exclude each other through the length of `sessions.list`.
  // `LoadState` is rendered beside the list, so the state of the load has a place even while
  // sessions are shown.
  return (
    <HeaderPage title={texts.pageTitle} onBack={stepBack} nativeMode="title" className="orvex-agent-page">
      <section className="orvex-agent-hero">
        {texts.heroImage ? (
          <OutsidePicture className="orvex-agent-hero__picture" src={texts.heroImage} alt="" />
        ) : (
          <AgentIcon businessCode={businessCode} size={64} />
        )}
        <h2>{texts.heroTitle}</h2>
        <p>{texts.heroDescription}</p>
      </section>
      <section className="orvex-agent-intro">
        <h3>{texts.introTitle}</h3>
        <p>{texts.introText}</p>
      </section>
      {sessions.list.length > 0 && (
        <AgentSessionList
          sessions={sessions.list}
          preview={texts.cardPreview}
          onOpen={(agent) => void openInChat(agent)}
          onDeleted={sessions.remove}
        />
      )}
      <LoadState
        of={sessions.load}
        failed={t('Agent_GetAgentListFail')}
        empty={
          !sessions.list.length && (
            <div className="orvex-agent-empty">
              <p>{texts.emptyLine1}</p>
              <p>{texts.emptyLine2}</p>
            </div>
          )
        }
      />
      <footer className="orvex-agent-footer">
        <Button kind="filled" onClick={() => setIsAdding(true)}>
          {texts.buttonText}
        </Button>
      </footer>
      <AddAnchorModal
        visible={isAdding}
        title={texts.modalTitle}
        params={params}
        existingNames={sessions.list.map(({ name }) => name)}
        confirmLoading={adding.busyId !== null}
        businessCode={businessCode}
        onClose={() => setIsAdding(false)}
        onConfirm={add}
      />
    </HeaderPage>
  );
}
