function parseObject(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** Reads a service text that is either plain or a record by language, the record perhaps as JSON text. */
export function pickLanguageText(value: unknown, language: string): string {
  if (typeof value === 'string') {
    const text = value.trim();
    return text.startsWith('{') ? pickLanguageText(parseObject(text), language) : text;
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return '';
  const texts = value as Record<string, unknown>;
  const order = language === 'en-US' ? ['en-US', 'zh-CN'] : ['zh-CN', 'en-US'];
  for (const name of order) {
    const text = texts[name];
    if (typeof text === 'string' && text.trim()) return text.trim();
  }
  return '';
}
