import { loadTexts } from './loadTexts';

// Tests begin where the page stands a moment after its start: with the texts of both languages.
await Promise.all([loadTexts('zh-CN'), loadTexts('en-US')]);
