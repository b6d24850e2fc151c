interface ModeHintExample {
  title: string;
  prompt: string;
}

const firstText = (values: unknown[]): string =>
  values.map((value) => (typeof value === 'string' ? value.trim() : '')).find(Boolean) ?? '';

/** Experts come with questions as texts or as records; either name of a record's text fills the other. */
export function normalizeModeHintExamples(examples: unknown): ModeHintExample[] {
  if (!Array.isArray(examples)) return [];
  return examples
    .map((example: unknown) => {
      const { title, question, prompt }: Partial<Record<string, unknown>> =
        typeof example === 'string' ? { prompt: example } : Object(example);
      return {
        title: firstText([title, question, prompt]),
        prompt: firstText([prompt, question, title]),
      };
    })
    .filter(({ prompt }) => prompt);
}
