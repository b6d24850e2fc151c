// Made at build time from the tables in messages/ (tools/catalogue.mjs).

declare module 'orvex-messages/keys' {
  export const keys: readonly string[];
}

declare module 'orvex-messages/zh-CN' {
  export const texts: import('./loadTexts').Texts;
}

declare module 'orvex-messages/en-US' {
  export const texts: import('./loadTexts').Texts;
}
