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

/**
 * The module `orvex-messages`: each key once, and the texts of a language side by side, which travels a good deal
 * lighter than two whole tables.
 */
export function catalogueModule() {
  const catalogue = readCatalogue();
  const texts = Object.values(catalogue);
  const columns = {
    keys: Object.keys(catalogue),
    zhCN: texts.map(([zh]) => zh),
    enUS: texts.map(([, en]) => en),
  };
  return `export const catalogue = JSON.parse(${JSON.stringify(JSON.stringify(columns))});`;
}
