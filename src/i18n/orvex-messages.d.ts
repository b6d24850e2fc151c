// Made at build time from the tables in messages/ (tools/catalogue.mjs).

declare module 'orvex-messages/zh-CN' {
  export const messages: import('./loadTexts').Messages;
}

declare module 'orvex-messages/en-US' {
  export const messages: import('./loadTexts').Messages;
}

/** What the first screen brings along. */
declare module 'orvex-messages/start' {
  export const messages: Record<import('./normalizeLanguage').AppLanguage, import('./loadTexts').Messages>;
  /** These can say all that they have to say with `messages` alone. */
  export const chunks: readonly unknown[];
}
