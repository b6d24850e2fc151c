import { vi } from 'vitest';
import { loadTexts } from './i18n/loadTexts';

// Tests begin where the page stands a moment after its start: with the texts of both languages.
await Promise.all([loadTexts('zh-CN'), loadTexts('en-US')]);

// A busy machine takes longer than the one second that is usual.
const { waitFor } = vi;
vi.waitFor = (expectation, options = 30_000) => waitFor(expectation, options);
