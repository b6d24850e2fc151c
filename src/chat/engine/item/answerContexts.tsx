import { createContext, useContext, useMemo, type ReactNode } from 'react';
import type { TaskState } from '../protocol/StreamEvent';
import type { UIState } from '../protocol/UIState';

interface AnswerOptions {
  taskState?: TaskState | '';
  uiState?: UIState;
  text?: string;
}

export interface AnswerPlayback {
  status: 'idle' | 'loading' | 'speaking' | 'error';
  hasText: boolean;
  canPlay: boolean;
}

/** Reads answers aloud. */
export interface AnswerPlaybackController {
  supported: boolean;
  getAnswerPlayback: (answerIndex: string, options: AnswerOptions) => AnswerPlayback;
  toggleAnswer: (answerIndex: string, options: AnswerOptions) => void;
  /** Called within the tap that sends a question: sound may only start from a tap. */
  prepare: () => void;
}

export const AnswerPlaybackContext = createContext<AnswerPlaybackController | null>(null);

export interface AnswerFooterValue {
  answerIndex: string;
  taskState: TaskState | '';
  uiState: UIState;
  /** Makes the footer with this id the active one; returns its undo. */
  registerFooter: (id: string) => () => void;
  activeFooter: string | null;
}

export const AnswerFooterContext = createContext<AnswerFooterValue | null>(null);

export const ShareAllowedContext = createContext(true);
export const useShareAllowed = (): boolean => useContext(ShareAllowedContext);

/** What links to files of an answer are resolved against. */
export interface ResourceRepo {
  resourceRepoId?: string;
  originalUrl?: string;
  currentContextId?: string;
  /** Somebody else has shared these files: they can't be shared on, and their scripts mustn't reach the phone. */
  hideFileShare?: boolean;
}

const ResourceRepoContext = createContext<ResourceRepo>({});
export const useResourceRepo = (): ResourceRepo => useContext(ResourceRepoContext);

/** Members that are not given keep the value of the enclosing provider. */
export function ResourceRepoProvider({
  children,
  resourceRepoId,
  originalUrl,
  currentContextId,
  hideFileShare,
}: ResourceRepo & { children: ReactNode }) {
  const outer = useResourceRepo();
  const value = useMemo(
    () => ({
      resourceRepoId: resourceRepoId ?? outer.resourceRepoId,
      originalUrl: originalUrl ?? outer.originalUrl,
      currentContextId: currentContextId ?? outer.currentContextId,
      hideFileShare: hideFileShare ?? outer.hideFileShare,
    }),
    [outer, resourceRepoId, originalUrl, currentContextId, hideFileShare],
  );
  return <ResourceRepoContext value={value}>{children}</ResourceRepoContext>;
}
