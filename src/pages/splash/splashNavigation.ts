import { navigationPolicy, type SplashMessage } from './navigationPolicy';
import { watchPage } from './watchPage';

/**
 * The phone puts this script into other people's pages, below a bar of its own, and hears from it when to hide the bar.
 * Those pages mustn't notice: no error leaves it, and `cleanUp` takes everything back.
 */
interface SplashWindow {
  __orvexSplashNavigationInstalled?: boolean;
  orvexSplashNavigationCleanup?: () => void;
  webkit?: {
    messageHandlers?: { orvexSplashNavigation?: { postMessage: (message: SplashMessage) => void } };
  };
}
const page = window as SplashWindow;

type Run = (event: never) => void;

/** The page goes on, whatever happens in here. */
const quietly =
  <Args extends unknown[]>(run: (...args: Args) => void) =>
  (...args: Args): void => {
    try {
      run(...args);
    } catch {
      // Nobody on this page could do anything about it.
    }
  };

/** Runs `after` whenever the page changes its address by itself. Returns the way back. */
function followHistory(name: 'pushState' | 'replaceState', after: () => void): () => void {
  const own = history[name];
  if (typeof own !== 'function') return () => undefined;
  let isOver = false;
  const wrapper = function (this: History, ...args: Parameters<typeof own>): void {
    const result = own.apply(this, args);
    if (!isOver) after();
    return result;
  };
  history[name] = wrapper;
  return () => {
    isOver = true;
    // Others may have wrapped it since, and go on calling this one.
    if (history[name] === wrapper) history[name] = own;
  };
}

function install(): void {
  page.__orvexSplashNavigationInstalled = true;
  const policy = navigationPolicy(
    quietly((message) => page.webkit?.messageHandlers?.orvexSplashNavigation?.postMessage(message)),
  );
  const undo: (() => void)[] = [policy.stop];
  function cleanUp(): void {
    undo.forEach((step) => quietly(step)());
    delete page.orvexSplashNavigationCleanup;
    delete page.__orvexSplashNavigationInstalled;
  }
  page.orvexSplashNavigationCleanup = cleanUp;

  function listen(target: EventTarget, types: string, run: Run): void {
    const listener = quietly(run) as EventListener;
    for (const type of types.split(' ')) {
      target.addEventListener(type, listener, { capture: true, passive: true });
      undo.push(() => target.removeEventListener(type, listener, true));
    }
  }
  listen(document, 'pointerdown touchstart', policy.begin);
  listen(document, 'pointermove touchmove', policy.move);
  listen(document, 'pointerup pointercancel touchend touchcancel', policy.end);
  listen(document, 'wheel', policy.wheel);
  listen(document, 'click', policy.click);
  listen(document, 'focusin', policy.focusIn);
  listen(document, 'focusout', policy.focusOut);
  listen(document, 'scroll', policy.scroll);
  listen(window, 'hashchange popstate', policy.routeChanged);
  listen(window, 'orvex:splash-navigation-state', policy.nativeState);
  listen(window, 'pagehide', cleanUp);

  undo.push(watchPage(quietly(policy.pageChanged)));
  const routeChanged = quietly(policy.routeChanged);
  undo.push(followHistory('pushState', routeChanged), followHistory('replaceState', routeChanged));
}

if (!page.__orvexSplashNavigationInstalled) quietly(install)();
