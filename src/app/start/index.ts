import { startDebugConsole } from '~/app/base/debugConsole';
import { getDebugMode } from '~/app/base/debugMode';
import { startHalvoRuntimeHook } from '~/app/host/halvoRuntime';
import { startPageVisibility } from '~/app/host/page/pageVisibility';
import { startSafeAreaFlag } from '~/app/host/page/safeAreaFlag';
import { hasHostMember } from '~/app/host/zlobject';
import { bootstrap } from './bootstrap';
import { holdBrokenRequests } from './holdBrokenRequests';
import { installRefreshSessionCallback } from './refreshSessionCallback';
import { installStartupErrorHooks } from './startupStages';

if (getDebugMode().value) {
  startDebugConsole().catch((error: unknown) => console.error(error));
}
holdBrokenRequests();
startPageVisibility();
startSafeAreaFlag();
installRefreshSessionCallback();
installStartupErrorHooks();
startHalvoRuntimeHook();
void bootstrap().then(async () => {
  // Overlays come with the screens, and few hosts tint their bars by them.
  if (!hasHostMember('setOrvexOverlay')) return;
  const { startNativeOverlayProbe } = await import('~/app/host/page/overlayProbe');
  startNativeOverlayProbe();
});
