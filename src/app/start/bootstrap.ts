import { getHostAdapter } from '~/app/host/hostBridge';
import { fetchDeactivationStatusShared } from '~/app/net/userDeactivation';
import { getAppLanguage, startLanguageAnnouncer } from '~/i18n/appLanguage';
import { loadTexts } from '~/i18n/loadTexts';
import { followTheme } from './followTheme';
import { showStartupFailurePage } from './startupFailurePage';
import { describeError, logStartupStage } from './startupStages';
import { waitForHostBridge } from './waitForHostBridge';

const ignoreFailure = () => undefined;

const isChat = () => /^#\/zoltGPT\b/.test(window.location.hash);

/** Settings that can't be read now are read again when they're asked for; that is no reason not to start. */
async function prepareSettings(): Promise<void> {
  await getHostAdapter().settings.initialize().catch(ignoreFailure);
  followTheme();
  startLanguageAnnouncer();
}

async function initLanguage(): Promise<void> {
  logStartupStage('i18n.init.start');
  const language = getAppLanguage();
  logStartupStage('i18n.language.resolved', { message: language });
  // What isn't the chat waits for all texts: they load meanwhile. Should that fail, it does so again later.
  if (!isChat()) loadTexts(language).catch(ignoreFailure);
  const { startLanguage } = await import(/* webpackChunkName: "i18n" */ '~/i18n/startLanguage');
  startLanguage(language);
  logStartupStage('i18n.init.done');
}

const loadRenderer = () => import(/* webpackChunkName: "app" */ './renderApplication');

async function loadModules() {
  logStartupStage('bootstrap.modules.start');
  const [{ App }, { LocaleProvider }, { appStore }, { currentAccountTypeSource }, { renderApplication }] =
    await Promise.all([
      import(/* webpackChunkName: "app" */ '~/app/shell/App'),
      import(/* webpackChunkName: "app" */ '~/i18n/LocaleProvider'),
      import(/* webpackChunkName: "app" */ '~/chat/engine/store/store'),
      import(/* webpackChunkName: "app" */ '~/account/service/accountType'),
      loadRenderer(),
    ]);
  logStartupStage('bootstrap.modules.done');
  return { App, LocaleProvider, appStore, currentAccountTypeSource, renderApplication };
}

/**
 * The bare address means the chat; settled here, it costs the router no second drawing. The chat opens only to users
 * who may use it: the answer is on its way while the modules load.
 */
function prepareChat(): void {
  const { location, history } = window;
  const bare = /^(?:#\/?)?(\?.*)?$/.exec(location.hash);
  if (bare) history.replaceState(null, '', `#/zoltGPT/true${bare[1] ?? ''}`);
  if (isChat()) fetchDeactivationStatusShared().catch(ignoreFailure);
}

/** From the opened page to the first render. Ends in the failure page, never in a rejection. */
export async function bootstrap(): Promise<void> {
  try {
    // It brings little but libraries, which get ready meanwhile. Should it fail, it does so again below.
    loadRenderer().catch(ignoreFailure);
    logStartupStage('hostBridge.wait.start');
    const ready = await waitForHostBridge();
    logStartupStage('hostBridge.wait.done', { ready: String(ready) });
    prepareChat();
    await prepareSettings();
    await initLanguage();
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
