/** A text inside a statement. Codes come from addresses too, and a quote in one must not end the literal. */
export const quoteLiteral = (text: string, quote: '"' | "'" = "'"): string =>
  quote + text.split(quote).join(quote + quote) + quote;
