/** Made at build time from the tables in messages/ (tools/catalogue.mjs). */
declare module 'orvex-messages' {
  /** Keys with their texts at the same places; null where a language lacks the key. */
  export const catalogue: {
    keys: readonly string[];
    zhCN: readonly (string | null)[];
    enUS: readonly (string | null)[];
  };
}
