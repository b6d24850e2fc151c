import type { LazyRenderers } from '~/chat/render/tree/AnswerRenderer';

export const footerRenderers: LazyRenderers = {};
