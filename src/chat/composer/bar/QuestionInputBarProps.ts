import type { ReactNode, Ref, RefObject } from 'react';
import type { ChatDoc } from '~/chat/engine/conversation/ChatAttachment';
import type { ProjectScope } from '../pickers/ProjectScope';

export interface QuestionInputBarHandle {
  /** Replaces the text and the references; focuses the box unless told otherwise. */
  externalInput: (text?: string, options?: { focus?: boolean }) => void;
  /** What `externalInput` would restore: the text, with its references in front. */
  getDraft: () => string;
  /** Call it within the user's tap. False: no file can be chosen now. */
  openDocumentPicker: () => boolean;
}

export interface QuestionInputBarProps {
  ref?: Ref<QuestionInputBarHandle>;
  /** Files of the next question. */
  chatDoc?: ChatDoc;
  fileParseLoading?: boolean;
  /** An answer runs, or the screen is busy: the bar offers to stop it. */
  globalLoading?: boolean;
  sendBlocked?: boolean;
  /** False, or a rejection, means that the question was not sent; its text comes back then. */
  getSearchData: (question: string) => boolean | Promise<boolean>;
  /** Offers the sheet that adds files, experts, skills and modes. */
  showFileBoxButton?: boolean;
  /** Offers questions of the expert to start with. */
  showModeHint?: boolean;
  topSlot?: ReactNode;
  /** Shown instead of the chips of what goes along. */
  tagsSlot?: ReactNode;
  /** No files can be chosen. */
  workMode?: boolean;
  /** An expert who can't be changed. */
  fixedExpertLabel?: string;
  fixedExpertIcon?: string;
  placeholderOverride?: string;
  hideModeToggle?: boolean;
  /** The composer belongs to a team project. */
  projectScope?: ProjectScope | null;
  /** Pickers stand over the text while one types on, instead of covering it. */
  inlineSuggestions?: boolean;
  /** Skills, securities and experts become chips among the words. Either flag will do. */
  inlineTags?: boolean;
  orderedBody?: boolean;
  /** Skills that came with a text aren't shown. */
  hideSelectedSkillTags?: boolean;
  /** Leaves the embedded chat for the expert's own. */
  onHeaderAction?: () => void;
  /** Scrolls the conversation. */
  chatListContainerRef?: RefObject<HTMLElement | null>;
  onValueChange?: (text: string) => void;
  /** The device keeps under this name what is typed until it is sent. Without one the screen sees to that. */
  keptAs?: string;
}
