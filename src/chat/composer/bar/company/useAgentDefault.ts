/*
 * Tells whether agent mode is the default and lets the user switch it. The state is a copy of the
 * host's setting, read again on the update event, on return to the page and after a change of
 * account. Saving goes to the account scope of the current render.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  fetchPersonalisation,
  personalisationUpdatedEvent,
  savePersonalisationInScope,
} from '~/account/service/userPersonalisationCache';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { conversationModeName } from '~/app/base/conversation/conversationMode';
import { getDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLatest } from '~/app/net/useLatest';
import { showToast } from '~/ui/showToast';
import { useReturn } from '~/ui/useReturn';

const isAgentDefault = () => getDefaultConversationMode() === FLOW_TYPE_MAP.AGENT;

/** Whether conversations begin in agent mode, and the way to change that. */
export function useAgentDefault() {
  const { t } = useTranslation();
  const { scope } = useAccountScope();
  const latest = useLatest();
  const [isDefault, setDefault] = useState(isAgentDefault);
  const [isSaving, setSaving] = useState(false);

  const read = useCallback(() => setDefault(isAgentDefault()), []);
  useEffect(() => {
    window.addEventListener(personalisationUpdatedEvent, read);
    return () => window.removeEventListener(personalisationUpdatedEvent, read);
  }, [read]);
  useReturn(read);

  const shownScope = useRef(scope);
  useEffect(() => {
    // Skips the first run, whose value useState has already read.
    if (shownScope.current === scope) return;
    shownScope.current = scope;
    // A toggle that is no longer the latest returns without clearing this itself.
    setSaving(false);
    setDefault(false);
    // Until the new account's settings arrive, or if fetching fails, the default shows as off.
    fetchPersonalisation().then(read, () => undefined);
  }, [scope, read]);

  const toggle = async () => {
    // Taken before the wait, to tell afterwards whether this call still counts.
    const isLatest = latest();
    const mode = isDefault ? FLOW_TYPE_MAP.DEFAULT : FLOW_TYPE_MAP.AGENT;
    let message = isDefault ? 'ChatModeDefaultBannerUnsetSuccess' : 'ChatModeDefaultBannerSetSuccess';
    setSaving(true);
    try {
      await savePersonalisationInScope({ conversationMode: conversationModeName(mode) }, { scope });
    } catch {
      message = 'ChatModeDefaultBannerActionFailed';
    }
    if (!isLatest()) return;
    setSaving(false);
    // The new value isn't set here: isDefault changes only once read runs.
    void showToast(t(message));
  };
  return { isDefault, isSaving, toggle };
}
