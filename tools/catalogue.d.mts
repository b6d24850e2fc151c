type Messages = Record<string, string>;

interface Start {
  /** Ids of the chunks that say nothing beyond `messages`. */
  chunks: (string | number | null)[];
  messages: Record<'zh-CN' | 'en-US', Messages>;
}

export function readCatalogue(): Record<string, [string | null, string | null]>;
/** Sources of the modules `orvex-messages/…`, by name. */
export function catalogueModules(): Record<string, string>;
export function messagesUsedBy(files: string[]): Start['messages'];
export function fillStart(code: string, start: Start): string | null;
