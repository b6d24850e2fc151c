/*
 * Switches the conversation's partner in the store by two dispatches in a row, one for the active
 * sub-agent and one for the context of its questions.
 */
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import { appStore } from '~/chat/engine/store/store';
import { getAppLanguage } from '~/i18n/appLanguage';
import { toExpertAgentConfig } from '~/chat/experts/expertRecords';
import type { ExpertEntry } from '../experts/defaultAssistant';

/** Who answers from now on: an expert, else the built-in assistant. */
export function setPartner(entry?: ExpertEntry): void {
  // The default entry counts as no expert, so it leads to the same two dispatches as a missing
  // one.
  const expert = entry?.isOrvexDefault ? undefined : entry;
  appStore.dispatch(a2aActions.setActiveSubAgent(expert?.canonicalName));
  appStore.dispatch(
    a2aActions.setQaContextInfo(expert ? toExpertAgentConfig(expert, getAppLanguage()) : pelmoQAconfig),
  );
}
