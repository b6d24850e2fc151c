/** Each part has a heading and a paragraph. */
export type LegalTexts = Record<'user' | 'privacy' | 'paid', [heading: string, text: string][]>;
