/** Keeps a conversation that began with the remake of a creative in agent mode. */
export interface ComposerModeLock {
  source: string;
  contextId: string;
}

/** The only source that locks. */
export const LINK_REMAKE_SOURCE = 'link-remake';

export const isComposerModeLockActive = (
  lock: ComposerModeLock | null | undefined,
  contextId: string | null | undefined,
): boolean => lock?.source === LINK_REMAKE_SOURCE && !!lock.contextId && lock.contextId === contextId;

export const createComposerModeLock = (
  source: string | null | undefined,
  contextId: string | null | undefined,
): ComposerModeLock | null => (source === LINK_REMAKE_SOURCE && contextId ? { source, contextId } : null);
