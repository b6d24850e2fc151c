import { createContext, use } from 'react';
import type { References } from '../markdown/MarkdownReader';
import type { TagScope } from './plainTags';

/** What the elements of a text need to know beyond their own words. */
interface TextScope {
  /** Nothing more will come: charts and diagrams may be drawn. */
  isDone: boolean;
  itemContextId: string;
  /** Conversation or repository in which the text's files lie. */
  fileScopeId: string;
}

export const TextScopeContext = createContext<TextScope>({
  isDone: false,
  itemContextId: '',
  fileScopeId: '',
});

/** Addresses that the text defines apart from its links; few words read them, so few are drawn again for them. */
export const ReferencesContext = createContext<References>({});

/** Elements of raw HTML that the text closes somewhere. */
export const ClosedTagsContext = createContext<ReadonlySet<string>>(new Set());

export const useTagScope = (): TagScope => ({
  closedTags: use(ClosedTagsContext),
  isDone: use(TextScopeContext).isDone,
});
