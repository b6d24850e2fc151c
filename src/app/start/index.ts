import { getDebugMode } from '~/app/base/debugMode';
import { startHalvoRuntimeHook } from '~/app/host/halvoRuntime';
import { startNativeOverlayProbe } from '~/app/host/overlayProbe';
import { startPageVisibility } from '~/app/host/pageVisibility';
import { startSafeAreaFlag } from '~/app/host/safeAreaFlag';
import { bootstrap } from './bootstrap';
import { installRefreshSessionCallback } from './refreshSessionCallback';
import { installStartupErrorHooks } from './startupStages';

if (getDebugMode().value) {
  import('vconsole')
    .then(({ default: DebugConsole }) => new DebugConsole())
    .catch((error: unknown) => console.error(error));
}
startPageVisibility();
startSafeAreaFlag();
installRefreshSessionCallback();
installStartupErrorHooks();
startHalvoRuntimeHook();
void bootstrap();

if (document.readyState === 'loading') {
  document.addEventListener('DOMContentLoaded', startNativeOverlayProbe, { once: true });
} else {
  startNativeOverlayProbe();
}
