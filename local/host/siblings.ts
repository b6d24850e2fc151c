import { assistantDrawer } from './assistantDrawer';
import { recorded } from './calls';
import { goBack, settings } from './zlobject';

const nothing = () => undefined;

/** The HarmonyOS host's second object: each feature stands behind the name of its protocol. */
export const managedDocument = () =>
  recorded(
    {
      ...settings,
      getOrvexSettingsProtocol: () => 'harmony-json-v1',
      releaseOrvexSettings: nothing,
      hasPageBridge: () => true,
      getOrvexPageProtocol: () => 'harmony-json-v1',
      openStockDetail: () => false,
      openOrvexPage: () => false,
      closeOrvexPage: () => false,
      isOrvexIndependentPage: () => false,
      getOrvexTabProtocol: () => 'harmony-json-v1',
      orvexTabAction: () => true,
      getOrvexVisibilityProtocol: () => 'harmony-visibility-v1',
      getOrvexContainerVisible: () => true,
      getOrvexSafeAreaProtocol: () => 'harmony-native-safe-area-v1',
    },
    'managedDocument.',
  );

/** The iOS host takes messages by name. */
export function messageHandlers() {
  const members = recorded(
    {
      orvexRemake: nothing,
      orvexComposerPage: nothing,
      orvexAssistantBack: goBack,
      orvexOpenAssistantTab: nothing,
      orvexAssistantDrawer: assistantDrawer,
    },
    'webkit.',
  );
  const handlers = Object.entries(members).map(([name, postMessage]) => [name, { postMessage }]);
  return { messageHandlers: Object.fromEntries(handlers) as Record<string, { postMessage: () => void }> };
}

/** The Android host's older bridge: one call for many methods. */
export const bridge = () => recorded({ call: nothing, hasNativeMethod: () => true }, 'dsBridge.');
