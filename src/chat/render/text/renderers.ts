import type { LazyRenderers } from '~/chat/render/tree/AnswerRenderer';

export const textRenderers: LazyRenderers = {
  'A2A.Markdown': () => import('./MarkdownContent').then((m) => m.MarkdownContent),
  'A2A.AnswerLinks': () => import('./sources/AnswerLinks').then((m) => m.AnswerLinks),
  'A2A.ReferenceList': () => import('./sources/ReferenceList').then((m) => m.ReferenceList),
  'A2A.HtmlContent': () => import('./document/HtmlContent').then((m) => m.HtmlContent),
  'A2A.DocumentToolbar': () => import('./document/DocumentToolbar').then((m) => m.DocumentToolbar),
};
