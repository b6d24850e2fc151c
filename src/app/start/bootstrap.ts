import { getHostAdapter } from '~/app/host/hostBridge';
import { fetchDeactivationStatusShared } from '~/app/net/userDeactivation';
import { getAppLanguage, startLanguageAnnouncer } from '~/i18n/appLanguage';
import { initTranslations } from '~/i18n/translate';
import { followTheme } from './followTheme';
import { showStartupFailurePage } from './startupFailurePage';
import { describeError, logStartupStage } from './startupStages';
import { waitForHostBridge } from './waitForHostBridge';

/** Settings that can't be read now are read again when they're asked for; that is no reason not to start. */
async function prepareSettings(): Promise<void> {
  await getHostAdapter()
    .settings.initialize()
    .catch(() => undefined);
  followTheme();
  startLanguageAnnouncer();
}

function initLanguage(): void {
  logStartupStage('i18n.init.start');
  const language = getAppLanguage();
  logStartupStage('i18n.language.resolved', { message: language });
  initTranslations(language);
  logStartupStage('i18n.init.done');
}

async function loadModules() {
  logStartupStage('bootstrap.modules.start');
  const [{ App }, { LocaleProvider }, { appStore }, { currentAccountTypeSource }, { renderApplication }] =
    await Promise.all([
      import(/* webpackChunkName: "app" */ '~/app/shell/App'),
      import(/* webpackChunkName: "locale" */ '~/i18n/LocaleProvider'),
      import(/* webpackChunkName: "store" */ '~/chat/engine/store'),
      import(/* webpackChunkName: "app" */ '~/account/accountType'),
      import(/* webpackChunkName: "app" */ './renderApplication'),
    ]);
  logStartupStage('bootstrap.modules.done');
  return { App, LocaleProvider, appStore, currentAccountTypeSource, renderApplication };
}

const opensChat = () => /^(#\/?|#\/zoltGPT\b.*)?$/.test(window.location.hash);

/** The chat opens only to users who may use it: the answer is on its way while the modules load. */
function askAheadForChat(): void {
  if (opensChat()) fetchDeactivationStatusShared().catch(() => undefined);
}

/** From the opened page to the first render. Ends in the failure page, never in a rejection. */
export async function bootstrap(): Promise<void> {
  try {
    logStartupStage('hostBridge.wait.start');
    const ready = await waitForHostBridge();
    logStartupStage('hostBridge.wait.done', { ready: String(ready) });
    askAheadForChat();
    await prepareSettings();
    initLanguage();
    const { renderApplication, currentAccountTypeSource, ...parts } = await loadModules();
    void currentAccountTypeSource.initialize();
    const root = document.getElementById('root');
    if (!root) throw new Error('root element not found');
    logStartupStage('bootstrap.root.found');
    renderApplication(root, parts);
    logStartupStage('bootstrap.render.dispatched');
  } catch (error) {
    logStartupStage('bootstrap.failed', { error: describeError(error) });
    console.error('[orvex-startup] bootstrap failed', error);
    showStartupFailurePage();
  }
}
