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
  // Sorted, since neighbours that begin alike travel lighter.
  for (const key of Object.keys({ ...zh, ...en }).sort()) catalogue[key] = [zh[key] ?? null, en[key] ?? null];
  return catalogue;
}

/** Characters that no text may hold: one between two texts, one in place of a missing text. */
const BETWEEN = '|';
const MISSING = '~';

function column(texts) {
  const clash = texts.find((text) => text?.includes(BETWEEN) || text === MISSING);
  if (clash) throw new Error(`The message "${clash}" holds a character that separates messages.`);
  const joined = JSON.stringify(texts.map((text) => text ?? MISSING).join(BETWEEN));
  return `${joined}.split('${BETWEEN}').map((text) => (text === '${MISSING}' ? null : text))`;
}

/** Each key without what it shares with the one before, whose length stands in its place as one digit. */
function keyList(keys) {
  const rests = keys.map((key, index) => {
    const before = keys[index - 1] ?? '';
    let shared = 0;
    while (shared < 35 && shared < before.length && key[shared] === before[shared]) shared += 1;
    return shared.toString(36) + key.slice(shared);
  });
  return `
    let key = '';
    export const keys = ${column(rests)}.map((rest) => (key = key.slice(0, parseInt(rest[0], 36)) + rest.slice(1)));`;
}

/**
 * The modules that the tables become, by name: the keys once, and each language's texts by themselves, side by side in
 * one long text, which travels a good deal lighter than a table. English shows Chinese where it has no text of its
 * own, and so holds it: a language answers for every key without the other.
 */
export function catalogueModules() {
  const catalogue = readCatalogue();
  const texts = Object.values(catalogue);
  return {
    'orvex-messages/keys': keyList(Object.keys(catalogue)),
    'orvex-messages/zh-CN': `export const texts = ${column(texts.map(([zh]) => zh))};`,
    'orvex-messages/en-US': `export const texts = ${column(texts.map(([zh, en]) => en ?? zh))};`,
  };
}
