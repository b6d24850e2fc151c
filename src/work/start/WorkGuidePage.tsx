import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { closeIndependentPage } from '~/app/host/navigation/pageNavigation';
import { useKeyboardSafeArea } from '~/app/host/page/useKeyboardSafeArea';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLatest } from '~/app/net/useLatest';
import { GroupChatPage } from '../chat/GroupChatPage';
import type { WorkProject } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';
import { chatPath, projectPath, useWorkScope } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { WorkHeader } from '../frame/WorkHeader';
import { forgetFirstMessage, readHandedDraft } from './overviewFirstMessage';

interface WorkGuidePageProps {
  /** The quick start of a new user; else a further project comes out of the conversation. */
  guide: boolean;
  role: string;
}

/** Each one is a real project at the service: one per visit. The first failure isn't worth a word. */
async function createDraft(): Promise<WorkProject> {
  const draft = await workApi.createDraft().catch(() => workApi.createDraft());
  if (!draft?.id || !draft.group_chat_id) throw new Error();
  return draft;
}

/** The user tells Orvex what he wants to do, and a project with its team comes out of it. */
export function WorkGuidePage({ guide, role }: WorkGuidePageProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const latest = useLatest();
  const scope = useWorkScope();
  const routeState: unknown = useLocation().state;
  const [draft, setDraft] = useState(() => readHandedDraft(scope, routeState));
  const [error, setError] = useState('');
  const [isEntering, setIsEntering] = useState(false);
  const [hasCard, setHasCard] = useState(false);
  const creation = useRef<Promise<WorkProject>>(undefined);
  const completion = useRef<Promise<unknown>>(undefined);
  useKeyboardSafeArea();

  const load = () => {
    setError('');
    const isLatest = latest('draft');
    creation.current ??= createDraft();
    creation.current.then(
      (project) => isLatest() && setDraft(project),
      (failure: unknown) => {
        creation.current = undefined;
        if (isLatest()) setError(errorText(failure, t('work.draftFailed')));
      },
    );
  };
  const start = useEffectEvent(() => (draft ? forgetFirstMessage(scope, routeState) : load()));
  useEffect(() => start(), []);

  /** The guide has been seen: told once, however the user goes on. */
  const completeGuide = async () => {
    if (!guide) return;
    completion.current ??= workApi.completeTutorial();
    try {
      await completion.current;
    } catch (failure) {
      completion.current = undefined;
      throw failure;
    }
  };
  const go = async (leave: () => void) => {
    const isLatest = latest('way');
    setIsEntering(true);
    setError('');
    try {
      await completeGuide();
      if (isLatest()) leave();
    } catch (failure) {
      if (isLatest()) setError(errorText(failure, t('work.saveGuideFailed')));
    }
    if (isLatest()) setIsEntering(false);
  };
  const leave = () => {
    if (!guide) return void navigate('/work');
    return void go(() => {
      if (window.__orvexPageBackOverride && closeIndependentPage()) return;
      void navigate('/work', { replace: true });
    });
  };
  const noteCard = () => {
    setHasCard(true);
    completeGuide().catch((failure: unknown) => setError(errorText(failure, t('work.saveGuideFailed'))));
  };
  const { id = '', group_chat_id: chatId = '' } = draft ?? {};
  const enter = (createdChatId?: string) =>
    go(() => {
      void navigate(createdChatId ? chatPath(id, createdChatId) : projectPath(id), { replace: true });
    });

  return (
    <div className={`orvex-work orvex-work-guide-page ${guide ? '' : 'orvex-work-conversation-page'}`.trim()}>
      <WorkHeader
        title={guide ? t('work.guide') : t('work.createProjectTitle')}
        back={isEntering ? undefined : leave}
        action={
          guide &&
          !hasCard && (
            <Button isSmall disabled={isEntering} onClick={leave}>
              {t('work.skip')}
            </Button>
          )
        }
      />
      {draft ? (
        <>
          {guide && <p className="orvex-work-hint">{t('work.guideHint')}</p>}
          {isEntering && (
            <p className="orvex-work-hint" role="status">
              {t('work.enteringProject')}
            </p>
          )}
          {error && (
            <p className="orvex-work-tip" role="alert">
              {error}
            </p>
          )}
          <GroupChatPage
            projectId={id}
            chatId={chatId}
            guideRole={role}
            guide
            creationMode={!guide}
            onProjectCard={noteCard}
            onEnterProject={enter}
          />
        </>
      ) : (
        <LoadState
          of={{ status: error ? 'failed' : 'loading', retry: load }}
          waiting={t('work.preparingChat')}
          failed={error}
        />
      )}
    </div>
  );
}
