// Puts the message tables together for the build and the tests: each key once, beside its two texts, which
// weighs a good deal less than two whole tables.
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
