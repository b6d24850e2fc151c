/*
 * Loads the tiers while the debug mode is on and keeps one choice for each mode name. A choice
 * shows at once from pending, is saved, and then gives way to the store, which follows the
 * personalisation event. When the account scope or the debug mode changes, the list and the
 * pending choices are dropped and loading starts anew. Once the list is there, a mode without a
 * valid choice gets a default, which is saved like a choice of the user's.
 */
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { Personalisation } from '~/account/service/personalisationApi';
import {
  fetchPersonalisation,
  personalisationUpdatedEvent,
  savePersonalisationInScope,
} from '~/account/service/userPersonalisationCache';
import { getDebugMode } from '~/app/base/debugMode';
import { chatModeName, type ModelTiers, normalizeModelTiers } from '~/app/base/conversation/modelTiers';
import { canUseAccountScope } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLatest } from '~/app/net/useLatest';
import { selectOrvexConfigs } from '~/chat/engine/store/a2aSelectors';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { showToast } from '~/ui/showToast';
import { useReturn } from '~/ui/useReturn';
import { loadModelTiers, type ModelTier } from './loadModelTiers';

const DEBUG_CHECK_MS = 15_000;

/** The debug mode ends by itself. */
function useDebugMode(): boolean {
  // Read from the clock of the debug mode, not subscribed to: the interval and the return to the
  // page both ask again, so its end may be noticed up to 15 seconds late.
  const [isOn, setIsOn] = useState(() => getDebugMode().value);
  const check = useCallback(() => setIsOn(getDebugMode().value), []);
  useEffect(() => {
    const timer = setInterval(check, DEBUG_CHECK_MS);
    return () => clearInterval(timer);
  }, [check]);
  useReturn(check);
  return isOn;
}

/** The store's tiers are the service's word: questions take them from there. */
const publish = (tiers: unknown) =>
  appStore.dispatch(a2aActions.setOrvexConfigs({ modelTiers: normalizeModelTiers(tiers) }));

/** How hard the agent is to think, chosen for quick answers and for everything else apart. Only for the debug mode. */
export function useModelTiers(chatMode: string | undefined) {
  const { t } = useTranslation();
  const { scope } = useAccountScope();
  const latest = useLatest();
  const isDebug = useDebugMode();
  const [tiers, setTiers] = useState<ModelTier[]>([]);
  /** Choices on their way to the service. */
  const [pending, setPending] = useState<ModelTiers>({});
  const confirmed = useSelector(selectOrvexConfigs).modelTiers;
  const mode = chatModeName(chatMode);
  // A choice under way outweighs the stored one. With 'a' stored and 'b' pending, 'b' shows; if
  // the save fails, pending is emptied and 'a' is back.
  const modelTier = pending[mode] ?? confirmed?.[mode];
  const currentTier = tiers.find(({ tierCode }) => tierCode === modelTier);
  const shownScope = useRef(scope);
  /** Modes that got their first tier from us. */
  const defaulted = useRef(new Set<string>());

  useEffect(() => {
    const isLatest = latest('load');
    // Answers to earlier choices come too late.
    latest('save');
    defaulted.current.clear();
    setTiers([]);
    setPending({});
    // At the first run in debug mode the scope equals the one remembered, so the stored tiers
    // stay. After a change of scope, or without debug mode, they are replaced by an empty set,
    // lest they go out with questions.
    const isForeign = !isDebug || shownScope.current !== scope;
    if (isForeign && selectOrvexConfigs(appStore.getState()).modelTiers) publish({});
    shownScope.current = scope;
    if (!isDebug) return undefined;

    const follow = (event: Event) =>
      publish((event as CustomEvent<Personalisation | undefined>).detail?.modelTiers);
    // Listens before the fetch begins, so that the event it causes can't be missed.
    window.addEventListener(personalisationUpdatedEvent, follow);
    // Its event brings the user's own choice, in whose place a first tier would be chosen and saved.
    const choice = fetchPersonalisation({ force: true, allowCachedFallback: false });
    // The list is set only when both answers are in. If either fails, it stays empty, and with it
    // the picker stays hidden and no default is chosen.
    Promise.all([loadModelTiers(), choice]).then(
      ([loaded]) => isLatest() && setTiers(loaded),
      () => isLatest() && publish({}),
    );
    return () => window.removeEventListener(personalisationUpdatedEvent, follow);
  }, [isDebug, scope, latest]);

  const setModelTier = (tierCode: string) => {
    if (!canUseAccountScope(scope) || !tiers.some((tier) => tier.tierCode === tierCode)) return;
    // One key serves all modes: after a second choice, the answer to the first neither empties
    // pending nor shows a toast.
    const isLatest = latest('save');
    const settle = (message?: string) => {
      if (!isLatest()) return;
      setPending({});
      if (message) void showToast(message);
    };
    setPending((choices) => ({ ...choices, [mode]: tierCode }));
    savePersonalisationInScope({ modelTiers: { [mode]: tierCode } }, { scope }).then(
      () => settle(),
      () => settle(t('ModelTierUpdateFailed')),
    );
  };

  const chooseDefault = useEffectEvent(() => {
    // A stored code that the list does not hold counts as no choice. Each mode gets only one try
    // until the next load: a failed save takes currentTier away again, which reruns the effect and
    // would otherwise save over and over.
    if (!tiers.length || currentTier || defaulted.current.has(mode)) return;
    defaulted.current.add(mode);
    // The second tier is the default, or the first where there is only one: of a, b, c it is b.
    setModelTier((tiers[1] ?? tiers[0]).tierCode);
  });
  useEffect(() => chooseDefault(), [tiers, mode, currentTier]);

  return { tiers, currentTier, modelTier, setModelTier, visible: isDebug && tiers.length > 0 };
}
