/*
 * Holds what the settings page shows and changes: the application's language and the mode in which
 * conversations begin. The mode lives in state together with the scope it belongs to, and three
 * paths write to it: the load for a scope, a notice from the host that its setting has changed,
 * and a save. Load and save each take a token from useLatest before they wait and ask it again
 * afterwards, so an overtaken answer is dropped. A mode that was saved is also passed on to the
 * chat store; after a load that happens only if the mode has changed.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import {
  chatModeForConversationMode,
  type ConversationMode,
  conversationModeFromProfile,
  conversationModeName,
  normalizeConversationMode,
} from '~/app/base/conversation/conversationMode';
import { getDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { getHostAdapter } from '~/app/host/hostBridge';
import { type AccountScope, canUseAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLatest } from '~/app/net/useLatest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { saveAppLanguage } from '~/i18n/appLanguage';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { showToast } from '~/ui/showToast';
import type { Personalisation } from '../service/personalisationApi';
import {
  fetchPersonalisation,
  readCachedPersonalisation,
  savePersonalisationInScope,
} from '../service/userPersonalisationCache';

const { DEFAULT, AGENT, REASON } = FLOW_TYPE_MAP;

/** Who has no name has no record on the phone either, and so no setting that follows it. */
const modeOf = ({ identity }: AccountScope, record: Personalisation, chosen: ConversationMode) =>
  identity === 'anonymous' ? (conversationModeFromProfile(record) ?? chosen) : getDefaultConversationMode();

/**
 * Mode and skills come from one lookup and are dispatched together, so the skills of the earlier
 * mode don't stay behind under the new one.
 */
function applyToChat(mode: ConversationMode): void {
  const { chatMode, selectedSkills } = chatModeForConversationMode(mode);
  appStore.dispatch(a2aActions.setOrvexConfigs({ chatMode }));
  appStore.dispatch(a2aActions.setSelectedSkills(selectedSkills));
}

function useConversationMode() {
  const { t } = useTranslation();
  const { scope } = useAccountScope();
  const latest = useLatest();
  // The scope is kept beside the mode and compared by identity during rendering. After a change of
  // account the old pair is thus ignored at once, before the effect has run.
  const [held, setHeld] = useState(() => ({ scope, mode: getDefaultConversationMode(), isSaving: false }));
  // The phone's setting is still that of the user before.
  const { mode, isSaving } =
    held.scope === scope ? held : { mode: DEFAULT as ConversationMode, isSaving: false };

  useEffect(() => {
    const isLatest = latest('load');
    // Read before the request goes out. For a named user modeOf reads the same setting after the
    // answer, so a later reading here would equal it and the chat would not hear of a change.
    const before = getDefaultConversationMode();
    fetchPersonalisation().then(
      (record) => {
        // A record that yields no mode leaves the state as it is, for named users too.
        if (!isLatest() || !conversationModeFromProfile(record)) return;
        const next = modeOf(scope, record, DEFAULT);
        setHeld({ scope, mode: next, isSaving: false });
        // Else somebody may have chosen otherwise for what he is writing.
        if (next !== before) applyToChat(next);
      },
      () => {
        // A logout lets nobody read for a moment.
        if (isLatest() && isAccountScopeReadable(scope) && !readCachedPersonalisation())
          void showToast(t('MyAccountDefaultConversationModeLoadFailed'));
      },
    );
    // What subscribe returns becomes the effect's clean-up, which React calls before it subscribes
    // again for another scope and on unmount.
    return getHostAdapter().settings.subscribe(({ keys }) => {
      if (keys.includes('orvex.defaultConversationMode') && isAccountScopeReadable(scope))
        setHeld((held) => ({ ...held, scope, mode: getDefaultConversationMode() }));
    });
  }, [scope, latest, t]);

  // The shown mode moves only when the save has been answered. A second choice during a save, or
  // the choice of the present mode, does nothing.
  const change = async (key: string) => {
    const wanted = normalizeConversationMode(key);
    if (isSaving || wanted === mode) return;
    const fail = () => void showToast(t('MyAccountDefaultConversationModeUpdateFailed'));
    // Checked before isSaving is set, so a refusal needs nothing undone.
    if (!canUseAccountScope(scope)) {
      fail();
      return;
    }
    const isLatest = latest('save');
    setHeld({ scope, mode, isSaving: true });
    try {
      const saved = await savePersonalisationInScope(
        { conversationMode: conversationModeName(wanted) },
        { scope },
      );
      if (!isLatest()) return;
      // An anonymous user gets the mode in the saved record, or the wanted one if the record has
      // none; for anybody else the phone's setting is read again.
      const next = modeOf(scope, saved, wanted);
      setHeld({ scope, mode: next, isSaving: false });
      applyToChat(next);
      void showToast(t('MyAccountDefaultConversationModeChanged'));
    } catch {
      // A save that was overtaken says nothing and leaves the state to whoever came later.
      if (!isLatest()) return;
      setHeld({ scope, mode, isSaving: false });
      fail();
    }
  };
  return { mode, isSaving, change };
}

/** In which language the application speaks, and how conversations begin. */
export function useAccountSettings() {
  const { t } = useTranslation();
  const appLanguage = useAppLanguage();
  const { mode, isSaving, change } = useConversationMode();

  const handleLanguageChange = (locale: string) => {
    // The success toast stands after the save inside the try, so a save that throws skips it.
    try {
      saveAppLanguage(locale);
      void showToast(t('MyAccountLanguageChanged'));
    } catch {
      // The failure text doesn't go through t; it is picked by the language in force at the last
      // render.
      const isEnglish = appLanguage === 'en-US';
      void showToast(isEnglish ? 'Language change failed. Please try again.' : '语言切换失败，请重试');
    }
  };

  const modes: [ConversationMode, string][] = [
    [DEFAULT, 'MyAccountDefaultConversationModeQuick'],
    [AGENT, 'MyAccountDefaultConversationModeAgent'],
    // Nobody can choose it any more; whoever has it sees so.
    ...(mode === REASON
      ? [[REASON, 'MyAccountDefaultConversationModeDeepResearch'] as [ConversationMode, string]]
      : []),
  ];
  return {
    appLanguage,
    defaultConversationMode: mode,
    modeSaving: isSaving,
    languageOptions: [
      { key: 'zh-CN', label: t('MyAccountLanguageZh') },
      { key: 'en-US', label: t('MyAccountLanguageEn') },
    ],
    conversationModeOptions: modes.map(([key, label]) => ({ key, label: t(label) })),
    handleLanguageChange,
    handleConversationModeChange: change,
  };
}
