/*
 * Offers a list of experts and hands the chosen one to `onAdd`, together with the plan and the
 * task that wait for one. The pending item names only its task here, so the plan is looked up in
 * the project's ledger, which is loaded along with the experts. Adding is possible only once an
 * expert is chosen and the plan is known.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import './AddMissingExpert.css';
import type { PendingAction } from '../data/records/WorkRecords';
import { loadEverybody } from '../data/requests/loadEverybody';
import { workApi } from '../data/requests/workApi';

/** Whom to add, and for which piece of work. */
export interface MissingExpert {
  plan_id: string;
  task_id: string;
  agent_profile_id: string;
}

interface AddMissingExpertProps {
  projectId: string;
  item: PendingAction;
  isBusy: boolean;
  onAdd: (member: MissingExpert) => void;
}

/** A plan needs an expert whom the project hasn't got: anybody may be added. */
export function AddMissingExpert({ projectId, item, isBusy, onAdd }: AddMissingExpertProps) {
  const { t } = useTranslation();
  // The empty string is the value of the first option and stands for no choice, which keeps the
  // button disabled.
  const [chosen, setChosen] = useState('');
  const { task_id: taskId = '' } = item;
  const loaded = useLoad(`missing expert ${projectId} ${taskId}`, async () => {
    const [ledger, experts] = await Promise.all([workApi.ledger(projectId), loadEverybody()]);
    // Tasks lie in the ledger itself and in its group chats. Either list may be lacking, so both
    // are read as empty then and searched as one.
    const tasks = [
      ...(ledger?.tasks ?? []),
      ...(ledger?.group_chats ?? []).flatMap(({ tasks: own = [] }) => own),
    ];
    // Without a matching task the plan id is undefined: the experts are still shown, but the
    // button stays disabled.
    return { experts, planId: tasks.find(({ id }) => id === taskId)?.plan_id };
  });
  if (!loaded.data) return <LoadState of={loaded} failed={t('work.loadAgentTaskFailed')} isLine />;
  const { experts, planId } = loaded.data;
  return (
    <div className="orvex-work-missing-expert">
      <select
        aria-label={t('work.chooseExpertToAdd')}
        value={chosen}
        disabled={isBusy}
        onChange={({ target }) => setChosen(target.value)}
      >
        <option value="">{t('work.chooseExpert')}</option>
        {experts.map(({ id, name, display_name: shown }) => (
          <option key={id} value={id}>
            {shown || name}
          </option>
        ))}
      </select>
      <Button
        isSmall
        kind="filled"
        disabled={!chosen || !planId || isBusy}
        onClick={() => planId && onAdd({ plan_id: planId, task_id: taskId, agent_profile_id: chosen })}
      >
        {t('work.addAndContinue')}
      </Button>
    </div>
  );
}
