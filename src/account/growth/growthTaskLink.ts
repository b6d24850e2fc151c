import { parseUrl } from '~/app/base/links/parseUrl';
import { textOf } from '~/app/base/records/read';
import { navigateOrReuseAssistant } from '~/app/host/navigation/assistantNavigation';

const INVITATION = '/personalCenter/invitation-code';

/** Where a task without a link of its own is done. */
const growthTaskDefaultRoutes: Partial<Record<string, string>> = {
  'conversation.succeeded': '/zoltGPT/true',
  'skill.used': '/zoltGPT/true',
  'skill.created': '/skillSquare?create=1',
  'skill.published': '/skillSquare?create=1',
  'agent.used': '/agentList',
  'schedule.created': '/scheduledTasks?create=1',
};

const ALIASES: Partial<Record<string, string>> = {
  '/chat': '/zoltGPT/true',
  '/agents': '/agentList',
  '/skills': '/skillSquare',
  '/tasks': '/scheduledTasks',
};

const ALLOWED = ['/zoltGPT', '/agentList', '/experts', '/skillSquare', '/scheduledTasks', INVITATION];

/** Full addresses count only when they are this page's own: what stands behind their "#" is the route. */
function routeOf(action: string): string {
  if (action.startsWith('/')) return action;
  const url = parseUrl(action, window.location.href);
  const isOwn = url?.origin === window.location.origin && url.pathname === window.location.pathname;
  return isOwn ? url.hash.slice(1) : '';
}

/** The path of a route, and the rest of it, which begins with "?" or "#". */
function cut(route: string): [path: string, suffix: string] {
  const path = route.split(/[?#]/, 1)[0];
  return [path, route.slice(path.length)];
}

const assetsTabOf = (suffix: string): string | undefined => {
  const tab = new URLSearchParams(suffix.split('#')[0]).get('tab') ?? '';
  return ['watchlist', 'holdings'].includes(tab) ? tab : undefined;
};

/** The route that a task's link may lead to. */
export function resolveGrowthTaskRoute(action: string): string | null {
  const route = routeOf(action.trim());
  if (!/^\/(?!\/)/.test(route)) return null;
  const [path, suffix] = cut(route);
  const expert = /^\/experts\/([^/]+)\/?$/.exec(path)?.[1];
  if (expert) {
    try {
      return `/experts?focus=${encodeURIComponent(decodeURIComponent(expert))}`;
    } catch {
      // One broken link costs its task alone.
      return null;
    }
  }
  if (path === '/assets') {
    const tab = assetsTabOf(suffix);
    return tab ? `/assets?tab=${tab}` : null;
  }
  const alias = ALIASES[path];
  if (alias) return alias + suffix;
  return ALLOWED.some((one) => path === one || path.startsWith(`${one}/`)) ? route : null;
}

/** Where a task leads; "unsupported" when that is nowhere on a phone. */
export function resolveGrowthTaskLink(
  taskType: unknown,
  action: unknown,
): { type: 'navigate'; path: string } | { type: 'unsupported'; path: null } {
  const type = textOf(taskType);
  const link = textOf(action);
  const isInvitation = type === 'invite' || type === 'referral.completed';
  const path = isInvitation
    ? INVITATION
    : link
      ? resolveGrowthTaskRoute(link)
      : growthTaskDefaultRoutes[type];
  return path ? { type: 'navigate', path } : { type: 'unsupported', path: null };
}

interface Ways {
  navigate: (path: string) => void;
  selectAssetsTab?: (tab: string) => void;
}

/** Goes to a route of a task. True when the phone shows it in another page, and this one stays. */
export function navigateToGrowthTarget(path: string, { navigate, selectAssetsTab }: Ways): boolean {
  if (!path) return false;
  const [place, suffix] = cut(path);
  if (/^\/zoltGPT(\/|$)/.test(place)) return navigateOrReuseAssistant({ path, navigate });
  const tab = place === '/assets' ? assetsTabOf(suffix) : undefined;
  if (tab) selectAssetsTab?.(tab);
  navigate(tab ? place : path);
  return false;
}
