// Puts the message tables together for the build and the tests.
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const folder = fileURLToPath(new URL('../src/i18n/messages/', import.meta.url));

/** In the order of merging: where two tables share a key, the later text holds. */
export const TABLES = [
  'base',
  'growthPlan',
  'chat',
  'skills',
  'account',
  'profileMenu',
  'scheduledTasks',
  'wechatBot',
  'numericIds',
  'market',
  'experts',
  'meetings',
  'links',
  'connectors',
  'work',
  'workTasks',
  'extra',
];

function readLanguage(language) {
  const messages = {};
  for (const table of TABLES) {
    const file = `${folder}${language}/${table}.json`;
    if (existsSync(file)) Object.assign(messages, JSON.parse(readFileSync(file, 'utf8')));
  }
  return messages;
}

/** @returns {Record<string, [string | null, string | null]>} key to its Chinese and English text */
export function readCatalogue() {
  const zh = readLanguage('zh-CN');
  const en = readLanguage('en-US');
  const catalogue = {};
  for (const key of Object.keys({ ...zh, ...en })) catalogue[key] = [zh[key] ?? null, en[key] ?? null];
  return catalogue;
}

/** Characters that no text may hold: one between two texts, one in place of a missing text. */
const BETWEEN = '|';
const MISSING = '~';

function column(texts) {
  const clash = texts.find((text) => text?.includes(BETWEEN) || text === MISSING);
  if (clash) throw new Error(`The message "${clash}" holds a character that separates messages.`);
  return JSON.stringify(texts.map((text) => text ?? MISSING).join(BETWEEN));
}

/**
 * The module `orvex-messages`: each key once, and the texts of a language side by side in one long text, which travels
 * a good deal lighter than two whole tables.
 */
export function catalogueModule() {
  const catalogue = readCatalogue();
  const texts = Object.values(catalogue);
  return `
    const read = (column) => column.split('${BETWEEN}').map((text) => (text === '${MISSING}' ? null : text));
    export const catalogue = {
      keys: read(${column(Object.keys(catalogue))}),
      get zhCN() { return read(${column(texts.map(([zh]) => zh))}); },
      get enUS() { return read(${column(texts.map(([, en]) => en))}); },
    };`;
}
