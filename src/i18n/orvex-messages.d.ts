/** Made at build time from the tables in messages/ (tools/catalogue.mjs). */
declare module 'orvex-messages' {
  /** Key to its Chinese and its English text; null where a language lacks the key. */
  export const catalogue: Record<string, readonly [string | null, string | null]>;
}
