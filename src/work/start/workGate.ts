/** Who may see what of the work area, and in which order a new user gets there. */

const GUIDED_PATHS = ['/work/guide', '/work/new/conversation'];

interface Visit {
  pathname: string;
  /** The chosen kind of work; null before the choice. */
  role: string | null;
  /** The role page has let the user in. */
  isReady: boolean;
}

export function gateOf({ pathname, role, isReady }: Visit): 'guide' | 'role' | 'screen' {
  if (role && GUIDED_PATHS.includes(pathname)) return 'guide';
  return isReady ? 'screen' : 'role';
}

interface Arrival {
  pathname: string;
  role: string | null;
  /** Whether the user has seen the guide; undefined while nobody knows. */
  isGuided: boolean | undefined;
  hasFailed: boolean;
}

/**
 * "enter" lets the user in, "guide" leads to the quick start. The others are what the role page shows: the choice of a
 * role, a way to begin, or that the service doesn't answer.
 */
export function roleStepOf({ pathname, role, isGuided, hasFailed }: Arrival) {
  if (!role) return 'choose';
  if (isGuided) return 'enter';
  if (isGuided === undefined) return hasFailed ? 'unknown' : 'begin';
  return pathname === '/work' ? 'guide' : 'begin';
}
